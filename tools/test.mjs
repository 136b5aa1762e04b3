/**
 * `npm test`: everything that must hold. `npm run check` (`--fast`): what needs no running app.
 * Steps run side by side, each with its share of the cores; the last line counts every test and every check.
 */
import './withoutSettings.js';

import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { stripVTControlCharacters } from 'node:util';

import { bin, ensurePackages, root, run, tryAndroidScript } from './workshop.mjs';

const cores = availableParallelism();
const share = (part) => Math.max(1, Math.round(cores * part));
const results = {
  jest: join(root, '.cache/jest-results.json'),
  journeys: join(root, '.cache/journey-results.json'),
};

const check = (name, command, args, cost = 1) => ({ name, cost, work: () => run(command, args) });

const fastSteps = [
  check('import floors and circles', process.execPath, ['tools/floors.mjs']),
  check('types', bin('tsc'), ['--noEmit']),
  check('lint', bin('eslint'), ['.', '--max-warnings', '0', '--cache', '--cache-location', '.cache/eslint/']),
  check('formatting', bin('prettier'), ['.', '--check', '--cache', '--cache-location', '.cache/prettier']),
];

/** Part of the unit tests, and the part that names what a new text, route or form has been forgotten in. */
const lists = check('texts, routes and forms', bin('jest'), [
  'src/i18n/(usedKeys|catalogues)',
  'src/shell/(routes|forms)',
]);

const fullSteps = [
  { name: 'unit and screen tests', cost: share(0.75), work: unitTests },
  ...fastSteps,
  { name: 'start of the Android script', cost: share(0.25), work: () => tryAndroidScript(share(0.25)) },
  // They alone meet the app in real time, and need the machine for themselves.
  { name: 'journeys in a browser', cost: cores, work: journeys },
];

await ensurePackages();
mkdirSync(join(root, '.cache'), { recursive: true });
const total = await runAll(process.argv.includes('--fast') ? [...fastSteps, lists] : fullSteps);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);

/** Starts each step, in order, as soon as its share of the cores is free. */
async function runAll(steps) {
  const total = { passed: 0, failed: 0 };
  const waiting = [...steps];
  const running = new Set();
  let free = cores;

  while (waiting.length || running.size) {
    const next = waiting.findIndex(({ cost }) => cost <= free || running.size === 0);
    if (next < 0) {
      await Promise.race(running);
      continue;
    }
    const [step] = waiting.splice(next, 1);
    free -= step.cost;
    const task = report(step, total).finally(() => {
      free += step.cost;
      running.delete(task);
    });
    running.add(task);
  }
  return total;
}

async function report({ name, work }, total) {
  const began = Date.now();
  const { ok, output, notes = [], passed = ok ? 1 : 0, failed = ok ? 0 : 1 } = await work();
  total.passed += passed;
  total.failed += failed;
  console.log(`${failed ? '✗' : '✓'} ${name} (${Math.round((Date.now() - began) / 1000)} s)`);
  for (const note of notes) console.log(`  ${note}`);
  if (failed) console.log(`\n${lastLines(output, 300)}\n`);
}

async function unitTests() {
  rmSync(results.jest, { force: true });
  const args = ['--json', '--outputFile', results.jest, '--silent', '--maxWorkers', String(share(0.75))];
  const { ok, output } = await run(bin('jest'), args, { env: { CI: '1' } });
  const answer = readJson(results.jest);
  if (!answer) return { ok: false, output };

  const brokenFiles = answer.testResults.filter(({ message }) => message);
  const failed = answer.numFailedTests + answer.numRuntimeErrorTestSuites;
  return {
    output: brokenFiles.length
      ? brokenFiles.map(({ name, message }) => `${name}\n${message}`).join('\n')
      : output,
    passed: answer.numPassedTests,
    failed: ok ? failed : Math.max(1, failed),
  };
}

async function journeys() {
  rmSync(results.journeys, { force: true });
  const env = { CI: '1', JOURNEY_WORKERS: String(share(0.5)), JOURNEY_RESULTS: results.journeys };
  const { ok, output } = await run(bin('playwright'), ['test', '--config', 'e2e'], { env });
  const answer = readJson(results.journeys);
  if (!answer) return { ok: false, output };

  const { expected, flaky, unexpected } = answer.stats;
  return {
    output,
    notes: secondTries(answer).map((name) => `passed only at its second try: ${name}`),
    passed: expected + flaky,
    failed: ok ? unexpected : Math.max(1, unexpected),
  };
}

function secondTries({ suites = [], specs = [] }) {
  const own = specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky'));
  return [...own.map(({ file, title }) => `${file} › ${title}`), ...suites.flatMap(secondTries)];
}

function readJson(path) {
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : undefined;
}

function lastLines(text, count) {
  return stripVTControlCharacters(text).trimEnd().split('\n').slice(-count).join('\n');
}
