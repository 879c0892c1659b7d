// Runs the static checks, all unit tests and the browser tests of the main flows. With `--all`, runs
// every check of CI. This works right after cloning, because missing packages are installed first.
import {spawn, spawnSync} from 'node:child_process';
import {once} from 'node:events';
import {closeSync, mkdtempSync, openSync, readFileSync, rmSync} from 'node:fs';
import {availableParallelism, constants, tmpdir} from 'node:os';
import {dirname, join} from 'node:path';
import {fileURLToPath} from 'node:url';
import {installPackages} from './install.mjs';

const options = process.argv.slice(2);
const runsAll = options.includes('--all');
if (options.some(option => option !== '--all')) {
  console.error('`--all` is the only option. docs/building.md explains how to run single tests.');
  process.exit(1);
}

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
const startTime = Date.now();
await installPackages();

/** How many steps run at the same time. */
const SLOTS = 3;
/** Together, the steps start more processes than there are processors, because many tests wait. */
const WORKERS = Math.ceil(availableParallelism() / 2);

const TSX = 'node_modules/tsx/dist/cli.mjs';
const MAIN_FLOWS = ['login', 'fullMatch', 'chat', 'podium', 'feed', 'desktop'];

const folder = mkdtempSync(join(tmpdir(), 'zelvan-tests-'));

/** Creates a step that counts as a single test. */
const createCheck = (title, ...args) => ({title, args});

/** Creates a step that runs Jest and counts each of its tests. */
function createJestStep(title, suite, ...filters) {
  const report = join(folder, `${title}.json`);
  const args = ['--json', `--outputFile=${report}`, `--maxWorkers=${WORKERS}`, ...filters];
  return {title, args: ['node_modules/jest/bin/jest.js', ...args], env: {SUITE: suite}, report};
}

// Build the app before the browser tests, because they use this build.
const browserBuild = createCheck(
  'build for browsers',
  ...[TSX, '--eval', 'require("./e2e/prepare").default()'],
);
const mainFlows = createJestStep(
  'browser tests of the main flows',
  ...['browser', '--runTestsByPath', ...MAIN_FLOWS.map(name => `e2e/${name}.test.ts`)],
);

/** All steps, in the order in which they start. The longest steps start early. */
const steps = [
  createJestStep('component tests', 'unit', '--selectProjects', 'views'),
  browserBuild,
  createCheck('format and lint', 'node_modules/@biomejs/biome/bin/biome', 'ci', '.'),
  createCheck('imports', 'scripts/check-imports.mjs'),
  createCheck('catalogs', 'scripts/catalogs.mjs'),
  createCheck('event schemas', 'scripts/schema.mjs'),
  createCheck('types', 'node_modules/typescript/bin/tsc'),
];
const unitTests = createJestStep('unit and integration tests', 'unit', '--selectProjects', 'node');
if (runsAll) {
  steps.push(
    createJestStep('phone checks', 'phones'),
    createCheck('simulations', TSX, 'tests/lives/run.ts'),
    createCheck('builds for phones', TSX, 'scripts/check-builds.ts'),
    unitTests,
  );
} else steps.push(unitTests, {...mainFlows, requires: browserBuild});

let passed = 0;
let failed = 0;

/** Adds the tests of a finished step to the totals. */
function countTests({report}, hasSucceeded) {
  let failures = 0;
  try {
    const results = report && JSON.parse(readFileSync(report, 'utf8'));
    passed += results ? results.numPassedTests : Number(hasSucceeded);
    // A test file that can't be loaded counts as one failure.
    if (results) failures = results.numFailedTests + results.numRuntimeErrorTestSuites;
  } catch {
    // Jest has written no report, so it can't have succeeded.
    hasSucceeded = false;
  }
  failed += hasSucceeded ? failures : Math.max(failures, 1);
}

function log(event, title) {
  const seconds = Math.round((Date.now() - startTime) / 1000);
  console.log(`${String(seconds).padStart(4)} s  ${event.padEnd(7)}  ${title}`);
}

const runningSteps = new Set();
let isStopping = false;

/** Runs a step, and prints its output if it fails. In CI, always prints the output. */
async function runStep(step) {
  await step.requires?.finished;
  if (isStopping) return;
  log('started', step.title);
  const logFile = join(folder, `${step.title}.log`);
  const output = openSync(logFile, 'w');
  const child = spawn(process.execPath, step.args, {
    stdio: ['ignore', output, output],
    env: {...process.env, ...step.env},
    // With its own process group, a step can be ended together with all processes that it started.
    detached: true,
  });
  runningSteps.add(child);
  const [exitCode] = await once(child, 'exit');
  runningSteps.delete(child);
  closeSync(output);
  if (isStopping) return;
  const hasSucceeded = exitCode === 0;
  countTests(step, hasSucceeded);
  log(hasSucceeded ? 'passed' : 'FAILED', step.title);
  // Leave out the names of test files that have passed.
  if (!hasSucceeded || process.env.CI)
    console.log(readFileSync(logFile, 'utf8').replace(/^PASS .*\n/gm, ''));
}

/** Ends all running steps, for example after Ctrl+C. The second time, they can't delay their end. */
function stop(signal) {
  steps.length = 0;
  for (const {pid} of runningSteps) process.kill(-pid, isStopping ? 'SIGKILL' : signal);
  isStopping = true;
  process.exitCode = 128 + constants.signals[signal];
}
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, stop);

async function runSteps() {
  for (let step = steps.shift(); step; step = steps.shift()) {
    step.finished = runStep(step);
    await step.finished;
  }
}
await Promise.all(Array.from({length: SLOTS}, runSteps));
// Run all browser tests alone, because other steps would slow the app down so much that a test could
// miss a message that disappears by itself.
if (runsAll) await runStep(createJestStep('browser tests', 'browser'));
rmSync(folder, {recursive: true});
if (isStopping) process.exit();

if (spawnSync('prosodyctl', ['version']).error && !process.env.CI)
  console.log(`
Skipped the chat tests with a standard XMPP server. Install \`prosody\` to run them.`);
if (!runsAll)
  console.log(`
\`npm test -- --all\` also runs the other browser tests, opens every screen as on Android and iOS,
simulates players, and builds the app for phones.`);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
