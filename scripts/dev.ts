/**
 * Development with live reload, in a browser or, with "android", on a phone or emulator. The practice back end
 * runs beside it.
 */
import { run } from './lib/run.ts';

const { PORT = '8080' } = process.env;
const practiceUrl = `http://localhost:${PORT}`;
const onPhone = process.argv[2] === 'android';

const backEnd = run('node', ['backend/server.ts'], { env: { PORT }, showsOutput: true });
void backEnd.then(({ status }) => process.exit(status));

// The page comes from another port than the back ends, and the phone from another machine.
const env = onPhone
  ? { EXPO_PUBLIC_PRACTICE_URL: practiceUrl }
  : Object.fromEntries(
      ['PYTHON', 'NODE', 'NODE_CRM', 'REPORT'].map((name) => [
        `EXPO_PUBLIC_PROD_${name}_URL`,
        process.env[`EXPO_PUBLIC_PROD_${name}_URL`] ?? `${practiceUrl}/backend/${name.toLowerCase()}/`,
      ]),
    );
if (onPhone) {
  const { status, output } = await run('adb', ['reverse', `tcp:${PORT}`, `tcp:${PORT}`]);
  if (status !== 0) console.error(`${output}\nThe phone will not find the practice back end.`);
}
const { status } = await run('expo', onPhone ? ['run:android'] : ['start', '--web'], { env, showsOutput: true });
process.exit(status);
