import { useEffect, useEffectEvent, useState } from 'react';

import { speak, stopSpeaking } from '@/platform/speech';
import type { PlayedSound, SoundFile } from '@/platform/sound';

const COUNTER_START = 5;

/**
 * Plays a sound once; one that cannot be played counts as ended. The result drops `onEnd`: the short sound itself plays to
 * its end, since a browser reports one that is broken off while it starts as an error.
 */
export function playOnce(file: SoundFile, onEnd: () => void = () => {}) {
  // Loaded with the first sound, not with the screen.
  const { startSound } = require('@/platform/sound') as typeof import('@/platform/sound');
  let sound: PlayedSound | undefined;
  let next: (() => void) | undefined = onEnd;
  const end = () => {
    sound?.release();
    sound = undefined;
    next?.();
    next = undefined;
  };
  try {
    sound = startSound(file, end);
  } catch {
    end();
  }
  return () => {
    next = undefined;
  };
}

type Success = { isSuccess: boolean; amount?: number; countsDown: boolean; leave: () => void };

/**
 * Tells the counter aloud that the money is there, then leaves. Where nothing can be heard a counter leaves instead;
 * whichever comes first.
 */
export function useSuccess({ isSuccess, amount, countsDown, leave }: Success) {
  const [counter, setCounter] = useState(COUNTER_START);
  const leaveNow = useEffectEvent(leave);
  const textNow = useEffectEvent(() => `Rupees ${amount ?? ''} received on Orvanta. Thank you!`);

  useEffect(() => {
    if (!isSuccess) return;
    let isOpen = true;
    const stops: (() => void)[] = [stopSpeaking];
    const ifOpen = (next: () => void) => () => {
      if (isOpen) next();
    };
    const speakAmount = ifOpen(() => speak(textNow(), playLast));
    const playLast = ifOpen(() => stops.push(playOnce(require('@/assets/sounds/success2.wav') as number, ifOpen(leaveNow))));
    stops.push(playOnce(require('@/assets/sounds/success1.wav') as number, speakAmount));
    return () => {
      isOpen = false;
      for (const stop of stops) stop();
    };
  }, [isSuccess]);

  useEffect(() => {
    if (!isSuccess || !countsDown) return;
    const timer = setTimeout(() => (counter > 0 ? setCounter(counter - 1) : leaveNow()), 1000);
    return () => clearTimeout(timer);
  }, [isSuccess, countsDown, counter]);
  return counter;
}
