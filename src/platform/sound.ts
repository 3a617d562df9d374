/*
 * Starts a sound and returns a handle on its player; how it ended goes to `onEnd`, and the player
 * is kept until the caller uses `release`.
 */
import { createAudioPlayer } from 'expo-audio';

export type SoundFile = string | number;
export type PlayedSound = { isPlaying: () => boolean; stop: () => void; release: () => void };

/** Plays a file once, as soon as it is loaded. */
export function startSound(file: SoundFile, onEnd: (outcome: 'finished' | 'not loaded' | 'failed') => void): PlayedSound {
  const player = createAudioPlayer(file);
  player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    // An error outranks the end, and `isLoaded` tells whether it came before there was anything to
    // play.
    if (error) onEnd(player.isLoaded ? 'failed' : 'not loaded');
    else if (didJustFinish) onEnd('finished');
  });
  player.play();
  return {
    isPlaying: () => player.playing,
    stop: () => player.pause(),
    release: () => player.remove(),
  };
}
