type Reporter = typeof import('@sentry/react-native');

let reporter: Reporter | undefined;

/** Fetched beside the page's own script, so that the first screen does not wait for it. */
export function startCrashReporter() {
  if (process.env.EXPO_PUBLIC_SENTRY_DSN) {
    import('@sentry/react-native').then(
      (loaded) => {
        reporter = loaded;
        loaded.init({ dsn: process.env.EXPO_PUBLIC_SENTRY_DSN });
      },
      () => console.log('The crash reporter could not be loaded'),
    );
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
