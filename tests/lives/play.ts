import {writeSync} from 'node:fs';
import {clock} from './clock';
import type {Device} from './device';
import {type Area, Evening} from './evening';
import {type App, giveSockets} from './phone';

/** Evenings that one process plays, one after another. */
export interface Order {
  area: string;
  seed: number;
  runs: number;
  /** For one evening: what is said on sockets too. */
  tellsFrames?: boolean;
  /** On a platform that does no more than it has to. Without it every third evening is. */
  isBare?: boolean;
}

export interface Outcome {
  area: string;
  seed: number;
  faults: string[];
  /** Of an evening that was asked for alone. */
  story: string[];
}

/** Where `run.ts` listens. */
const OUTCOMES = 3;

/** Plays what `run.ts` has ordered, and tells it of each evening. */
export async function play<A extends App>(
  areas: Record<string, Area<A>>,
  boot: (device: Device) => A,
): Promise<void> {
  clock.install();
  const orders: Order[] = JSON.parse(process.env.LIVES ?? '[]');
  for (const {area, seed: first, runs, tellsFrames = false, isBare} of orders) {
    for (let seed = first; seed < first + runs; seed++) {
      const evening = new Evening(areas[area] as Area<A>, seed, boot, isBare);
      giveSockets(() => evening.network);
      evening.network.tellsFrames = tellsFrames;
      // What the app throws is a fault like others: it needs its seed.
      const faults = await evening.play().catch(error => [`breaks off: ${error?.stack ?? error}`]);
      const outcome: Outcome = {area, seed, faults, story: runs === 1 ? evening.story : []};
      writeSync(OUTCOMES, `${JSON.stringify(outcome)}\n`);
    }
  }
}
