import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea} from '../simulation';
import {headlessArea} from './headlessArea';
import {writingSteps} from './writingSteps';

/** Simulates a network with faults from the start, and a player who writes as soon as possible. */
export const start: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: ['demo'],
  hasFaultsFromStart: true,
  steps: writingSteps,
};
