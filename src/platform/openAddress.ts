import { Linking } from 'react-native';

/** Hands an address to the system, which also brings the application's own links back to it. */
export const openAddress = (url: string) => Linking.openURL(url);

/** Own links arrive through the system on a phone. */
export const onOwnAddress = (_listener: (url: string) => void) => () => {};

export const openOwnAddress = openAddress;

/** The link with which the application was opened; the navigation container asks the system itself. */
export const takeOpeningPath = (): string | undefined => undefined;
