/*
 * Checks what the invite screen shows while friends load, when loading fails, and just after the
 * list has moved. Each test replaces the API adapter with one that looks at the URL: team requests
 * get a team, and other requests get the friends' summaries or an error. The friends' IDs come
 * from the session in the initial store state. The tests with fake timers move time forward with
 * `pass`, so that they can check exact moments.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {teamMemberAccepted} from '#/teams/data/events';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {renderInApp} from '../../../tests/renderInApp';
import {InvitePlayersScreen} from './InvitePlayersScreen';

// Fake timers would otherwise stay active in the tests that follow.
afterEach(() => jest.useRealTimers());

test('shows the loading state until all friends are loaded', async () => {
  // The adapter replaces this function once the friends' summaries are requested, and the request
  // then hangs until the test calls it. This keeps the loading state on screen for as long as the
  // test needs.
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
  // Gives the team's response time to arrive. The next check then covers the risky state, in which
  // the team is loaded but its friends aren't.
  await act(() => new Promise(resolve => setTimeout(resolve, 50)));
  expect(screen.queryByText('No results found')).toBeNull();
  sendResponse();
  expect(await screen.findByText('Bo')).toBeOnTheScreen();
});

/** Also requests the friends' names, because tabs stay mounted below other pages. */
function FriendsTab() {
  useGetChunkedUserSummaries(['bo']);
  return null;
}

test('shows an error while the friends’ names fail to load, and loads them after "Retry"', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  // Moves the fake clock and lets pending promises continue. It runs inside `act`, so that React
  // has applied the updates before the next check.
  const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
  let isDown = true;
  zelvanApi.setAdapter(async config => {
    const isTeam = config.baseURL?.endsWith('/teams');
    if (!isTeam && isDown) {
      // The delay makes the first failure arrive at a known time, which is second 5 in the loop
      // below.
      await new Promise(resolve => setTimeout(resolve, 5000));
      throw new Error('Down');
    }
    const team = {guid: 't', game: 'g', members_ids: ['me']};
    const payload = isTeam ? team : {bo: {id: 'bo', nickname: 'Bo', games: ['g']}};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const session = {guid: 'me', friends_ids: ['bo']};
  const page = (
    <>
      <FriendsTab />
      <InvitePlayersScreen route={{params: {teamId: 't'}}} />
    </>
  );
  renderInApp(page, {
    state: {session, internetConnection: true} as unknown as Partial<RootState>,
  });
  // Expects no error in seconds 1 to 4, and an error in each second from 5 to 30, even while a
  // retry is running. The second is part of the compared pair, so a failed check shows when it
  // happened: `[7, false]` means that the error was gone at second 7.
  for (let second = 1; second <= 30; second++) {
    await pass(1000);
    const hasError = screen.queryByText('Something went wrong.') !== null;
    expect([second, hasError]).toEqual([second, second >= 5]);
  }
  // The adapter reads this when a request starts, so requests from now on succeed without a delay.
  isDown = false;
  fireEvent.press(screen.getByText('Retry'));
  await pass(0);
  expect(screen.getByText('Bo')).toBeOnTheScreen();
});

test('ignores a press on a friend who has just moved under the finger', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
  const friendIds = ['al', 'bo', 'cy'];
  const summaries = Object.fromEntries(friendIds.map(id => [id, {id, nickname: id, games: ['g']}]));
  let inviteCount = 0;
  zelvanApi.setAdapter(async config => {
    const isTeam = config.baseURL?.endsWith('/teams');
    // The invite goes to the same base URL as the request for the team, so the method tells them
    // apart.
    const isInvite = isTeam && config.method !== 'get';
    if (isInvite) inviteCount++;
    const team = isInvite ? undefined : {guid: 't', game: 'g', members_ids: ['me']};
    const data = {payload: isTeam ? team : summaries};
    return {data, status: 200, statusText: '', headers: {}, config};
  });
  const session = {guid: 'me', friends_ids: friendIds};
  const {store} = renderInApp(<InvitePlayersScreen route={{params: {teamId: 't'}}} />, {
    state: {session, internetConnection: true} as unknown as Partial<RootState>,
  });
  await pass(1000);
  const inviteFirst = async () => {
    fireEvent.press(screen.getAllByText('Invite')[0] as never);
    await pass(0);
  };
  const type = teamMemberAccepted.dataActionType;
  // Al joins the team and leaves the list, so the first "Invite" button now belongs to another
  // friend. A press at this moment was probably meant for Al, and must not send an invite.
  act(() => void store.dispatch({type, payload: {user: {guid: 'al'}}, meta: {teamId: 't'}}));
  await inviteFirst();
  expect(inviteCount).toBe(0);
  await pass(300);
  await inviteFirst();
  await inviteFirst();
  // Both presses after the pause must count. The second one follows immediately, so sending an
  // invite must not start another pause.
  expect(inviteCount).toBe(2);
});
