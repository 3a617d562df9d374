import type { ReactElement } from 'react';
import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { store } from '@/store';

/** Draws a screen, or any part that reads the store, as the application would. */
export const renderScreen = (screen: ReactElement) =>
  render(screen, { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> });
