/*
 * Runs `initChat` against a faked HTTP adapter and counts the requests for the player's party.
 * Both rows answer with status 404, and only the body decides whether the request is repeated.
 */
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {createChatStore, mockChatApi} from '../../../tests/chatStore';
import {initChat} from './initChat';

test.each([
  ['once if the service has none', {errors: [{code: 'not_found'}]}, 1],
  ['again after the 404 of a proxy', {message: 'no Route matched with those values'}, 3],
])("requests the player's party %s", async (_, data, count) => {
  // Retries wait on timers, so the fake clock lets 16 seconds of them pass at once.
  jest.useFakeTimers();
  mockChatApi(() => ({}));
  const requests: unknown[] = [];
  zelvanApi.setAdapter(async config => {
    // Other requests stay pending.
    if (!config.baseURL?.endsWith('/lobby/v4')) return new Promise(() => undefined);
    requests.push(config.url);
    const response = {data, status: 404, statusText: '', headers: {}, config};
    throw new AxiosError('Not found', 'ERR_BAD_REQUEST', config, {}, response);
  });
  const {dispatch} = createChatStore();
  void dispatch(initChat({accessToken: 'token', hostApplication: 'mobile'}));
  await jest.advanceTimersByTimeAsync(16_000);
  // The count is exact, so surplus retries fail too.
  expect(requests).toHaveLength(count);
});
