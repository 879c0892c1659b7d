// npm run lives -- chat --runs 1000 --seed 5000
import {parseArgs} from 'node:util';
import {packApp} from './bundle';
import {clock} from './clock';
import {type Area, Evening} from './evening';
import type {Headless} from './headless';
import {giveSockets} from './phone';
import {chat} from './players/chat';
import {start} from './players/start';

const AREAS: Record<string, Area<Headless>> = {start, chat};

async function main() {
  const {positionals, values} = parseArgs({
    allowPositionals: true,
    options: {seed: {type: 'string'}, runs: {type: 'string'}},
  });
  const area = AREAS[positionals[0] ?? ''];
  if (!area) throw new Error(`Name one of these areas: ${Object.keys(AREAS).join(', ')}`);
  const first = Number(values.seed ?? 1);
  const runs = Number(values.runs ?? 1);
  const startedAt = performance.now();
  const timer = performance;
  const boot = await packApp();
  clock.install();
  let failed = 0;
  for (let seed = first; seed < first + runs; seed++) {
    const evening = new Evening(area, seed, boot);
    giveSockets(() => evening.network);
    const faults = await evening.play();
    if (runs === 1) console.log(evening.story.join('\n'));
    if (!faults.length) continue;
    failed += 1;
    console.log(`npm run lives -- ${positionals[0]} --seed ${seed}`);
    for (const fault of faults.slice(0, 10)) console.log(`  ${fault.slice(0, 400)}`);
    if (faults.length > 10) console.log(`  and ${faults.length - 10} more`);
  }
  const seconds = (timer.now() - startedAt) / 1000;
  console.log(
    `${runs} evenings of ${positionals[0]}, ${failed} with faults, ${seconds.toFixed(0)} s`,
  );
  process.exit(failed ? 1 : 0);
}

main();
