import {clock} from './clock';
import {familyOf} from './compare';
import type {Device} from './device';
import {type Area, Evening} from './evening';
import {type App, giveSockets} from './phone';

export interface Order {
  area: string;
  seed: number;
  runs: number;
  tellsFrames?: boolean;
}

export interface Outcome {
  failures: number;
  /** What is wrong, each with the line that repeats it; the story if there was but one evening. */
  report: string[];
}

/** Plays evenings, one after another. */
export async function playMany<A extends App>(
  area: Area<A>,
  {area: name, seed: first, runs, tellsFrames = false}: Order,
  boot: (device: Device) => A,
): Promise<Outcome> {
  clock.install();
  const report: string[] = [];
  /** For each kind of fault the evenings that showed it. */
  const found = new Map<string, {example: string; seeds: number[]}>();
  const failed = new Set<number>();
  for (let seed = first; seed < first + runs; seed++) {
    const evening = new Evening(area, seed, boot);
    giveSockets(() => evening.network);
    evening.network.tellsFrames = tellsFrames;
    // What the app throws is a fault like others: it needs its seed.
    const faults = await evening.play().catch(error => [`breaks off: ${error?.stack ?? error}`]);
    if (runs === 1) report.push(...evening.story);
    for (const example of faults) {
      failed.add(seed);
      const known = found.get(familyOf(example));
      // A long run may be ended before it sums up.
      if (!known && runs > 1) process.stderr.write(`seed ${seed}: ${example.slice(0, 200)}\n`);
      const family = known ?? {example, seeds: []};
      found.set(familyOf(example), family);
      if (family.seeds.at(-1) !== seed) family.seeds.push(seed);
    }
  }
  const byFrequency = [...found.values()].sort((a, b) => b.seeds.length - a.seeds.length);
  for (const {example, seeds} of byFrequency) {
    const times = seeds.length > 1 ? `   (${seeds.length} evenings: ${seeds.slice(0, 5)})` : '';
    report.push(
      `npm run lives -- ${name} --seed ${seeds[0]}${times}`,
      `  ${example.slice(0, 500)}`,
    );
  }
  return {failures: failed.size, report};
}
