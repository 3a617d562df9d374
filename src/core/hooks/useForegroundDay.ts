import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import dayjs from 'dayjs';

const subscribe = (onChange: () => void) => {
  const subscription = AppState.addEventListener('change', onChange);
  return () => subscription.remove();
};

/**
 * The day, while the application is in front, and nothing while it is not. A shop's phone is taken up in the morning
 * where it was left in the evening, and no screen changes its focus for that.
 */
export const useForegroundDay = () =>
  useSyncExternalStore(subscribe, () =>
    AppState.currentState === 'background' ? undefined : dayjs().format('YYYY-MM-DD'),
  );
