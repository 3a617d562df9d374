/**
 * Development with live reload, in a browser or, with "android", on a phone or emulator. The practice back end
 * runs beside it.
 */
import { ONE_TIME_PASSWORD, SAMPLE_MOBILE_NUMBER } from '../backend/samples.ts';
import { run } from './lib/run.ts';

const { PORT = '8080' } = process.env;
const practiceUrl = `http://localhost:${PORT}`;
const onPhone = process.argv[2] === 'android';

// Its own address would show the application as it was built last, so what it says is kept back.
void run('node', ['backend/server.ts'], { env: { PORT } }).then(({ status, output }) => {
  console.error(output);
  process.exit(status);
});
console.log(`Sign in with ${SAMPLE_MOBILE_NUMBER} and the one-time password ${ONE_TIME_PASSWORD}.`);

if (onPhone) {
  const { status, output } = await run('adb', ['reverse', `tcp:${PORT}`, `tcp:${PORT}`]);
  if (status !== 0) {
    console.error(`${output}\nConnect a phone or start an emulator first. The Android tools must be on the PATH.`);
    process.exit(1);
  }
}
const { status } = await run('expo', onPhone ? ['run:android'] : ['start', '--web'], {
  env: { EXPO_PUBLIC_PRACTICE_URL: practiceUrl },
  showsOutput: true,
});
process.exit(status);
