import { createWatched } from '@/core/watched';

/** A later tab is the application now. This one stores and sends nothing any more, as if it had been killed. */
export const isTabLeft = createWatched(false);

/** A tab that the browser has put to sleep gives nothing up. */
const LONGEST_WAIT_MS = 2000;

/** The tab opened last is the application. Resolves once the one before has stored what is open there, by its own `flush`. */
export const takeTurn = (flush: () => Promise<void>) =>
  new Promise<void>((begin, fail) => {
    const tabs = new BroadcastChannel('orvanta');
    const left = new Promise<void>((leave) => {
      tabs.onmessage = async ({ data: openedAt }: MessageEvent<number>) => {
        // Asleep until now, it would write over what was typed in the later one since.
        if (Date.now() - openedAt < LONGEST_WAIT_MS) await flush();
        isTabLeft.set(true);
        leave();
      };
    });
    tabs.postMessage(Date.now());
    setTimeout(begin, LONGEST_WAIT_MS);
    const hold = () => {
      begin();
      return left;
    };
    navigator.locks.request('orvanta', hold).catch(fail);
    // Over plain http there are no locks, and where the browser stores nothing no channel: then nobody is waited for.
  }).catch(() => {});

/** With what the other tab has stored. */
export const startTabAgain = () => window.location.reload();
