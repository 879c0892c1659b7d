/*
 * Runs `useHubLeaderboard` in a real app tree with a fake network adapter and checks two things
 * after each step: which leaderboard is selected and which URLs were requested. The steps build on
 * each other, since the event's status, the season number and the request cache carry over from
 * one to the next.
 */
import {useNavigation} from '@react-navigation/native';
import {act} from '@testing-library/react-native';
import {useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {type HubLeaderboardState, useHubLeaderboard} from './useHubLeaderboard';

/**
 * `Board` refills these on each render, so the test can read the hook's latest result and change
 * its `hubId` from outside.
 */
let board: HubLeaderboardState;
let show: (hubId?: string) => void;
let navigation: {push(name: string): void; goBack(): void};

function Board() {
  navigation = useNavigation();
  const [hubId, setHubId] = useState<string>();
  board = useHubLeaderboard(hubId);
  show = setHubId;
  return null;
}

/**
 * Waits inside `act`, so that chained requests and the renders they cause are finished before the
 * assertions.
 */
const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 50)));

test('keeps the selected leaderboard on a refetch, and refetches rankings on each visit', async () => {
  let [status, season] = ['ONGOING', 2];
  let calls: string[] = [];
  zelvanApi.setAdapter(async config => {
    const url = config.url ?? '';
    calls.push(url);
    // The rankings answer includes a leaderboard id because the request for the player's own
    // ranking waits for it.
    const payload = url.endsWith('/all')
      ? {eventLeaderboards: [{id: 'e', status}], latestLeaderboard: {season}}
      : {id: 'row', leaderboard: {id: 'e'}, rankings: [{id: 'row'}]};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const after = async (change: () => void) => {
    calls = [];
    act(change);
    await settle();
    // Sorted, because the order of parallel requests doesn't matter. A duplicate request would
    // still fail the comparison.
    return [board.selection.leaderboard, ...calls.sort()];
  };
  const [boards, table, own] = [
    '/v1/leaderboard/hub/h/all',
    '/v1/ranking/hub/h',
    '/v1/ranking/hub/h/me',
  ];

  const {store} = renderInApp(<Board />, {
    state: {session: {guid: 'me'}} as unknown as Partial<RootState>,
  });
  expect(await after(() => show('h'))).toEqual(['e', boards, table, own]);
  // From here on, a fresh initial selection would no longer pick the event, so 'e' can only stay
  // selected if the hook keeps it.
  status = 'FINISHED';
  await after(() => navigation.push('Test'));
  for (const refetch of [
    () => navigation.goBack(),
    () => void store.dispatch(realtimeResumed()),
    () => void board.request.revalidate({force: true}),
  ]) {
    // A new season number proves that the new data arrived: season 3 must give four options, all
    // time included.
    season++;
    expect(await after(refetch)).toEqual(['e', boards, table, own]);
    expect(board.options.seasons).toHaveLength(season + 1);
  }
  // Clearing the hub resets the selection, so the ended event gives way to the season leaderboard.
  // The list of leaderboards comes from the cache, but the rankings are requested again. The
  // second visit repeats the same parameters, which shows that cached rankings are refetched too.
  for (const _visit of [1, 2]) {
    await after(() => show());
    expect(await after(() => show('h'))).toEqual(['season', table, own]);
  }
});
