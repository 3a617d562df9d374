import { pathOfOwnLink } from '@/navigation/navigation';

/**
 * The collection that a link or notification asks the user to take over: the last part of an address with "pos" in a part
 * before it. A text to be searched ("helpandsupport/search/deposit") and the posts of other sites are no requests.
 */
export function paymentRequestId(address: string): string | null {
  const isOtherSite = /^[a-z][a-z0-9+.-]*:/i.test(address) && pathOfOwnLink(address) === undefined;
  const path = (pathOfOwnLink(address) ?? address).split(/[?#]/)[0].replace(/\/+$/, '');
  const parts = path.split('/');
  const id = parts.pop();
  return id && parts.some((part) => (isOtherSite ? part === 'pos' : part.includes('pos'))) ? id : null;
}
