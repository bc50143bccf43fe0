// npm test: installs, checks, builds and runs every test. Independent steps run side by side.
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { basename } from 'node:path';
import { installChromium } from './chromium.mjs';
import { build, install, run, testSettings } from './steps.mjs';

const start = Date.now();
const failed = [];

/** Says how a step went as soon as it has ended, with its output when it failed. */
async function step(name, work) {
  const { ok, output, seconds } = await work;
  console.log(`${ok ? '✓' : '✗'} ${name.padEnd(9)}${seconds.toFixed(1).padStart(6)} s`);
  if (!ok) {
    failed.push(name);
    console.log(output.trim());
  }
  return ok;
}

await install();
console.log('Checking types, lint and floors …');
const checks = [
  step('types', run('npm run -s types')),
  step('lint', run('npm run -s lint')),
  step('floors', run('npm run -s check')),
];
const [built, missing] = await Promise.all([step('build', build(testSettings())), installChromium(run)]);
if (missing) {
  failed.push('browser');
  console.log(missing);
}

// Without a build or a browser the other tests still run, and the whole counts as failed.
const projects = ['node', 'dom'];
if (!missing) projects.push('browser');
if (!missing && built) projects.push('pages');
console.log(`Running the tests: ${projects.join(', ')} …`);
rmSync('test-results', { recursive: true, force: true });
const report = '.cache/tests.json';
rmSync(report, { force: true });
let closing = ''; // the runner's last lines are held back until the slower checks have ended, too
const { ok } = await run(
  `vitest run --reporter default --reporter json --outputFile.json ${report} ${projects.map((p) => `--project ${p}`).join(' ')}`,
  (text) => {
    if (closing || /Test Files /.test(text)) closing += text;
    else process.stdout.write(text);
  },
);
await Promise.all(checks);
console.log(closing);
if (!ok) failed.push('tests');

console.log(
  `${failed.length ? `Failed: ${failed.join(', ')}` : 'All is well'}, after ${Math.round((Date.now() - start) / 1000)} s`,
);
if (existsSync(report)) {
  const results = JSON.parse(readFileSync(report, 'utf8'));
  console.log(listLongest(results));
  console.log(countTests(results));
}
process.exitCode = failed.length ? 1 : 0;

/** The files that took most of the time. They run side by side: only the very longest delay the end. */
function listLongest({ testResults }) {
  const times = testResults.map(({ name, startTime, endTime }) => ({ name, seconds: (endTime - startTime) / 1000 }));
  const longest = times.sort((a, b) => b.seconds - a.seconds).slice(0, 5);
  return `Longest: ${longest.map(({ name, seconds }) => `${basename(name)} ${seconds.toFixed(0)} s`).join(', ')}`;
}

/** "12 passed, 0 failed": a file that fails before its first test counts as one failure. */
function countTests({ numPassedTests, numFailedTests, numPendingTests, numTodoTests, testResults }) {
  const broken = testResults.filter((file) => file.status === 'failed' && !file.assertionResults.length).length;
  const skipped = numPendingTests + numTodoTests;
  return `${numPassedTests} passed, ${numFailedTests + broken} failed${skipped ? `, ${skipped} skipped` : ''}`;
}
