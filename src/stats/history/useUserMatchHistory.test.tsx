/*
 * Checks when the hook requests the match history again. A fake adapter holds each response until
 * the test releases it, so a match can end while a request is still pending. The number of held
 * responses tells how many requests were sent.
 */
import {act} from '@testing-library/react-native';
import type {InternalAxiosRequestConfig} from 'axios';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {renderInApp} from '../../../tests/renderInApp';
import {useUserMatchHistory} from './useUserMatchHistory';

/**
 * The timer fires after the promise callbacks that are already queued, and `act` applies the
 * resulting React updates.
 */
const settle = () => act(() => new Promise<void>(resolve => void setTimeout(resolve)));

/**
 * Released entries stay in the list, so an index always refers to the same request.
 */
const pendingResponses: (() => void)[] = [];
zelvanApi.setAdapter(
  (config: InternalAxiosRequestConfig) =>
    new Promise(resolve => {
      const payload = [{matchId: 'm', finishedAt: '2026-03-01T12:00:00Z'}];
      const response = {data: {payload}, status: 200, statusText: '', headers: {}, config};
      pendingResponses.push(() => resolve(response));
    }),
);

function Visit() {
  useUserMatchHistory();
  return null;
}

test('refetches the history after a match ends, even while a request is pending', async () => {
  const live = {id: 'a', state: 'ONGOING', playing: true};
  const state = {
    session: {guid: 'me'},
    userMatches: {
      entities: {'me|a': live},
    },
  } as unknown as Partial<RootState>;
  // The first visit fills the store, whose state the second visit starts with.
  const first = renderInApp(<Visit />, {state});
  await settle();
  pendingResponses[0]?.();
  await settle();
  first.unmount();

  // The history is refetched on each visit. If a match ends while that request is pending, the
  // history is requested once more.
  const {store} = renderInApp(<Visit />, {state: first.store.getState()});
  await settle();
  expect(pendingResponses).toHaveLength(2);
  await act(async () => {
    const meta = {channel: 'private-user-me'};
    const entity = {...live, state: 'FINISHED'};
    store.dispatch({type: userMatchesUpdated.dataActionType, payload: {entity}, meta});
  });
  await settle();
  // The match's end must not start a third request while the second is pending.
  expect(pendingResponses).toHaveLength(2);
  pendingResponses[1]?.();
  await settle();
  // The extra request follows once the second response has arrived.
  expect(pendingResponses).toHaveLength(3);
  pendingResponses[2]?.();
  await settle();
  // The third response must not trigger another request.
  expect(pendingResponses).toHaveLength(3);
});
