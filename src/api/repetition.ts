import { AppState } from 'react-native';

import { randomUUID } from '@/platform/random';
import { store } from '@/store';
import { forgetUnanswered, keepUnanswered, LONGEST_REPETITION_MS } from '@/store/unansweredRequests';

/** A request on its way, with the key by which the back end knows it again. */
export type SentRequest = {
  readonly key: string;
  /** Whom it asks, for whom, and how long it is: enough to tell most requests apart without reading them. */
  readonly label: string;
  readonly text: string;
  readonly sent_at: number;
  /** From `requestSubject`. */
  readonly subject?: string;
  /** Of one that got no answer, perhaps long ago. */
  readonly isRepetition: boolean;
};

const underway = new Set<SentRequest>();
/** Since they were sent, something else was set in their place. */
const overtaken = new WeakSet<SentRequest>();

/** Tells texts apart; it protects nothing. Bodies with pictures are long, so it does little for each letter. */
function digest(text: string) {
  let one = 0x811c9dc5;
  let other = text.length;
  for (let at = 0; at < text.length; at += 1) {
    const code = text.charCodeAt(at);
    one = Math.imul(one ^ code, 0x01000193);
    other = Math.imul(other, 0x2c1b3c6d) + code;
  }
  return `${(one >>> 0).toString(36)}.${(other >>> 0).toString(36)}`;
}

const nameOf = ({ label, text }: Pick<SentRequest, 'label' | 'text'>) => `${label} ${digest(text)}`;

/** The digest takes time with a long text, so it is made only where a request like this one was kept. */
function keptName(request: Pick<SentRequest, 'label' | 'text'>) {
  const kept = store.getState().unansweredRequests;
  if (!Object.keys(kept).some((name) => name.startsWith(`${request.label} `))) return undefined;
  const name = nameOf(request);
  return name in kept ? name : undefined;
}

const isSame = (one: Pick<SentRequest, 'label' | 'text'>, other: SentRequest) =>
  one.label === other.label && one.text === other.text;

/** The same as one of these, sent later, is no repetition: it changes back what this request sets. */
function overtakeOthers(request: Pick<SentRequest, 'label' | 'text' | 'subject'>) {
  const { subject } = request;
  if (!subject) return;
  for (const other of underway) if (other.subject === subject && !isSame(request, other)) overtaken.add(other);
  const kept = Object.entries(store.getState().unansweredRequests).filter(([, other]) => other.subject === subject);
  if (kept.length === 0) return;
  const own = nameOf(request);
  for (const [name] of kept) if (name !== own) store.dispatch(forgetUnanswered(name));
}

/**
 * A request that repeats an unanswered one gets its key again, any other one a fresh one. The text must lack
 * whatever may differ in a repetition, such as tokens.
 */
export function startRequest(address: string, text: string, subject?: string): SentRequest {
  const { business_id, business_user_id } = store.getState().business.business;
  const request = { label: `${address} ${business_id}/${business_user_id} ${text.length}`, text, subject };
  overtakeOthers(request);
  const twin = [...underway].find((other) => isSame(request, other) && !overtaken.has(other));
  const name = twin ? undefined : keptName(request);
  const kept = name === undefined ? undefined : store.getState().unansweredRequests[name];
  const isRepetition = kept !== undefined && Date.now() - kept.sent_at < LONGEST_REPETITION_MS;
  const key = twin?.key ?? (isRepetition ? kept.key : randomUUID());
  const sent = { ...request, sent_at: Date.now(), key, isRepetition };
  underway.add(sent);
  return sent;
}

export function endRequest(sent: SentRequest, isAnswered: boolean) {
  underway.delete(sent);
  if (!isAnswered) return keep(sent);
  const name = keptName(sent);
  if (name !== undefined) store.dispatch(forgetUnanswered(name));
}

function keep(sent: SentRequest) {
  const { key, sent_at, subject } = sent;
  if (!overtaken.has(sent)) store.dispatch(keepUnanswered({ name: nameOf(sent), key, sent_at, subject }));
}

/**
 * The application may be ended before their answers come, and the user will press the same button again. Called when it
 * leaves the front, which not every end is preceded by, and for what must on no account be done twice.
 */
export const keepUnderway = () => underway.forEach(keep);

AppState.addEventListener('change', (appState) => {
  if (appState !== 'active') keepUnderway();
});
