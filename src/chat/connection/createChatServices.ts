import type {ChatServices} from '#/chat/state/services';
import {ChatConnection} from './ChatConnection';

/**
 * Creates the extra argument that the store passes to the chat's thunks. `hostApi` does nothing,
 * because no other app embeds this chat.
 */
export const createChatServices = (): ChatServices<ChatConnection> => ({
  hostApi: {emit: () => undefined},
  chatConnection: new ChatConnection({fetchPreview: true, disableSubscribeToHubs: true}),
});
