type Reporter = typeof import('@sentry/react-native');

let reporter: Reporter | undefined;

/** The setting stands in the condition itself: so a build without an address to report to leaves the reporter out. */
export function startCrashReporter() {
  if (process.env.EXPO_PUBLIC_SENTRY_DSN) {
    // Loaded at once, so that a crash of the start-up itself is reported too.
    reporter = require('@sentry/react-native') as Reporter;
    reporter.init({ dsn: process.env.EXPO_PUBLIC_SENTRY_DSN });
  }
}

export function countEvent(name: string, value: number, attributes: Record<string, unknown>) {
  reporter?.metrics.count(name, value, { attributes });
}

/** What went wrong beside the user's back, or was told only in short. */
export function reportError(error: unknown) {
  console.warn(error);
  reporter?.captureException(error);
}
