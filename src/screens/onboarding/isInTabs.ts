import { store } from '@/store';

/** Whether the user works in an open business, as against signing in. */
export const isInTabs = () => {
  const { logged_in, isAuthenticated } = store.getState().device;
  return Boolean(logged_in && isAuthenticated);
};
