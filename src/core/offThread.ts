import { Platform, type ViewStyle } from 'react-native';

/**
 * For every animation. On a phone it runs beside the application. In a browser it must not count as an interaction: a
 * list waits for those to end before it draws more than its first rows, and some animations never end.
 */
export const offThread = { useNativeDriver: Platform.OS !== 'web', isInteraction: false };

/** For what moves without end: apart from the page, which a browser would else compose anew for each frame. */
export const ownLayer: ViewStyle = Platform.OS === 'web' ? ({ willChange: 'transform, opacity' } as object) : {};
