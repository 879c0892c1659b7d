// npm run lives -- chat --runs 1000 --seed 5000
import {spawnSync} from 'node:child_process';
import {join} from 'node:path';
import {parseArgs} from 'node:util';
import {packApp} from './bundle';
import {chat} from './players/chat';
import {start} from './players/start';
import {type Order, playMany} from './playMany';

const HEADLESS = {start, chat};
const DRAWN = ['match', 'tournaments', 'feed', 'people'];

async function main(): Promise<number> {
  const {positionals, values} = parseArgs({
    allowPositionals: true,
    options: {seed: {type: 'string'}, runs: {type: 'string'}, frames: {type: 'boolean'}},
  });
  const [area = ''] = positionals;
  const [seed, runs] = [Number(values.seed ?? 1), Number(values.runs ?? 1)];
  const order: Order = {area, seed, runs, tellsFrames: values.frames};
  if (area in HEADLESS) {
    return playMany(HEADLESS[area as keyof typeof HEADLESS], order, await packApp());
  }
  if (!DRAWN.includes(area)) {
    console.error(`Name one of these: ${[...Object.keys(HEADLESS), ...DRAWN].join(', ')}`);
    return 1;
  }
  // What draws the app needs the mocks and the translation of the phones' tests.
  const jest = [require.resolve('jest/bin/jest'), '-c', join(__dirname, 'jest.config.js'), '-i'];
  const env = {...process.env, LIVES: JSON.stringify(order)};
  return spawnSync(process.execPath, jest, {stdio: 'inherit', env}).status ?? 1;
}

main().then(failures => process.exit(failures ? 1 : 0));
