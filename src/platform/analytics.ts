import { countEvent } from './crashReporter';

const MAX_NAME_LENGTH = 30;

function attempt(log: () => void) {
  try {
    log();
  } catch (error) {
    console.log('Event not logged', error);
  }
}

/** First logger: names only, and no long ones. No service is chosen yet, so they go to the device log. */
export const logUsageEvent = (name: string) => attempt(() => console.log('Event', name.slice(0, MAX_NAME_LENGTH)));

/** Second logger: the application's events with their parameters. */
export const logAppEvent = (name: string, value: number, parameters: object = {}) =>
  attempt(() => countEvent(name, value, { ...parameters }));
