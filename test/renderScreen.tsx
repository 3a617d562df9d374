import type { ReactElement, ReactNode } from 'react';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { AtomSnackbar } from '@/components/AtomSnackbar';
import { UserQuestion } from '@/components/UserQuestion';
import { hideMessage } from '@/core/messages';
import { store } from '@/store';

/** For `renderHook`, when the hook reads the store. */
export const StoreAround = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

const ApplicationAround = ({ children }: { children: ReactNode }) => (
  <StoreAround>
    <AtomSnackbar />
    {children}
    <UserQuestion />
  </StoreAround>
);

/** Draws a screen, or any part that reads the store, as the application would. */
export async function renderScreen(screen: ReactElement) {
  // Of an earlier test.
  await act(async () => hideMessage());
  return render(screen, { wrapper: ApplicationAround });
}
