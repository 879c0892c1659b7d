/*
 * Moves the buttons of a rendered match room body by dispatching one match state event and three
 * ticket events, and presses the pick button after each of them. A press counts when its request
 * action reaches the store. The count is cumulative, so the final 1 also shows that none of the
 * earlier presses got through later.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {matchStateUpdated} from '#/matchmaking/data/match/events';
import {pick} from '#/matchmaking/data/match/requests';
import {matchTicketUpdated} from '#/matchmaking/data/tickets/events';
import {renderInApp} from '../../../tests/renderInApp';
import {MatchroomBody} from './MatchroomBody';

// These requests never settle, so no response can replace the match that the test puts into the
// store.
zelvanApi.setAdapter(() => new Promise(() => {}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('ignores presses for a moment after the buttons have moved', () => {
  const team = (leader: string) => ({leader, roster: [{id: leader}]});
  const match = {
    id: 'm',
    version: 1,
    state: 'SUBSTITUTION',
    teams: {faction1: team('me'), faction2: team('you')},
    captainPick: {turn: 'faction1', pool: [{id: 'Ann', nickname: 'Ann'}]},
  };
  const {store, actions} = renderInApp(<MatchroomBody matchId="m" />, {
    state: {
      session: {guid: 'me'},
      matches: {entities: {m: match}},
    } as unknown as Partial<RootState>,
  });
  const receive = ({dataActionType: type}: {dataActionType: string}, entity: object) =>
    act(() => void store.dispatch({type, payload: {entity}}));
  const receiveTicket = (status: string) =>
    receive(matchTicketUpdated, {guid: 't', status, match: {guid: 'm'}});
  const countPicks = () => {
    fireEvent.press(screen.getByLabelText('Pick, Ann'));
    return actions.filter(({type}) => type === pick.request.type).length;
  };

  receive(matchStateUpdated, {id: 'm', version: 2, state: 'CAPTAIN_PICK'});
  expect(countPicks()).toBe(0);
  for (const status of ['open', 'inProgress', 'closed']) {
    // Each change comes 700 ms after the one before, so the pause has to start again every time.
    // After the last change, 700 ms without another one must be enough to end it.
    act(() => jest.advanceTimersByTime(700));
    receiveTicket(status);
    expect(countPicks()).toBe(0);
  }
  act(() => jest.advanceTimersByTime(700));
  expect(countPicks()).toBe(1);
});
