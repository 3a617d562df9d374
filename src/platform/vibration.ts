/*
 * Asks the phone for one short buzz; iOS ignores the length.
 */
import { Vibration } from 'react-native';

const SHORT_BUZZ_MS = 60;

export const vibrate = () => Vibration.vibrate(SHORT_BUZZ_MS);
