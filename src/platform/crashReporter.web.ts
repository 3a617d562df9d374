type Reporter = typeof import('@sentry/react-native');

let reporter: Reporter | undefined;

/** The reporter is a file of its own, which the page fetches only when there is an address to report to. */
export function startCrashReporter() {
  const dsn = process.env.EXPO_PUBLIC_SENTRY_DSN;
  if (!dsn) return;
  import('@sentry/react-native').then(
    (loaded) => {
      reporter = loaded;
      loaded.init({ dsn });
    },
    () => console.log('The crash reporter could not be loaded'),
  );
}

export function countEvent(name: string, value: number, attributes: Record<string, unknown>) {
  reporter?.metrics.count(name, value, { attributes });
}
