/** Shows the application in a browser, with the practice back end behind it. */
import { ensureBuilt } from './lib/build.ts';
import { run } from './lib/run.ts';

console.log('Preparing the web version ...');
const problem = await ensureBuilt('web');
if (problem) {
  console.error(`${problem}\nThe web version could not be built.`);
  process.exit(1);
}
const { status } = await run('node', ['backend/server.ts'], { showsOutput: true });
process.exit(status);
