import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/** Keeps the screen on until the returned function is called. Where that is not possible it stays as it is. */
export function keepAwake(reason: string) {
  const started = activateKeepAwakeAsync(reason).catch(() => {});
  return () => void started.then(() => deactivateKeepAwake(reason)).catch(() => {});
}
