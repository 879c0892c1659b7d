/*
 * Checks with fake timers that a change of the pool blocks the pick button for a moment, and that
 * an update with the same players doesn't prolong this.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {matchUpdated} from '#/matchmaking/data/match/events';
import {pick} from '#/matchmaking/data/match/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {CaptainPick} from './CaptainPick';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('ignores presses for a moment after the list of players has changed', () => {
  // The user leads faction1, whose turn it is, so neither the role nor the turn disables the
  // button.
  const team = (leader: string) => ({leader, roster: [{id: leader}]});
  const left = (version: number, ...ids: string[]) => ({
    id: 'm',
    version,
    teams: {faction1: team('me'), faction2: team('you')},
    captainPick: {turn: 'faction1', pool: ids.map(id => ({id, nickname: id}))},
  });
  const entities = {m: left(1, 'Ann', 'Bob', 'Cyd')};
  const {store, actions} = renderInApp(<CaptainPick matchId="m" />, {
    state: {
      session: {guid: 'me'},
      matches: {entities},
    } as unknown as Partial<RootState>,
  });
  const show = (entity: object) =>
    act(() => void store.dispatch({type: matchUpdated.dataActionType, payload: {entity}}));
  const button = () => screen.getByLabelText('Pick, Bob');
  expect(button()).toBeEnabled();

  // Without Ann, Bob moves up into the row where her button was.
  show(left(2, 'Bob', 'Cyd'));
  fireEvent.press(button());
  expect(actions.some(({type}) => type === pick.request.type)).toBe(false);
  act(() => jest.advanceTimersByTime(600));
  expect(button()).toBeDisabled();
  // The pool is still the same, so this event must not disable the button for longer.
  show({...left(3, 'Bob', 'Cyd'), states: []});
  // This is 700 ms after Ann left. If the second event had restarted the delay at 600 ms, the
  // button would still be disabled.
  act(() => jest.advanceTimersByTime(100));
  expect(button()).toBeEnabled();
});
