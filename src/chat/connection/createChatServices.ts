import type {ChatServices} from '#/chat/state/services';
import {ChatConnection} from './ChatConnection';

/** What the store gives to every deferred command. No host embeds this chat, so nobody is told. */
export const createChatServices = (): ChatServices<ChatConnection> => ({
  hostApi: {emit: () => undefined},
  chatConnection: new ChatConnection({fetchPreview: true, disableSubscribeToHubs: true}),
});
