import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

// Loaded with the scanner's code, so that the first beep comes with the first read.
void setAudioModeAsync({ playsInSilentMode: true, interruptionMode: 'mixWithOthers' }).catch(() => {});
const player = createAudioPlayer(require('@/assets/sounds/beep.wav') as number);

/** A phone that cannot play it stays silent. */
export function playBeep() {
  player
    .seekTo(0)
    .then(() => player.play())
    .catch(() => {});
}
