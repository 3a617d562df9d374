/**
 * Everything that must hold before a change goes in. `npm test` runs all steps, `npm test -- types unit` only
 * the ones named.
 */
import { ensureBrowser } from './lib/browser.ts';
import { ensureBuilt } from './lib/build.ts';
import { run, type Result } from './lib/run.ts';

type Step = {
  name: string;
  title: string;
  /** Steps that must be over before this one begins, to have what they made or to leave it the processor. */
  after?: string[];
  run: () => Promise<Result>;
};

const asResult = (problem: string | undefined): Result => ({ status: problem ? 1 : 0, output: problem ?? '' });

const steps: Step[] = [
  { name: 'types', title: 'Types', run: () => run('tsc', ['--noEmit']) },
  { name: 'lint', title: 'Lint', run: () => run('oxlint', ['--type-aware', '--deny-warnings']) },
  { name: 'format', title: 'Format', run: () => run('oxfmt', ['--check', '.']) },
  {
    name: 'backend',
    title: 'Practice back end',
    run: () => run('node', ['--test', '--test-reporter=spec', 'backend/**/*.test.ts']),
  },
  { name: 'web', title: 'Web bundle', run: async () => asResult(await ensureBuilt('web')) },
  { name: 'gallery', title: 'Gallery bundle', run: async () => asResult(await ensureBuilt('gallery')) },
  { name: 'android', title: 'Android bundle', after: ['web'], run: async () => asResult(await ensureBuilt('android')) },
  { name: 'unit', title: 'Unit and screen tests', after: ['web', 'gallery'], run: () => run('jest', ['--ci']) },
  {
    name: 'journeys',
    title: 'Browser journeys',
    after: ['web', 'gallery', 'unit'],
    run: async () => {
      const problem = await ensureBrowser();
      return problem ? asResult(problem) : run('playwright', ['test', '--reporter=dot']);
    },
  },
];

/** The summaries of jest, node and playwright, in this order. A step without one counts as one check. */
const SUMMARIES = {
  passed: [/^Tests:.* (\d+) passed/m, /^ℹ pass (\d+)/m, /^ +(\d+) passed/m],
  failed: [/^Tests:.* (\d+) failed/m, /^ℹ fail (\d+)/m, /^ +(\d+) failed/m],
};

function countIn({ status, output }: Result) {
  const find = (patterns: RegExp[]) => patterns.map((pattern) => pattern.exec(output)?.[1]).find(Boolean);
  const passed = find(SUMMARIES.passed);
  const failed = Number(find(SUMMARIES.failed) ?? 0);
  // A runner that found no tests has checked nothing.
  const isGood = status === 0 && passed !== '0';
  return { passed: Number(passed ?? (isGood ? 1 : 0)), failed: isGood ? 0 : Math.max(failed, 1) };
}

const wanted = process.argv.slice(2);
const unknown = wanted.find((name) => !steps.some((step) => step.name === name));
if (unknown) {
  console.error(`There is no step "${unknown}". Steps: ${steps.map(({ name }) => name).join(', ')}`);
  process.exit(1);
}

const total = { passed: 0, failed: 0 };
const running = new Map<string, Promise<void>>();

async function perform(step: Step) {
  for (const name of step.after ?? []) await running.get(name);
  const start = Date.now();
  const result = await step.run();
  const { passed, failed } = countIn(result);
  total.passed += passed;
  total.failed += failed;
  const seconds = ((Date.now() - start) / 1000).toFixed(1).padStart(6);
  const verdict = failed === 0 ? 'passed' : 'FAILED';
  console.log(`${verdict} ${seconds} s  ${step.title}${passed > 1 || failed > 1 ? `: ${passed} passed, ${failed} failed` : ''}`);
  if (failed > 0) console.log(`\n${result.output.trimEnd()}\n`);
}

for (const step of steps) {
  if (wanted.length === 0 || wanted.includes(step.name)) running.set(step.name, perform(step));
}
await Promise.all(running.values());
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed === 0 ? 0 : 1);
