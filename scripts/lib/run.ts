import { spawn } from 'node:child_process';
import path from 'node:path';

/** Every script starts in the project's folder. */
export const root = process.cwd();

const running = new Set<ReturnType<typeof spawn>>();
process.on('exit', () => running.forEach((child) => child.kill()));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => process.exit(130));

type Settings = {
  env?: Record<string, string>;
  /** Writes to this terminal instead of keeping what the program says. */
  showsOutput?: boolean;
};
export type Result = { status: number; output: string };

/** Runs a program of the project ("tsc", "expo" ...) or of the system to its end. */
export function run(command: string, args: string[], { env = {}, showsOutput }: Settings = {}): Promise<Result> {
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      cwd: root,
      env: {
        ...process.env,
        PATH: `${root}/node_modules/.bin${path.delimiter}${process.env.PATH}`,
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        ...(!showsOutput && { NO_COLOR: '1' }),
        ...env,
      },
      stdio: showsOutput ? 'inherit' : ['ignore', 'pipe', 'pipe'],
    });
    running.add(child);
    let output = '';
    const keep = (text: Buffer) => (output += String(text));
    child.stdout?.on('data', keep);
    child.stderr?.on('data', keep);
    child.on('error', (error) => resolve({ status: 1, output: `${command}: ${error.message}` }));
    child.on('close', (status) => {
      running.delete(child);
      resolve({ status: status ?? 1, output });
    });
  });
}
