/*
 * Checks what JoinArea offers while data is missing or a request is still running. Each test
 * renders it with a hand-made state, and the tests that need the network replace the adapter of
 * the API client, so no real request is sent.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {getChampionship} from '#/tournaments/data/championship/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {JoinArea} from './JoinArea';

const entry = {id: 's', championship: {id: 'c'}, roster: ['me'], team: {id: 't'}};
const state = {
  session: {guid: 'me'},
  championshipSubscriptions: {entities: {s: entry}, requests: {}},
} as unknown as Partial<RootState>;

test('shows no "Leave tournament" button until the tournament has loaded', () => {
  // The state has the user's entry but not the tournament, so the registration mode is still
  // unknown.
  const {store} = renderInApp(<JoinArea championshipId="c" />, {state});
  expect(screen.queryByText('Leave tournament')).toBeNull();
  const args = {championshipId: 'c'};
  act(() => void store.dispatch(getChampionship.success('read', {id: 'c', status: 'join'}, args)));
  expect(screen.getByText('Leave tournament')).toBeOnTheScreen();
});

test('lets players join again if their easy-join entry has no registration', () => {
  // The promise never settles, so the screen stays as the initial state describes it.
  zelvanApi.setAdapter(() => new Promise(() => {}));
  const cup = {id: 'c', status: 'join', registrationMode: 'EASY_JOIN'};
  const championship = {entities: {c: cup}, requests: {}} as never;
  renderInApp(<JoinArea championshipId="c" />, {state: {...state, championship}});
  expect(screen.getByText('Join tournament')).toBeOnTheScreen();
});

test('never shows "Joined" if joining takes long and then fails', async () => {
  // Keeps the reject function, so that the test decides when joining fails.
  let failToJoin = (_: Error) => {};
  const joinRequest = new Promise<never>((_, reject) => {
    failToJoin = reject;
  });
  zelvanApi.setAdapter(({method}) => (method === 'post' ? joinRequest : new Promise(() => {})));
  const championship = {
    entities: {c: {id: 'c', status: 'join', registrationMode: 'EASY_JOIN'}},
    requests: {},
  } as never;
  renderInApp(<JoinArea championshipId="c" />, {
    state: {session: {guid: 'me'} as never, championship},
  });
  fireEvent.press(screen.getByText('Join tournament'));
  // Lets pending updates run while the join request is still open.
  await act(async () => {});
  expect(screen.queryByText(/^Joined/)).toBeNull();
  failToJoin(new Error('Rejected'));
  await screen.findByText('Unknown error occured');
  expect(screen.queryByText(/^Joined/)).toBeNull();
});
