import {configureStore} from '@reduxjs/toolkit';
import {AxiosError, type InternalAxiosRequestConfig} from 'axios';
import {type RootState, rootReducer} from '#/app/rootReducer';
import {chatApi} from '#/chat/state/chatApi';
import type {Message} from '#/chat/state/messages/types';
import type {ChatServices} from '#/chat/state/services';
import zelvanApi from '#/core/rest/zelvanApi';
import {cleanOnUnauth} from '#/core/store/cleanOnUnauth';

Object.assign(globalThis, {__XMPP_DOMAIN__: 'chat.test', __XMPP_ROOM_DOMAIN__: 'rooms.test'});

export const CURRENT_USER_ID = 'me';

/** Creates a store with a signed-in player but no workers. `frames` collects what is sent. */
export function createChatStore() {
  const frames: string[] = [];
  const services: ChatServices = {
    hostApi: {emit() {}},
    chatConnection: {
      jid: 'me@chat.test/phone',
      fetchPreview: true,
      disableSubscribeToHubs: true,
      enqueue: (_kind, [frame]) => frames.push(frame),
      cancelQueuedMessage() {},
      connect() {},
      disconnect() {},
      forceRetry() {},
      ensureRetryState() {},
      subscribeToGroupChannels() {},
    },
  };
  const {dispatch, getState} = configureStore({
    reducer: cleanOnUnauth(rootReducer),
    preloadedState: {
      session: {guid: CURRENT_USER_ID},
      owner: {guid: CURRENT_USER_ID},
      internetConnection: true,
    } as RootState,
    middleware: getDefault =>
      getDefault({
        thunk: {extraArgument: services},
        serializableCheck: false,
        immutableCheck: false,
      }),
  });
  return {dispatch, getState: getState as () => RootState, frames};
}

/**
 * Mocks the chat's REST API. `getResponse` returns a response body, or a number for an error
 * status. Requests to other services stay pending forever. Returns a list that collects the
 * requests.
 */
export function mockChatApi(getResponse: (call: InternalAxiosRequestConfig) => unknown): string[] {
  const requests: string[] = [];
  zelvanApi.setAdapter(() => new Promise(() => undefined));
  chatApi.setAdapter(async config => {
    requests.push(`${config.method} ${config.baseURL?.replace(/^.*\.test/, '')}${config.url}`);
    const data = getResponse(config);
    const response = {data, status: 200, statusText: '', headers: {}, config};
    if (typeof data !== 'number') return response;
    const errorResponse = {...response, status: data, data: {error_code: 'no'}};
    throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, errorResponse);
  });
  return requests;
}

/** Returns the id of the nth message in the archive. */
export const getArchiveId = (n: number) => String(1_700_000_000_000_000 + n);

export const createMessage = (n: number, fields: Partial<Message> = {}): Message => ({
  id: getArchiveId(n),
  channelId: 'ann',
  from: 'ann',
  to: CURRENT_USER_ID,
  body: `text ${n}`,
  timestamp: new Date(1_700_000_000_000 + n).toISOString(),
  ...fields,
});
