import type {ChatServices} from '#/chat/state/services';
import {ChatConnection} from './ChatConnection';

/**
 * Creates the chat's extra argument for thunks. `hostApi` does nothing, because no app embeds this
 * chat.
 */
export const createChatServices = (): ChatServices<ChatConnection> => ({
  hostApi: {emit: () => undefined},
  chatConnection: new ChatConnection({fetchPreview: true, disableSubscribeToHubs: true}),
});
