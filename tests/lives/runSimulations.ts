import {writeSync} from 'node:fs';
import {clock} from './clock';
import type {Device} from './device';
import {installWebSocket, type SimulatedApp} from './phone';
import {Simulation, type SimulationArea} from './simulation';

/** Evenings that one process plays, one after another. */
export interface SimulationJob {
  area: string;
  seed: number;
  runs: number;
  /** For one evening: what is said on sockets too. */
  logsFrames?: boolean;
  /** On a platform that does no more than it has to. Without it every third evening is. */
  isMinimal?: boolean;
}

export interface SimulationResult {
  area: string;
  seed: number;
  faults: string[];
  /** Of an evening that was asked for alone. */
  log: string[];
}

/** Where `run.ts` listens. */
const RESULTS_FILE_DESCRIPTOR = 3;

/** Plays what `run.ts` has ordered, and tells it of each evening. */
export async function runSimulations<A extends SimulatedApp>(
  areas: Record<string, SimulationArea<A>>,
  startApp: (device: Device) => A,
): Promise<void> {
  clock.install();
  const jobs: SimulationJob[] = JSON.parse(process.env.LIVES ?? '[]');
  for (const {area, seed: first, runs, logsFrames = false, isMinimal} of jobs) {
    for (let seed = first; seed < first + runs; seed++) {
      const simulation = new Simulation(
        areas[area] as SimulationArea<A>,
        seed,
        startApp,
        isMinimal,
      );
      installWebSocket(() => simulation.network);
      simulation.network.logsFrames = logsFrames;
      // What the app throws is a fault like others: it needs its seed.
      const faults = await simulation
        .run()
        .catch(error => [`breaks off: ${error?.stack ?? error}`]);
      const result: SimulationResult = {area, seed, faults, log: runs === 1 ? simulation.log : []};
      writeSync(RESULTS_FILE_DESCRIPTOR, `${JSON.stringify(result)}\n`);
    }
  }
}
