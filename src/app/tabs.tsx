export { AppStackScreen, PaymentRequest } from './AppStackScreen';

/** On a phone the whole program is there from the start. (Named .tsx, as tabs.web.tsx: a .ts would be taken in browsers, too.) */
export const readTabs = () => {};
