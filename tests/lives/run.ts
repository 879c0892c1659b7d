// npm run lives -- chat --runs 1000 --seed 5000
import {spawn} from 'node:child_process';
import {availableParallelism, loadavg} from 'node:os';
import {join} from 'node:path';
import {createInterface} from 'node:readline';
import type {Readable} from 'node:stream';
import {parseArgs} from 'node:util';
import {familyOf} from './compare';
import type {Order, Outcome} from './play';

/** How many evenings a process plays at most: its memory grows. */
const MOST: Record<string, number> = {
  ...{start: 300, chat: 150},
  ...{match: 10, tournaments: 10, feed: 10, people: 10},
};
const isDrawn = ({area}: Order) => !['start', 'chat'].includes(area);

/** What every check plays, without an area: as many as fit into two minutes on two cores. */
const CHECKED: Order[][] = [
  [
    {area: 'start', seed: 1, runs: 80},
    {area: 'chat', seed: 1, runs: 40},
  ],
  Object.keys(MOST)
    .map(area => ({area, seed: 2, runs: 2}))
    .filter(isDrawn),
];

/** Half of them, or what others leave. */
function spareProcessors(): number {
  const all = availableParallelism();
  return Math.max(1, Math.min(Math.ceil(all / 2), Math.floor(all - (loadavg()[0] ?? 0))));
}

const {positionals, values} = parseArgs({
  allowPositionals: true,
  options: {
    seed: {type: 'string', default: '1'},
    runs: {type: 'string', default: '1'},
    processes: {type: 'string', default: `${spareProcessors()}`},
    frames: {type: 'boolean'},
    bare: {type: 'boolean'},
  },
});

/** Divides what was asked for among processes. */
function share(area: string): Order[][] {
  const [seed, runs, processes] = [+values.seed, +values.runs, +values.processes];
  const size = Math.min(Math.ceil(runs / processes), MOST[area] ?? 0);
  return Array.from({length: Math.ceil(runs / size)}, (_, i) => {
    const done = i * size;
    const order = {area, seed: seed + done, runs: Math.min(size, runs - done)};
    return [{...order, tellsFrames: values.frames, isBare: values.bare}];
  });
}

/** For each kind of fault the evenings that showed it. */
const found = new Map<string, {area: string; example: string; seeds: number[]}>();
let played = 0;
let failed = 0;

function note({area, seed, faults, story}: Outcome): void {
  played += 1;
  if (faults.length) failed += 1;
  if (+values.runs === 1 && positionals.length) console.log(story.join('\n'));
  for (const example of faults) {
    const key = `${area} ${familyOf(example)}`;
    const family = found.get(key) ?? {area, example, seeds: []};
    // A long run may be ended before it sums up.
    if (!found.has(key)) console.error(`${area}, seed ${seed}: ${example.slice(0, 200)}`);
    found.set(key, family);
    if (family.seeds.at(-1) !== seed) family.seeds.push(seed);
  }
}

/** Resolves once a process has played its share. */
const playShare = (orders: Order[]): Promise<void> =>
  new Promise(resolve => {
    // What draws the app needs the mocks and the translation of the phones' tests.
    const jest = 'node_modules/jest/bin/jest.js -i --selectProjects ios -- tests/lives/drawn';
    const args = orders.some(isDrawn)
      ? jest.split(' ')
      : [...process.execArgv, join(__dirname, 'playHeadless.ts')];
    const env = {...process.env, SUITE: 'phones', LIVES: JSON.stringify(orders)};
    const child = spawn(process.execPath, args, {env, stdio: ['ignore', 'ignore', 'pipe', 'pipe']});
    let log = '';
    child.stderr?.on('data', data => (log = `${log}${data}`.slice(-3000)));
    createInterface(child.stdio[3] as Readable).on('line', line => note(JSON.parse(line)));
    child.on('close', code => {
      if (code) console.error(log);
      resolve();
    });
  });

async function run([area]: string[]): Promise<boolean> {
  if (area && !MOST[area]) {
    console.error(`Name one of these: ${Object.keys(MOST).join(', ')}`);
    return false;
  }
  const startedAt = Date.now();
  const shares = area ? share(area) : CHECKED;
  const wanted = shares.flat().reduce((sum, {runs}) => sum + runs, 0);
  const processes = Array.from({length: area ? +values.processes : CHECKED.length}, async () => {
    for (let next = shares.shift(); next; next = shares.shift()) await playShare(next);
  });
  await Promise.all(processes);
  for (const {area, example, seeds} of [...found.values()].sort(
    (a, b) => b.seeds.length - a.seeds.length,
  )) {
    const times = seeds.length > 1 ? `   (${seeds.length} evenings: ${seeds.slice(0, 5)})` : '';
    console.log(`npm run lives -- ${area} --seed ${seeds[0]}${times}\n  ${example.slice(0, 500)}`);
  }
  const seconds = Math.round((Date.now() - startedAt) / 1000);
  console.log(`${played} of ${wanted} evenings played, ${failed} with faults, ${seconds} s`);
  return failed === 0 && played === wanted;
}

run(positionals).then(isGood => process.exit(isGood ? 0 : 1));
