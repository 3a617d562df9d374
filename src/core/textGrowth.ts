import { PixelRatio } from 'react-native';

/** How far texts grow with the phone's own text size: beyond it amounts no longer fit their rows. */
export const MAX_GROWTH = 1.5;

/** The same for the texts of a header, which share one line. */
export const HEADER_GROWTH = 1.15;

/** How far they have grown, as the application started: for what has to stand otherwise then. */
export const textGrowth = Math.min(PixelRatio.getFontScale(), MAX_GROWTH);
