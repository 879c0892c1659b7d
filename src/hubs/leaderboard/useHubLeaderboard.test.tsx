import {act} from '@testing-library/react-native';
import {useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {type HubLeaderboardState, useHubLeaderboard} from './useHubLeaderboard';

let board: HubLeaderboardState;
let show: (hubId?: string) => void;

function Board() {
  const [hubId, setHubId] = useState<string>();
  board = useHubLeaderboard(hubId);
  show = setHubId;
  return null;
}

const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 50)));

test('keeps the selected leaderboard on refresh and refetches rankings on each visit', async () => {
  let status = 'ONGOING';
  let calls: string[] = [];
  zelvanApi.setAdapter(async config => {
    const url = config.url ?? '';
    calls.push(url);
    const payload = url.endsWith('/all')
      ? {eventLeaderboards: [{id: 'e', status}], latestLeaderboard: {season: 2}}
      : {id: 'row', leaderboard: {id: 'e'}, rankings: [{id: 'row'}]};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const after = async (change: () => void) => {
    calls = [];
    act(change);
    await settle();
    return [board.selection.leaderboard, ...calls.sort()];
  };
  const [boards, table, own] = [
    '/v1/leaderboard/hub/h/all',
    '/v1/ranking/hub/h',
    '/v1/ranking/hub/h/me',
  ];

  renderInApp(<Board />, {state: {session: {guid: 'me'}} as unknown as Partial<RootState>});
  expect(await after(() => show('h'))).toEqual(['e', boards, table, own]);
  status = 'FINISHED';
  const pull = () => void board.request.revalidate({force: true});
  expect(await after(pull)).toEqual(['e', boards, table, own]);
  for (const _visit of [1, 2]) {
    await after(() => show());
    expect(await after(() => show('h'))).toEqual(['season', table, own]);
  }
});
