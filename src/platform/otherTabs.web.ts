/** Tells the tabs that are open already that this one has come, and calls the listener when a later one does. */
export const onOpenedInOtherTab = (listener: () => void) => {
  if (typeof BroadcastChannel === 'undefined') return;
  const tabs = new BroadcastChannel('orvanta');
  tabs.onmessage = listener;
  tabs.postMessage('opened');
};

/** With what the other tabs have stored. */
export const startTabAgain = () => window.location.reload();
