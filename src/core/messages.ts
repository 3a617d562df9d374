import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

import { useIsShown } from './hooks/useIsShown';
import { createWatched } from './watched';

// Beside this file: `askUser` asks over any screen, `useDownload` keeps a file, `openWhatsApp` writes to a party, `watchSignIn`
// tells a late reply that another user or business is open, `createWatched` holds a value outside the components.

type Message = {
  text: string;
  failed: boolean;
  /**
   * An `answer` goes along to the next screen, until the user presses on. What the phone says by itself ends with its own: a
   * `refusal` of what was pressed or typed, which the next press or letter ends, too, and a `notice` of what went wrong unasked,
   * which never covers the others.
   */
  kind: 'answer' | 'refusal' | 'notice';
  screen: unknown;
  /** From when on it could be read. */
  since?: number;
  /** What comes along is no news to screen readers. */
  isHeard?: boolean;
};

/** Where messages can be read: a screen, or a drawer over it. */
export type MessagePlace = { screen: unknown; order: number };

/** `fetchAPI` says it of a path that the back end does not have. */
export const NOT_AVAILABLE = 'This is not available yet';

const newest = createWatched<Message | undefined>(undefined);
/** From the screen to the drawer on top. */
let inFront: MessagePlace[] = [];

/** The newest, as long as it can be read. */
export const told = newest.get;
/** Whatever lies in front shows it. */
export const useMessageAt = (place: MessagePlace) =>
  useSyncExternalStore(newest.subscribe, () => (inFront.at(-1) === place ? told() : undefined));

const SUCCESS_TIME = 2000;
const FAILURE_TIME = 5000;
const LONGEST_TIME = 15_000;
const HEARING_TIME = 200;
/** A press that comes earlier was meant before the message came. */
const NOTICING_TIME = 1000;

const readingTime = ({ text, failed }: Message) =>
  Math.min(Math.max(failed ? FAILURE_TIME : SUCCESS_TIME, 60 * text.length), LONGEST_TIME);

let timer: ReturnType<typeof setTimeout> | undefined;

/** Whoever looks at another application meanwhile reads it at his return. */
function startReading() {
  clearTimeout(timer);
  const message = told();
  if (!message || AppState.currentState === 'background') return;
  message.since = Date.now();
  timer = setTimeout(hideMessage, readingTime(message));
}
AppState.addEventListener('change', startReading);

export function hideMessage() {
  clearTimeout(timer);
  newest.set(undefined);
}

function tell(text: string, failed: boolean, kind: Message['kind'] = 'answer') {
  if (!text) return;
  newest.set({ text, failed, kind, screen: inFront.at(-1)?.screen });
  startReading();
}

/** Tells that what was just pressed is done. What an answer has to be awaited for is told by `useSuccess`. */
export const showSuccess = (text: string) => tell(text, false);

/** Tells the user, wherever he is by now, what went wrong. */
export const showFailure = (text = '') => tell(text, true);

/**
 * Gives a `showSuccess` for what comes later: whoever has left the screen by then would take it for a word on the next form. Of
 * settings that are saved as they are chosen another one can have been refused: theirs covers no failure.
 */
export function useSuccess({ coversFailure = true } = {}) {
  const isShown = useIsShown();
  return (text = '') => {
    if (isShown() && (coversFailure || !told()?.failed)) showSuccess(text);
  };
}

/** Of what goes on by itself. `useOwnFailure` gives it to screens. */
export function showOwnFailure(text: string, isRed = true) {
  if ((told()?.kind ?? 'notice') === 'notice') tell(text, isRed, 'notice');
}

const isOlderThan = (time: number, { since = Infinity }: Message) => Date.now() - since > time;

/** Around what a press or a typed letter does: a failure told before that returns is a refusal. */
export function byHand<Result>(act: () => Result) {
  const last = told();
  if (last?.kind === 'refusal') hideMessage();
  // From here on it is the user who leaves its screen, and not the deed that closes it.
  else if (last && (!last.failed || isOlderThan(NOTICING_TIME, last))) last.kind = 'notice';
  let result!: Result;
  const refusal = toldBy(() => (result = act()));
  if (refusal?.failed) refusal.kind = 'refusal';
  return result;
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

function arrange(places: MessagePlace[]) {
  inFront = places.sort((one, other) => one.order - other.order);
  const [message, front] = [told(), inFront.at(-1)];
  if (!message || !front) return;
  if (message.kind !== 'answer' && message.screen !== front.screen) return hideMessage();
  message.screen = front.screen;
  message.isHeard ||= isOlderThan(HEARING_TIME, message);
  // Each place looks again whether it is the one in front.
  newest.set(message);
}

/** Gives back its going. */
export function bringToFront(place: MessagePlace) {
  arrange([...inFront, place]);
  return () => arrange(inFront.filter((other) => other !== place));
}
