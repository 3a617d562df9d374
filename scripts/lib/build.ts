import { createHash } from 'node:crypto';
import { existsSync, globSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';

import { root, run } from './run.ts';

type Build = {
  platform: 'web' | 'android';
  /** Files that take the place of others, see metro.config.js. */
  swap?: Record<string, string>;
};

const builds = {
  web: { platform: 'web' },
  android: { platform: 'android' },
  /** The shared controls on a page of their own. */
  gallery: { platform: 'web', swap: { 'src/app/AppWrapper.tsx': 'e2e/gallery/AppWrapper.tsx' } },
  /** For measurements: one that lets them reach the store, and one without screens. */
  'bench-store': { platform: 'web', swap: { 'src/app/AppWrapper.tsx': 'scripts/bench/AppWrapper.tsx' } },
  'bench-placeholder': {
    platform: 'web',
    swap: { 'src/app/onboardingScreens.ts': 'scripts/bench/screens.tsx', 'src/app/screens.ts': 'scripts/bench/screens.tsx' },
  },
} satisfies Record<string, Build>;
export type BuildName = keyof typeof builds;

const SOURCES = ['src/**/*.*', 'public/**/*.*', '.env*', 'package*.json', '*.config.js', 'tsconfig.json'];

/** Everything that decides what a build contains. */
function fingerprint({ platform, swap = {} }: Build) {
  const names = Object.keys(process.env).filter((name) => name.startsWith('EXPO_PUBLIC_'));
  const settings = names.sort().map((name) => [name, process.env[name]]);
  const hash = createHash('sha256').update(JSON.stringify([platform, swap, settings]));
  const standIns = Object.values(swap).map((file) => `${path.dirname(file)}/**/*.*`);
  const files = globSync([...SOURCES, ...standIns], { cwd: root, exclude: (name) => name.includes('.test.') });
  for (const file of files.sort()) hash.update(file).update(readFileSync(path.join(root, file)));
  return hash.digest('hex');
}

/**
 * Builds into dist-<name>, unless what lies there was made of the same sources and settings.
 * Tells what went wrong, or nothing.
 */
export async function ensureBuilt(name: BuildName): Promise<string | undefined> {
  const build: Build = builds[name];
  const place = path.join(root, `dist-${name}`);
  const stamp = path.join(root, '.cache', `${name}.made-of`);
  const madeOf = fingerprint(build);
  if (existsSync(place) && existsSync(stamp) && readFileSync(stamp, 'utf8') === madeOf) return undefined;

  // Built beside the old files, so that a running server never shows half of a page.
  const fresh = `${place}-${process.pid}`;
  const { status, output } = await run('expo', ['export', '-p', build.platform, '--output-dir', fresh], {
    env: { CI: '1', ORVANTA_SWAP: JSON.stringify(build.swap ?? {}) },
  });
  if (status !== 0) {
    rmSync(fresh, { recursive: true, force: true });
    return output;
  }
  rmSync(place, { recursive: true, force: true });
  renameSync(fresh, place);
  mkdirSync(path.dirname(stamp), { recursive: true });
  writeFileSync(stamp, madeOf);
  return undefined;
}
