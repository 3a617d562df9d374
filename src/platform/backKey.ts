import { BackHandler } from 'react-native';

/** Asks `handler` at each press of the back key, the newest handler first, until one says that it took it. */
export function onBackKey(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
