import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea} from '../simulation';
import {headlessArea} from './headlessArea';
import {writingSteps} from './writingSteps';

/** Trouble from the first second on, and somebody who writes as soon as the app lets them. */
export const start: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: ['demo'],
  hasFaultsFromStart: true,
  steps: writingSteps,
};
