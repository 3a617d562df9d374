import type { PlayedSound, SoundFile } from '@/platform/sound';

const outcomes = {
  finished: 'Successfully finished playing',
  'not loaded': 'Failed to load sound',
  failed: 'Playback failed',
};

let held: PlayedSound | undefined;

/** The application's one alert sound. */
export const SoundManager = {
  getInstance: () => held,

  playSound(file: SoundFile) {
    // Most starts play nothing: the player is loaded with the first sound.
    const { startSound } = require('@/platform/sound') as typeof import('@/platform/sound');
    held?.release();
    held = startSound(file, (outcome) => console.log(outcomes[outcome]));
  },

  stopSound() {
    if (!held?.isPlaying()) return;
    held.stop();
    held.release();
    held = undefined;
    console.log('Sound stopped');
  },
};
