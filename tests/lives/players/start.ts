import type {Area} from '../evening';
import type {Headless} from '../headless';
import {headlessArea} from './headlessArea';
import {writing} from './writing';

/** Trouble from the first second on, and somebody who writes as soon as the app lets them. */
export const start: Area<Headless> = {
  ...headlessArea,
  phones: ['demo'],
  isRoughFromStart: true,
  steps: writing,
};
