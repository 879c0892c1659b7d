import type {Area, Written} from '../evening';
import type {Headless} from '../headless';
import {headlessArea} from './headlessArea';
import {isRoom, isSignedIn, writing} from './writing';

/** Two players on three phones, who read and write in rooms and to each other. */
export const chat: Area<Headless> = {
  ...headlessArea,
  phones: ['demo', 'demo', 'Ostrava'],
  steps: {
    ...writing,
    /** As from a notification. */
    async follows(phone, {written}) {
      const isHeard = ({author, channelId, isDraft}: Written<Headless>) =>
        author !== phone.playerId &&
        !isDraft &&
        (isRoom(channelId) || channelId === phone.playerId);
      const last = [...written].reverse().find(isHeard);
      if (!last || !isSignedIn(phone)) return undefined;
      const channelId = isRoom(last.channelId) ? last.channelId : last.author;
      if (!phone.state.channels[channelId]) return undefined;
      await phone.does(app => app.open(channelId));
      return `opens ${channelId}, where "${last.body}" was written`;
    },
    async leaves(phone) {
      if (!phone.app.openChat()) return undefined;
      await phone.does(app => app.open());
      return 'goes back to the list';
    },
  },
};
