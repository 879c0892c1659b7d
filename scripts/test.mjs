// Runs all checks of CI and prints how many have passed and failed. This works right after cloning,
// because missing packages are installed first.
import {spawnSync} from 'node:child_process';
import {mkdtempSync, readFileSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {dirname, join} from 'node:path';
import {fileURLToPath} from 'node:url';
import {installPackages} from './install.mjs';

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))));
installPackages();

const results = mkdtempSync(join(tmpdir(), 'zelvan-tests-'));
let passed = 0;
let failed = 0;

function run(title, args, env = {}) {
  console.log(`\n== ${title}`);
  const start = Date.now();
  const {status} = spawnSync(process.execPath, args, {
    stdio: ['ignore', 'inherit', 'inherit'],
    env: {...process.env, ...env},
  });
  console.log(`(${((Date.now() - start) / 1000).toFixed(0)} s)`);
  return status === 0;
}

/** Runs a check that counts as a single test. */
function runCheck(title, ...args) {
  if (run(title, args)) passed += 1;
  else failed += 1;
}

/** Runs Jest and counts each test. A test file that can't be loaded counts as one failure. */
function runJest(title, env) {
  const output = join(results, `${title}.json`);
  const hasPassed = run(
    title,
    ['node_modules/jest/bin/jest.js', '--json', `--outputFile=${output}`],
    env,
  );
  try {
    const report = JSON.parse(readFileSync(output, 'utf8'));
    passed += report.numPassedTests;
    failed += report.numFailedTests + report.numRuntimeErrorTestSuites;
    if (!hasPassed && report.success) failed += 1;
  } catch {
    failed += 1;
  }
}

runCheck('format and lint', 'node_modules/@biomejs/biome/bin/biome', 'ci', '.');
runCheck('imports', 'scripts/check-imports.mjs');
runCheck('catalogs', 'scripts/catalogs.mjs');
runCheck('event schemas', 'scripts/schema.mjs');
runCheck('types', 'node_modules/typescript/bin/tsc');
runJest('unit, integration and view tests', {SUITE: 'unit'});
runJest('phones', {SUITE: 'phones'});
runCheck('simulations', 'node_modules/tsx/dist/cli.mjs', 'tests/lives/run.ts');
// Build the app before the browser tests, because they use this build.
runCheck('builds', 'node_modules/tsx/dist/cli.mjs', 'scripts/check-builds.ts');
runJest('browser', {SUITE: 'browser'});

if (spawnSync('prosodyctl', ['version']).error && !process.env.CI) {
  console.log(
    '\nSkipped the chat tests with a standard XMPP server. Install `prosody` to run them.',
  );
}
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
