import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea, WrittenMessage} from '../simulation';
import {headlessArea} from './headlessArea';
import {isRoom, isSignedIn, writingSteps} from './writingSteps';

/** Two players on three phones, who write messages in rooms and in direct chats. */
export const chat: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: ['demo', 'demo', 'Ostrava'],
  steps: {
    ...writingSteps,
    /** Opens the chat with the newest message from another player, like a tap on a notification. */
    async openNewestChat(phone, {writtenMessages}) {
      const isForPlayer = ({author, channelId, isDraft}: WrittenMessage<HeadlessApp>) =>
        author !== phone.playerId &&
        !isDraft &&
        (isRoom(channelId) || channelId === phone.playerId);
      const last = [...writtenMessages].reverse().find(isForPlayer);
      if (!last || !isSignedIn(phone)) return undefined;
      const channelId = isRoom(last.channelId) ? last.channelId : last.author;
      if (!phone.state.channels[channelId]) return undefined;
      await phone.run(app => app.openChat(channelId));
      return `opens ${channelId}, where "${last.body}" was written`;
    },
    async closeChat(phone) {
      if (!phone.app.getOpenChatId()) return undefined;
      await phone.run(app => app.openChat());
      return 'returns to the chat list';
    },
  },
};
