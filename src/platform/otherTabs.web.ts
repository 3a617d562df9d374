import { browserRecords } from './browserRecords';

type Message = { topic: string; content?: unknown };

const tabs = typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel('orvanta');
const listeners = new Map<string, (content: any) => unknown>();
/** Told before the part of the application was loaded that it is for. */
const early: Message[] = [];

if (tabs) {
  tabs.onmessage = ({ data }: MessageEvent<Message>) => {
    const listener = listeners.get(data.topic);
    if (listener) listener(data.content);
    else early.push(data);
  };
}

/** What a tab tells whose turn is over may concern what is stored, and the tab that keeps it can be closed by now. */
const UNHEARD = 'news of other tabs';
let isOver = false;
let lastNote = Promise.resolve();

async function noteForLater(message: Message) {
  const noted = ((await browserRecords.get(UNHEARD)) ?? []) as Message[];
  await browserRecords.set(UNHEARD, [...noted, message].slice(-100));
}

export function tellOtherTabs(topic: string, content?: unknown) {
  const message = { topic, content };
  tabs?.postMessage(message);
  if (isOver) lastNote = lastNote.then(() => noteForLater(message)).catch(() => {});
}

async function hearNoted() {
  const noted = (await browserRecords.get(UNHEARD).catch(() => undefined)) as Message[] | undefined;
  if (!noted) return;
  early.push(...noted);
  await browserRecords.remove(UNHEARD).catch(() => {});
}

/** One listener for each topic. */
export function onToldByOtherTab<Content>(topic: string, listener: (content: Content) => unknown) {
  listeners.set(topic, listener);
  const missed = early.filter((message) => message.topic === topic);
  // A moment later: what listens may only be half made.
  queueMicrotask(() => missed.forEach(({ content }) => listener(content as Content)));
}

/** A tab that the browser has put to sleep gives nothing up. */
const LONGEST_WAIT_MS = 2000;

/** Resolves with what releases the lock, once no other tab holds it. */
const lockStore = () =>
  new Promise<() => void>((resolve) => {
    const waiting = new AbortController();
    setTimeout(() => waiting.abort(), LONGEST_WAIT_MS);
    const hold = () => new Promise<void>(resolve);
    navigator.locks.request('orvanta', { signal: waiting.signal }, hold).catch(() => resolve(() => {}));
  });

/**
 * One tab at a time may write what is stored: the one that was opened last. Resolves when it is this one's turn, after
 * the last writes of the tab before it. `giveUp` is called as soon as a later tab comes.
 */
export async function takeTurn(giveUp: () => Promise<void>) {
  const lock = 'locks' in navigator ? lockStore() : undefined;
  onToldByOtherTab('opened', async () => {
    isOver = true;
    await giveUp();
    (await lock)?.();
  });
  tellOtherTabs('opened');
  await lock;
  await hearNoted();
}

/** With what the other tabs have stored. */
export const startTabAgain = () => window.location.reload();
