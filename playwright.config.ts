import { defineConfig } from '@playwright/test';

import type { Options } from './e2e/fixtures';
import { findBrowser } from './scripts/lib/browser';

// Each set of journeys has its own build of the application, made first unless it is there.
export default defineConfig<object, Options>({
  testDir: 'e2e',
  fullyParallel: true,
  workers: 4,
  forbidOnly: Boolean(process.env.CI),
  // Long enough for a busy machine: nothing waits for these but a failure.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  // A machine that stands still for a moment can turn two presses into one. The report names what needed a second try.
  retries: 1,
  reporter: 'line',
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    launchOptions: { executablePath: findBrowser() },
  },
  projects: [
    { name: 'build web', testMatch: 'build.ts', use: { build: 'web' } },
    { name: 'build gallery', testMatch: 'build.ts', use: { build: 'gallery' } },
    { name: 'journeys', testIgnore: 'gallery/**', dependencies: ['build web'], use: { build: 'web' } },
    { name: 'gallery', testDir: 'e2e/gallery', dependencies: ['build gallery'], use: { build: 'gallery' } },
  ],
});
