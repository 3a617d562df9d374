import { Platform, useWindowDimensions } from 'react-native';

/** In a browser the application stands in a centred column, however wide the window is. */
export const COLUMN_WIDTH = 480;

/** The width and height to draw in, live: the column in a browser, the window on a phone. */
export function useDrawArea() {
  const { width, height } = useWindowDimensions();
  return {
    width: Platform.OS === 'web' ? Math.min(width, COLUMN_WIDTH) : width,
    height,
    /** Most cheap phones are 360 wide: words that share a row with others are smaller there. */
    isNarrow: width < 380,
  };
}
