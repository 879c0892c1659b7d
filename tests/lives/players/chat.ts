import type {Area} from '../evening';
import type {Headless} from '../headless';
import {headlessArea} from './headlessArea';
import {writing} from './writing';

/** Two players on three phones, who read and write in rooms and to each other. */
export const chat: Area<Headless> = {
  ...headlessArea,
  phones: ['demo', 'demo', 'Ostrava'],
  steps: {
    ...writing,
    async leaves(phone) {
      if (!phone.app.openChat()) return undefined;
      await phone.does(app => app.open());
      return 'goes back to the list';
    },
  },
};
