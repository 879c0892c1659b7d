import {writeSync} from 'node:fs';
import {clock} from './clock';
import type {Device} from './device';
import {installWebSocket, type SimulatedApp} from './phone';
import {Simulation, type SimulationArea} from './simulation';

/** Simulations of an area, which run one after another in the same process. */
export interface SimulationJob {
  area: string;
  seed: number;
  runs: number;
  /** Whether the log includes the content of WebSocket frames. */
  logsFrames?: boolean;
  /** Whether the sandbox does only what the platform guarantees. By default, every third seed. */
  isMinimal?: boolean;
}

export interface SimulationResult {
  area: string;
  seed: number;
  faults: string[];
  /** The simulation's log, or an empty list if the job has several simulations. */
  log: string[];
}

/** `run.ts` reads the results from this file descriptor. */
const RESULTS_FILE_DESCRIPTOR = 3;

/** Runs the simulations that `run.ts` has requested, and sends each result to `run.ts`. */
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
      // Treat an exception like any other fault, so that the seed of the simulation is printed.
      const faults = await simulation
        .run()
        .catch(error => [`throws an exception: ${error?.stack ?? error}`]);
      const result: SimulationResult = {area, seed, faults, log: runs === 1 ? simulation.log : []};
      writeSync(RESULTS_FILE_DESCRIPTOR, `${JSON.stringify(result)}\n`);
    }
  }
}
