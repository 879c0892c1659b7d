// npm run lives -- chat --runs 1000 --seed 5000
import {spawn} from 'node:child_process';
import {parseArgs} from 'node:util';
import {packApp} from './bundle';
import {chat} from './players/chat';
import {start} from './players/start';
import {type Order, playMany} from './playMany';

const HEADLESS = {start, chat};
const DRAWN = ['match', 'tournaments', 'feed', 'people'];
/** What every check plays, without an area: as many as fit into its two minutes. */
const CHECKED = {start: 120, chat: 45};
const CHECKED_DRAWN = DRAWN.map((area): Order => ({area, seed: 2, runs: 1}));

const {positionals, values} = parseArgs({
  allowPositionals: true,
  options: {seed: {type: 'string'}, runs: {type: 'string'}, frames: {type: 'boolean'}},
});
const [area] = positionals;
const [seed, runs] = [Number(values.seed ?? 1), Number(values.runs ?? 1)];

/** Resolves with whether it has ended well. */
const run = (args: string[], env = {}): Promise<boolean> =>
  new Promise(resolve => {
    const options = {stdio: 'inherit', env: {...process.env, ...env}} as const;
    spawn(process.execPath, args, options).on('exit', code => resolve(code === 0));
  });

/** What draws the app needs the mocks and the translation of the phones' tests. */
function playDrawn(orders: Order[]): Promise<boolean> {
  const jest = 'node_modules/jest/bin/jest.js -i --selectProjects ios -- tests/lives/drawn';
  return run(jest.split(' '), {SUITE: 'phones', LIVES: JSON.stringify(orders)});
}

async function play(): Promise<boolean> {
  if (!area) {
    const all = Object.entries(CHECKED).map(([name, count]) =>
      run([...process.execArgv, __filename, name, '--runs', `${count}`]),
    );
    return (await Promise.all([...all, playDrawn(CHECKED_DRAWN)])).every(Boolean);
  }
  const order: Order = {area, seed, runs, tellsFrames: values.frames};
  if (DRAWN.includes(area)) return playDrawn([order]);
  if (!(area in HEADLESS)) {
    console.error(`Name one of these: ${[...Object.keys(HEADLESS), ...DRAWN].join(', ')}`);
    return false;
  }
  const startedAt = process.hrtime()[0];
  const players = HEADLESS[area as keyof typeof HEADLESS];
  const {failures, report} = await playMany(players, order, await packApp());
  const seconds = process.hrtime()[0] - startedAt;
  const sum = `${runs} evenings of ${area}, ${failures} with faults, ${seconds} s`;
  console.log([...report, sum].join('\n'));
  return failures === 0;
}

play().then(isGood => process.exit(isGood ? 0 : 1));
