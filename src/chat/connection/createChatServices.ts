import type {ChatServices} from '#/chat/state/services';
import {ChatConnection} from './ChatConnection';

/** The extra argument for all thunks. `hostApi` does nothing, because no app embeds this chat. */
export const createChatServices = (): ChatServices<ChatConnection> => ({
  hostApi: {emit: () => undefined},
  chatConnection: new ChatConnection({fetchPreview: true, disableSubscribeToHubs: true}),
});
