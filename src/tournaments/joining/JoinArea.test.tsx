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
  const {store} = renderInApp(<JoinArea championshipId="c" />, {state});
  expect(screen.queryByText('Leave tournament')).toBeNull();
  const args = {championshipId: 'c'};
  act(() => void store.dispatch(getChampionship.success('read', {id: 'c', status: 'join'}, args)));
  expect(screen.getByText('Leave tournament')).toBeOnTheScreen();
});

test('lets players join again if their easy-join entry has no registration', () => {
  zelvanApi.setAdapter(() => new Promise(() => {}));
  const cup = {id: 'c', status: 'join', registrationMode: 'EASY_JOIN'};
  const championship = {entities: {c: cup}, requests: {}} as never;
  renderInApp(<JoinArea championshipId="c" />, {state: {...state, championship}});
  expect(screen.getByText('Join tournament')).toBeOnTheScreen();
});

test('ignores the second tap of a double tap that has opened the page, and never shows "Joined" after a failure', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  let failToJoin: ((error: Error) => void) | undefined;
  zelvanApi.setAdapter(
    ({method}) =>
      new Promise((_, reject) => {
        if (method === 'post') failToJoin = reject;
      }),
  );
  const championship = {
    entities: {c: {id: 'c', status: 'join', registrationMode: 'EASY_JOIN'}},
    requests: {},
  } as never;
  renderInApp(<JoinArea championshipId="c" />, {
    state: {session: {guid: 'me'} as never, championship},
  });
  for (const isExpected of [false, true]) {
    fireEvent.press(screen.getByText('Join tournament'));
    await act(() => jest.advanceTimersByTimeAsync(400));
    expect(Boolean(failToJoin)).toBe(isExpected);
  }
  expect(screen.queryByText(/^Joined/)).toBeNull();
  failToJoin?.(new Error('Rejected'));
  await screen.findByText('Unknown error occured');
  expect(screen.queryByText(/^Joined/)).toBeNull();
  jest.useRealTimers();
});
