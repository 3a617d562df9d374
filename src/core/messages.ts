import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

import { createWatched } from './watched';

// Beside this file: `askUser` asks over any screen, `saveDownload` keeps a file, `openWhatsApp` writes to a party, `watchBusiness`
// tells a late reply that another business is open, `createWatched` holds a value outside the components.

type Message = {
  text: string;
  failed: boolean;
  /** To what the user has done. */
  isAnswer: boolean;
  /** Without it the message goes along with a user who leaves. */
  endsWith?: 'screen' | 'place';
  since: number;
};

/** Where the message can be read: a screen, or a drawer over it. */
export type MessagePlace = { screen: unknown; order: number };

const shown = createWatched<{ message?: Message; place?: MessagePlace }>({});

/** The newest, as long as it can be read. */
export const told = () => shown.get().message;
export const useMessageAt = (place: MessagePlace) =>
  useSyncExternalStore(shown.subscribe, () => (shown.get().place === place ? told() : undefined));

const SUCCESS_TIME = 2000;
const FAILURE_TIME = 5000;
const LONGEST_TIME = 15_000;

const readingTime = ({ text, failed }: Message) =>
  Math.min(Math.max(failed ? FAILURE_TIME : SUCCESS_TIME, 60 * text.length), LONGEST_TIME);

let timer: ReturnType<typeof setTimeout> | undefined;

/** Whoever looks at another application meanwhile reads it at his return. */
function startReading() {
  clearTimeout(timer);
  const message = told();
  if (message && AppState.currentState !== 'background') timer = setTimeout(hideMessage, readingTime(message));
}
AppState.addEventListener('change', startReading);

export function hideMessage() {
  clearTimeout(timer);
  shown.set({});
}

function tell(message: Omit<Message, 'since'>) {
  if (!message.text) return;
  shown.set({ message: { ...message, since: Date.now() }, place: inFront.at(-1) });
  startReading();
}

/**
 * Tells the user, wherever he is by now, that a deed is done. It takes the place of the last message. Of settings that are
 * chosen together one can be refused: another one, which says when it was sent, leaves what was told of that since.
 */
export function showSuccess(text: string, sentAt = Infinity) {
  const last = told();
  if (!last?.failed || !last.isAnswer || last.since < sentAt) tell({ text, failed: false, isAnswer: true, endsWith: 'screen' });
}

/** The same of what went wrong. */
export const showFailure = (text = '') => tell({ text, failed: true, isAnswer: true });

/**
 * Around what a press does. What is told before that returns the phone has refused by itself. It ends with its screen or drawer,
 * which closes once it is mended; one that closes with this very press is gone before.
 */
export function withinPress(act: () => void) {
  const refusal = toldBy(act);
  if (refusal?.failed) setTimeout(() => (refusal.endsWith = 'place'));
}

/** Of what goes on by itself: it does not cover the answer to what the user has done. `useOwnFailure` gives it to screens. */
export function showOwnFailure(text: string, isRed = true) {
  if (!told()?.isAnswer) tell({ text, failed: isRed, isAnswer: false, endsWith: 'place' });
}

/** What `act` tells at once, if anything. */
export function toldBy(act: () => void) {
  const last = told();
  act();
  const message = told();
  return message === last ? undefined : message;
}

/** Whoever tries again no longer wants to read why the last try has failed. */
export function takeBack(message: Message | undefined) {
  if (message?.failed && message === told()) hideMessage();
}

/** From the screen to the drawer on top. */
let inFront: MessagePlace[] = [];

/** The screen or drawer on which the message came up can be gone. */
function moveMessage() {
  const { message, place } = shown.get();
  const next = inFront.at(-1);
  if (!message || !next || (place && inFront.includes(place))) return;
  const isOver = place && (message.endsWith === 'place' || (message.endsWith === 'screen' && place.screen !== next.screen));
  if (isOver) hideMessage();
  else shown.set({ message, place: next });
}

/** Gives back its going. */
export function bringToFront(place: MessagePlace) {
  inFront = [...inFront, place].sort((one, other) => one.order - other.order);
  moveMessage();
  return () => {
    inFront = inFront.filter((other) => other !== place);
    moveMessage();
  };
}
