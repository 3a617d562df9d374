import { isTabLeft } from './otherTabs';

const waiting: (() => void)[] = [];

const channel = new MessageChannel();
channel.port1.onmessage = () => {
  waiting.shift()?.();
  if (waiting.length > 0) channel.port2.postMessage(null);
};

/**
 * A browser needs some milliseconds to send a request, and a screen that opens sends ten. Each gets a turn of its own,
 * so that a tap or a character comes in between. A page that is being left may have no other turn.
 */
export function requestTurn(): Promise<void> | undefined {
  if (isTabLeft.get()) return new Promise(() => {});
  if (document.visibilityState === 'hidden') return undefined;
  return new Promise((resolve) => {
    waiting.push(resolve);
    if (waiting.length === 1) channel.port2.postMessage(null);
  });
}
