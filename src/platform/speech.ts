import { Platform } from 'react-native';

/** Says a text in Indian English. `onEnd` also comes when there is no voice, but not from every browser. */
export function speak(text: string, onEnd: () => void) {
  const { speak: start } = require('expo-speech') as typeof import('expo-speech');
  // A phone knows a language only without its country, which the voice brings. Browsers name their voices otherwise, and
  // would take any other one instead.
  const spoken = Platform.OS === 'web' ? { language: 'en-IN' } : { language: 'en', voice: 'en-in-x-ene-local' };
  start(text, { ...spoken, onDone: onEnd, onError: onEnd });
}

export function stopSpeaking() {
  const { stop } = require('expo-speech') as typeof import('expo-speech');
  void stop().catch(() => {});
}
