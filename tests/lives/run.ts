// Simulates players of the app in random situations and prints the faults that are found. Without
// an area, a few simulations of every area run. Example:
//   npm run lives -- chat --runs 1000 --seed 5000
import {spawn} from 'node:child_process';
import {mkdtempSync, rmSync} from 'node:fs';
import {availableParallelism, loadavg, tmpdir} from 'node:os';
import {join} from 'node:path';
import {createInterface} from 'node:readline';
import type {Readable} from 'node:stream';
import {parseArgs} from 'node:util';
import {bundleRenderedApp} from './bundleRenderedApp';
import {getFaultFamily} from './findDifferences';
import type {SimulationJob, SimulationResult} from './runSimulations';

/** How many simulations a process may run before a new process replaces it to free memory. */
const MAX_RUNS_PER_PROCESS: Record<string, number> = {
  ...{start: 300, chat: 150, failingServices: 300, blockedSockets: 10},
  ...{match: 10, tournaments: 10, feed: 10, people: 10},
};
const HEADLESS_AREAS = ['start', 'chat', 'failingServices', 'blockedSockets'];
const isRenderedArea = ({area}: SimulationJob) => !HEADLESS_AREAS.includes(area);

/** The simulations that run if no area is given, also in CI, with one process for each list. */
const DEFAULT_JOBS: SimulationJob[][] = [
  [
    {area: 'start', seed: 1, runs: 80},
    {area: 'chat', seed: 1, runs: 40},
    {area: 'failingServices', seed: 1, runs: 1},
    {area: 'blockedSockets', seed: 1, runs: 1},
  ],
  ['match', 'tournaments'].map(area => ({area, seed: 2, runs: 2})),
  ['feed', 'people'].map(area => ({area, seed: 2, runs: 2})),
];

/** Returns half of the machine's processors, or fewer if other programs are using them. */
function countSpareProcessors(): number {
  const processorCount = availableParallelism();
  return Math.max(
    1,
    Math.min(Math.ceil(processorCount / 2), Math.floor(processorCount - (loadavg()[0] ?? 0))),
  );
}

const {positionals, values} = parseArgs({
  allowPositionals: true,
  options: {
    seed: {type: 'string', default: '1'},
    runs: {type: 'string', default: '1'},
    processes: {type: 'string', default: `${countSpareProcessors()}`},
    frames: {type: 'boolean'},
    minimal: {type: 'boolean'},
  },
});

/** Distributes the requested simulations among several processes. */
function splitIntoJobs(area: string): SimulationJob[][] {
  const [seed, runs, processes] = [+values.seed, +values.runs, +values.processes];
  const size = Math.min(Math.ceil(runs / processes), MAX_RUNS_PER_PROCESS[area] ?? 0);
  return Array.from({length: Math.ceil(runs / size)}, (_, i) => {
    const startedRuns = i * size;
    const job = {area, seed: seed + startedRuns, runs: Math.min(size, runs - startedRuns)};
    return [{...job, logsFrames: values.frames, isMinimal: values.minimal}];
  });
}

/** An example of each kind of fault, and the seeds of all simulations in which it occurred. */
const faultsByFamily = new Map<string, {area: string; example: string; seeds: number[]}>();
let playedCount = 0;
let failedCount = 0;

function reportResult({area, seed, faults, log}: SimulationResult): void {
  playedCount += 1;
  if (faults.length) failedCount += 1;
  if (+values.runs === 1 && positionals.length) console.log(log.join('\n'));
  for (const fault of faults) {
    const key = `${area} ${getFaultFamily(fault)}`;
    const family = faultsByFamily.get(key) ?? {area, example: fault, seeds: []};
    // Print each new kind of fault immediately, because a long run may be stopped before the
    // summary.
    if (!faultsByFamily.has(key)) console.error(`${area}, seed ${seed}: ${fault.slice(0, 200)}`);
    faultsByFamily.set(key, family);
    if (family.seeds.at(-1) !== seed) family.seeds.push(seed);
  }
}

const bundleFolder = mkdtempSync(join(tmpdir(), 'zelvan-simulations-'));
process.on('exit', () => rmSync(bundleFolder, {recursive: true}));
const APP_BUNDLE = join(bundleFolder, 'app.js');
let bundling: Promise<void> | undefined;

function ensureBundle(): Promise<void> {
  bundling ??= bundleRenderedApp(APP_BUNDLE);
  return bundling;
}

/** Starts a process for some simulations, and resolves when the process has ended. */
async function runJobs(jobs: SimulationJob[]): Promise<void> {
  if (jobs.some(isRenderedArea)) await ensureBundle();
  await new Promise<void>(resolve => {
    // Simulations with rendered views need Jest, with the mocks and transforms of tests/phones.
    const jest = 'node_modules/jest/bin/jest.js -i --selectProjects ios -- tests/lives/rendered';
    const args = jobs.some(isRenderedArea)
      ? jest.split(' ')
      : [...process.execArgv, join(__dirname, 'runHeadlessSimulations.ts')];
    const env = {...process.env, SUITE: 'phones', LIVES: JSON.stringify(jobs), APP_BUNDLE};
    const child = spawn(process.execPath, args, {env, stdio: ['ignore', 'ignore', 'pipe', 'pipe']});
    let log = '';
    child.stderr?.on('data', data => (log = `${log}${data}`.slice(-3000)));
    createInterface(child.stdio[3] as Readable).on('line', line => reportResult(JSON.parse(line)));
    child.on('close', code => {
      if (code) console.error(log);
      resolve();
    });
  });
}

async function runAll([area]: string[]): Promise<boolean> {
  if (area && !MAX_RUNS_PER_PROCESS[area]) {
    console.error(
      `Unknown area. Choose one of these: ${Object.keys(MAX_RUNS_PER_PROCESS).join(', ')}`,
    );
    return false;
  }
  const startedAt = Date.now();
  const jobGroups = area ? splitIntoJobs(area) : DEFAULT_JOBS;
  const expectedRuns = jobGroups.flat().reduce((sum, {runs}) => sum + runs, 0);
  const processes = Array.from(
    {length: area ? +values.processes : DEFAULT_JOBS.length},
    async () => {
      for (let next = jobGroups.shift(); next; next = jobGroups.shift()) await runJobs(next);
    },
  );
  await Promise.all(processes);
  for (const {area, example, seeds} of [...faultsByFamily.values()].sort(
    (a, b) => b.seeds.length - a.seeds.length,
  )) {
    const times = seeds.length > 1 ? `   (${seeds.length} simulations: ${seeds.slice(0, 5)})` : '';
    console.log(`npm run lives -- ${area} --seed ${seeds[0]}${times}\n  ${example.slice(0, 500)}`);
  }
  const seconds = Math.round((Date.now() - startedAt) / 1000);
  console.log(
    `${playedCount} of ${expectedRuns} simulations played, ${failedCount} with faults, ${seconds} s`,
  );
  return failedCount === 0 && playedCount === expectedRuns;
}

runAll(positionals).then(isGood => process.exit(isGood ? 0 : 1));
