import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {InvitePlayersScreen} from './InvitePlayersScreen';

test('shows the loading state until all friends are loaded', async () => {
  let sendResponse = () => {};
  const team = {guid: 't', game: 'g', members_ids: ['me']};
  zelvanApi.setAdapter(async config => {
    const isTeam = config.baseURL?.endsWith('/teams');
    if (!isTeam) await new Promise<void>(resolve => (sendResponse = resolve));
    const payload = isTeam ? team : {bo: {id: 'bo', nickname: 'Bo', games: ['g']}};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const session = {guid: 'me', friends_ids: ['bo']};
  renderInApp(<InvitePlayersScreen route={{params: {teamId: 't'}}} />, {
    state: {session, internetConnection: true} as unknown as Partial<RootState>,
  });
  expect(await screen.findByTestId('placeholder')).toBeOnTheScreen();
  await act(() => new Promise(resolve => setTimeout(resolve, 50)));
  expect(screen.queryByText('No results found')).toBeNull();
  sendResponse();
  expect(await screen.findByText('Bo')).toBeOnTheScreen();
});
