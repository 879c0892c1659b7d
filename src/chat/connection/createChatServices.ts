import type {ChatServices} from '#/chat/state/services';
import {ChatConnection} from './ChatConnection';

/**
 * Creates the extra argument that the store passes to the chat's thunks. `hostApi` notifies an app
 * that embeds the chat. Here it does nothing, because the chat isn't embedded in another app.
 */
export const createChatServices = (): ChatServices<ChatConnection> => ({
  hostApi: {emit: () => undefined},
  chatConnection: new ChatConnection({fetchPreview: true, disableSubscribeToHubs: true}),
});
