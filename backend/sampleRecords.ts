import { createHash } from 'node:crypto';
import { globSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';

import { today } from './books.ts';
import { Records } from './records.ts';
import { fillWithSamples } from './samples.ts';

const folder = path.join(import.meta.dirname, '..', '.cache');

/** Names the state of this back end, which decides what the samples are. */
const version = () => {
  const hash = createHash('sha256');
  const files = globSync('**/*.{ts,png}', { cwd: import.meta.dirname, exclude: (name) => name.endsWith('.test.ts') });
  for (const file of files.sort()) hash.update(file).update(readFileSync(path.join(import.meta.dirname, file)));
  return hash.digest('hex').slice(0, 16);
};
const versionAtStart = version();

const read = (file: string) => {
  try {
    return readFileSync(file);
  } catch {
    return undefined;
  }
};

let kept: { name: string; bytes: Uint8Array } | undefined;

/** A database with the sample records. Making a year of trade takes seconds, so it is kept and made once a day. */
export function sampleRecords(): Uint8Array {
  // The year of trade ends today.
  const name = `samples-${versionAtStart}-${today()}`;
  if (kept?.name === name) return kept.bytes;
  const file = path.join(folder, name);
  let bytes: Uint8Array | undefined = read(file);
  if (!bytes) {
    const records = new Records(':memory:');
    records.together(() => fillWithSamples(records));
    bytes = records.asBytes();
    records.close();
    mkdirSync(folder, { recursive: true });
    for (const old of readdirSync(folder))
      if (old.startsWith('samples-') && !old.startsWith(name)) rmSync(path.join(folder, old), { force: true });
    // Under another name first: several servers can start at once, and none may read half a file.
    writeFileSync(`${file}.${process.pid}`, bytes);
    renameSync(`${file}.${process.pid}`, file);
  }
  kept = { name, bytes };
  return bytes;
}
