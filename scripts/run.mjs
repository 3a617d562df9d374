/**
 * Runs a script of this folder: `node scripts/run.mjs start.ts`. A fresh clone starts here with whatever Node.js
 * the machine has, so this file is plain JavaScript without packages. It installs the packages, the project's own
 * Node.js among them, and lets that run the script.
 */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const root = path.join(path.dirname(fileURLToPath(import.meta.url)), '..');
const [script, ...options] = process.argv.slice(2);

const packagesIn = (file) => JSON.parse(readFileSync(path.join(root, file), 'utf8')).packages;

/** npm writes down what it installed, in the form of the lock file. What other systems need is optional. */
function isInstalled() {
  if (!existsSync(path.join(root, 'node_modules/.package-lock.json'))) return false;
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).every(
    ([place, { version, optional, extraneous }]) =>
      place === '' || optional || extraneous || installed[place]?.version === version,
  );
}

if (!isInstalled()) {
  console.log('Installing packages. This happens once and takes about a minute.');
  const npm = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  if (npm.status !== 0) {
    console.error('npm could not install the packages. Its messages above say why.');
    process.exit(1);
  }
}

const node = path.join(root, 'node_modules/node/bin/node');
const child = spawn(node, [path.join(root, 'scripts', script), ...options], { cwd: root, stdio: 'inherit' });
// Ctrl-C reaches the script by itself; a signal sent to this process alone does not.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => child.kill(signal));
child.on('exit', (status) => process.exit(status ?? 1));
child.on('error', (error) => {
  console.error(`The project's own Node.js does not start: ${error.message}`);
  process.exit(1);
});
