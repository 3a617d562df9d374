import { Platform } from 'react-native';

/**
 * For every animation. On a phone it runs beside the application. In a browser it must not count as an interaction: a
 * list waits for those to end before it draws more than its first rows, and some animations never end.
 */
export const offThread = { useNativeDriver: Platform.OS !== 'web', isInteraction: false };
