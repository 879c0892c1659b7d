// npm run lives -- chat --runs 1000 --seed 5000
import {parseArgs} from 'node:util';
import {packApp} from './bundle';
import {clock} from './clock';
import {familyOf} from './compare';
import {type Area, Evening} from './evening';
import type {Headless} from './headless';
import {giveSockets} from './phone';
import {chat} from './players/chat';
import {start} from './players/start';

const AREAS: Record<string, Area<Headless>> = {start, chat};

async function main() {
  const {positionals, values} = parseArgs({
    allowPositionals: true,
    options: {seed: {type: 'string'}, runs: {type: 'string'}, frames: {type: 'boolean'}},
  });
  const [name = ''] = positionals;
  const area = AREAS[name];
  if (!area) throw new Error(`Name one of these areas: ${Object.keys(AREAS).join(', ')}`);
  const [first, runs] = [Number(values.seed ?? 1), Number(values.runs ?? 1)];
  const {performance} = globalThis;
  const start = performance.now();
  const boot = await packApp();
  clock.install();

  /** For each kind of fault the evenings that showed it. */
  const found = new Map<string, {example: string; seeds: number[]}>();
  const failed = new Set<number>();
  for (let seed = first; seed < first + runs; seed++) {
    const evening = new Evening(area, seed, boot);
    giveSockets(() => evening.network);
    evening.network.tellsFrames = Boolean(values.frames);
    const faults = await evening.play();
    if (runs === 1) console.log(evening.story.join('\n'));
    for (const example of faults) {
      failed.add(seed);
      const family = found.get(familyOf(example)) ?? {example, seeds: []};
      found.set(familyOf(example), family);
      if (family.seeds.at(-1) !== seed) family.seeds.push(seed);
    }
  }
  const byFrequency = [...found.values()].sort((a, b) => b.seeds.length - a.seeds.length);
  for (const {example, seeds} of byFrequency) {
    const times = seeds.length > 1 ? `   (${seeds.length} evenings: ${seeds.slice(0, 5)})` : '';
    console.log(`npm run lives -- ${name} --seed ${seeds[0]}${times}\n  ${example.slice(0, 500)}`);
  }
  const seconds = ((performance.now() - start) / 1000).toFixed(0);
  console.log(`${runs} evenings of ${name}, ${failed.size} with faults, ${seconds} s`);
  process.exit(failed.size ? 1 : 0);
}

main();
