import { spawn } from 'node:child_process';
import { once } from 'node:events';

import type { BuildName } from './build.ts';

/** Serves a build with the practice back end behind it, on a free port and with records in memory. */
export async function startPractice(build: BuildName, options: string[] = []) {
  const child = spawn('node', ['backend/server.ts', '--memory', ...options], {
    env: { ...process.env, PORT: '0', WEB_ROOT: `dist-${build}` },
    stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
  });
  const [greeting] = (await once(child.stdout!, 'data')) as [Buffer];
  return { url: /http:\S+/.exec(String(greeting))![0], stop: () => child.kill() };
}
