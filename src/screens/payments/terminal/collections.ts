import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import {
  addPayment,
  EOvPosTrxnStatus,
  getCollectionStatus,
  terminateCollection,
  type NewPayment,
  type SavedPaymentReply,
} from '@/api/payments';
import {
  currentBusiness,
  deedParty,
  findDeed,
  findDeeds,
  forgetDeed,
  isRefused,
  keepDeed,
  readDeeds,
  type OpenDeed,
} from '@/core/deeds/openDeeds';
import { askUser } from '@/core/userQuestion';
import { INR } from '@/core/values';
import { randomUUID } from '@/platform/random';
import type { Identifier, OpenRecord } from '@/store/types';

/** What a card terminal is to collect: written down until it is known to have ended, or its money was seen. */
export type Collection = OpenDeed & { request: NewPayment; saved?: Partial<SavedPaymentReply> };

/** Whose money it is: that of a bill, or of a customer whatever he pays. */
export type Payer = Partial<Record<'sale_id' | 'customer_id' | 'distributor_id', Identifier>>;

const KIND = 'collection';

/** What the same payment has in common however often it is tried. */
const textOf = ({ customer_id, distributor_id, payment, payment_transactions }: NewPayment) =>
  JSON.stringify([
    customer_id,
    distributor_id,
    payment.business_payment_account_id,
    payment.payment_amount,
    payment_transactions.map(({ sale_id, purchase_id, amount_settled }) => [sale_id, purchase_id, amount_settled]),
  ]);

async function collectionsOf(payer: Payer) {
  await readDeeds();
  const [[name, id]] = Object.entries(payer);
  const isNamed = (record: OpenRecord) => id !== undefined && String(record[name]) === String(id);
  // Of a party it follows a merge.
  return (findDeeds(KIND) as Collection[]).filter(
    ({ request, party }) =>
      isNamed(request) || request.payment_transactions.some(isNamed) || party?.id === deedParty(name.replace(/_id$/, ''), id).id,
  );
}

/** The one that this request would only repeat. */
export const findSame = async (payer: Payer, request: NewPayment) =>
  (await collectionsOf(payer)).find((collection) => textOf(collection.request) === textOf(request));

export const newCollection = (request: NewPayment): Collection => ({
  id: randomUUID(),
  kind: KIND,
  business: currentBusiness(),
  line: INR(Number(request.payment.payment_amount)) ?? '',
  party: request.customer_id ? deedParty('customer', request.customer_id) : undefined,
  key: randomUUID(),
  request,
  tried_at: Date.now(),
});

async function send(collection: Collection): Promise<APIResponse<SavedPaymentReply>> {
  const isRepetition = findDeed(collection.id) !== undefined;
  const sent = { ...collection, tried_at: Date.now() };
  await keepDeed(sent);
  const reply = await addPayment(sent.request, { key: sent.key });
  const isNone = reply.statusCode === 200 && reply.data.credit_transaction_id === undefined;
  if (isNone || isRefused(reply, isRepetition)) await forgetDeed(sent.id);
  // Unless a log-out has removed it meanwhile.
  else if (reply.statusCode === 200 && findDeed(sent.id)) await keepDeed({ ...sent, saved: reply.data });
  return isNone ? { ...reply, statusCode: 500 } : reply;
}

/** On their way. Whoever needs to know meanwhile waits for the same answer. */
const underway = new Map<string, Promise<APIResponse<SavedPaymentReply>>>();

/** Has the terminal ask for the money. Of one that has begun, or may have, this only brings the id. */
export async function begin(collection: Collection): Promise<APIResponse<SavedPaymentReply>> {
  const { id, saved } = collection;
  if (saved) return { statusCode: 200, data: saved, message: '' };
  const sent = underway.get(id) ?? send(collection).finally(() => underway.delete(id));
  underway.set(id, sent);
  return sent;
}

/** The terminal may still take its money, or has taken it. */
type Left = {
  collection: Collection;
  /** Why it was not ended. */
  refusal: APIResponse<object>;
  /** How it stands: undefined if nobody was reached, null if the back end cannot tell. */
  status?: string | null;
};

/** Nothing once the terminal asks for no money any more. */
export async function endCollection(begun: Collection): Promise<Left | undefined> {
  const { id } = begun;
  const answer = await begin(begun);
  const collection = { ...begun, saved: answer.data };
  if (answer.statusCode !== 200) return findDeed(id) && { collection, refusal: answer };
  const credit_transaction_id = answer.data.credit_transaction_id!;
  const refusal = await terminateCollection(credit_transaction_id);
  if (refusal.statusCode === 200) return void forgetDeed(id);
  if (isUnanswered(refusal)) return { collection, refusal };
  const found = await getCollectionStatus({ credit_transaction_id, pos_modal: {}, is_accepted: false });
  if (isUnanswered(found)) return { collection, refusal: found };
  const status = found.data.pos_modal?.transaction_status ?? null;
  if (status === EOvPosTrxnStatus.failed) return void forgetDeed(id);
  return { collection, refusal, status };
}

/** Only the user can see the terminal, and his customer must be able to pay. */
const isGivenUp = async ({ collection, refusal }: Left) =>
  (await askUser({
    title: 'Please look at the card terminal',
    text: `It was to collect ${collection.line}, and that could not be ended: ${refusal.message}. Was nothing paid there?`,
    left: 'Cancel',
    right: 'Nothing was paid',
  })) === 'right';

/**
 * Before money is taken another way. What it returns tells why it must not be. `isCounted` says whether the amounts on
 * the screen count a payment in that the terminal has received.
 */
export async function endCollections(payer: Payer, isCounted: (collection: Collection) => boolean) {
  for (const begun of await collectionsOf(payer)) {
    const left = await endCollection(begun);
    if (!left) continue;
    const { collection, status, refusal } = left;
    const isOver = status === EOvPosTrxnStatus.success ? isCounted(collection) : status === null && (await isGivenUp(left));
    if (!isOver) return { collection, status, refusal: { ...refusal, data: {} } };
    await forgetDeed(begun.id);
  }
  return undefined;
}
