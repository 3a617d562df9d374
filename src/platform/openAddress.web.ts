const listeners = new Set<(url: string) => void>();

/** Opens an outside address. Those of other applications (mail, telephone, chat) need no page of their own. */
export const openAddress = async (url: string) => {
  if (/^https?:/i.test(url)) window.open(url, '_blank', 'noopener');
  else window.location.assign(url);
};

/** Own links are handled inside: a new browser tab would be a second application. */
export const openOwnAddress = async (url: string) => listeners.forEach((listener) => listener(url));

export const onOwnAddress = (listener: (url: string) => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

// The address stays a plain path: it can hold a one-time password or a record's number, and a reload is a
// cold start. So the opening link is taken out of it before anything else runs.
let openingPath: string | undefined = window.location.pathname.slice(1) + window.location.search;
if (openingPath) window.history.replaceState(window.history.state, '', '/');

export const takeOpeningPath = () => {
  const path = openingPath;
  openingPath = undefined;
  return path || undefined;
};
