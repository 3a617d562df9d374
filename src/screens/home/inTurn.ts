import { watchSignIn } from '@/core/signIn';

const AT_ONCE = 3;
type Request = { isOpen: () => boolean; send: () => Promise<unknown> };
const urgent: Request[] = [];
const waiting: Request[] = [];
const running = new Set<Request>();

function startNext() {
  // The answers to who was here before can take a minute, and nobody waits for them, not even he once he is back.
  for (const request of running) if (!request.isOpen()) running.delete(request);
  while (running.size < AT_ONCE) {
    const next = urgent.shift() ?? waiting.shift();
    if (!next) return;
    running.add(next);
    void next.send().finally(() => {
      running.delete(next);
      startNext();
    });
  }
}

/**
 * The home screen wants many things at each visit. Sent all at once they would hold up the first request of the screen
 * that the user opens next, so they go a few at a time. What waits for another user or business, or after a log-out, is dropped.
 */
export function inTurn<Reply>(send: () => Promise<Reply>, { isUrgent = false } = {}): Promise<Reply | undefined> {
  const isOpen = watchSignIn();
  return new Promise((resolve) => {
    (isUrgent ? urgent : waiting).push({
      isOpen,
      send: () => (isOpen() ? send() : Promise.resolve(undefined)).then(resolve),
    });
    // Only when all parts of the screen have asked is it known what is urgent.
    queueMicrotask(startNext);
  });
}
