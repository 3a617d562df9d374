import type { ReactElement, ReactNode } from 'react';
import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { UserQuestion } from '@/components/UserQuestion';
import { store } from '@/store';

/** For `renderHook`, when the hook reads the store. */
export const StoreAround = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

const ApplicationAround = ({ children }: { children: ReactNode }) => (
  <StoreAround>
    {children}
    <UserQuestion />
  </StoreAround>
);

/** Draws a screen, or any part that reads the store, as the application would. */
export const renderScreen = (screen: ReactElement) => render(screen, { wrapper: ApplicationAround });
