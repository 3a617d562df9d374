import { existsSync } from 'node:fs';
import path from 'node:path';

import { run } from './run.ts';

/** The headless shell comes first: it runs the journeys in half the time. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'microsoft-edge',
];
const USUAL_PLACES = [
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  '/snap/bin/chromium',
  '/opt/google/chrome/chrome',
];

/** A Chromium of some make, from the setting BROWSER_PATH, the PATH or its usual places. */
export function findBrowser(): string | undefined {
  const folders = String(process.env.PATH).split(path.delimiter);
  const onPath = NAMES.flatMap((name) => folders.map((folder) => path.join(folder, name)));
  return [String(process.env.BROWSER_PATH), ...onPath, ...USUAL_PLACES].find((file) => existsSync(file));
}

/** Tells what to do when there is no browser and none can be installed here. */
export async function ensureBrowser(): Promise<string | undefined> {
  if (findBrowser()) return undefined;
  const canInstall = existsSync('/usr/bin/apt-get') && process.getuid?.() === 0;
  let output = '';
  if (canInstall) {
    const settings = { env: { DEBIAN_FRONTEND: 'noninteractive' } };
    await run('apt-get', ['update'], settings);
    for (const name of ['chromium-headless-shell', 'chromium']) {
      ({ output } = await run('apt-get', ['install', '-y', '--no-install-recommends', name], settings));
      if (findBrowser()) return undefined;
    }
  }
  return `${output}
No browser found. Install Chromium or Chrome (Debian: apt-get install chromium-headless-shell),
or set BROWSER_PATH to the program.`;
}
