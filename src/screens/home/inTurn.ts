import { store } from '@/store';

const AT_ONCE = 3;
const urgent: (() => void)[] = [];
const waiting: (() => void)[] = [];
let running = 0;

/** A log-out by the back end leaves the record of the business, so that alone does not tell. */
const openBusinessId = () => {
  const { business, device } = store.getState();
  return device.logged_in ? business.business.business_id : undefined;
};

function startNext() {
  while (running < AT_ONCE && urgent.length + waiting.length > 0) {
    running += 1;
    (urgent.shift() ?? waiting.shift())!();
  }
}

/**
 * The home screen wants many things at each visit. Sent all at once they would hold up the first request of the screen
 * that the user opens next, so they go a few at a time. What waits for another business, or after a log-out, is dropped.
 */
export function inTurn<Reply>(send: () => Promise<Reply>, { isUrgent = false } = {}): Promise<Reply | undefined> {
  const askedFor = openBusinessId();
  return new Promise((resolve) => {
    (isUrgent ? urgent : waiting).push(() => {
      const reply = openBusinessId() === askedFor ? send() : Promise.resolve(undefined);
      void reply.then(resolve).finally(() => {
        running -= 1;
        startNext();
      });
    });
    // Only when all parts of the screen have asked is it known what is urgent.
    queueMicrotask(startNext);
  });
}
