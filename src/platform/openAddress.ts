import { Linking } from 'react-native';

/** Hands an address to the system, which also brings the application's own links back to it. */
export const openAddress = (url: string) => Linking.openURL(url);

/** Calls the listener with each of the application's own links that arrives while it runs. */
export const onOwnAddress = (listener: (url: string) => void) => {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
};

export const openOwnAddress = openAddress;

/** The link with which the application was opened; the navigation container asks the system itself. */
export const takeOpeningPath = (): string | undefined => undefined;
