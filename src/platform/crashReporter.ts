type Reporter = typeof import('@sentry/react-native');

let reporter: Reporter | undefined;

/** Without an address to report to, the reporter's code never runs. */
export function startCrashReporter() {
  const dsn = process.env.EXPO_PUBLIC_SENTRY_DSN;
  if (!dsn) return;
  // Loaded here and not later, so that a crash of the start-up itself is reported too.
  reporter = require('@sentry/react-native') as Reporter;
  reporter.init({ dsn });
}

export function countEvent(name: string, value: number, attributes: Record<string, unknown>) {
  reporter?.metrics.count(name, value, { attributes });
}
