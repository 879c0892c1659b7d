/*
 * Renders the banner with a prepared store, then dispatches the results of requests as if the
 * server had answered. The tests read the countdown from the screen and the announcements from the
 * mocked `AccessibilityInfo`. That mock is shared by the tests, so its calls must be cleared
 * before they are counted. The voting tests also replace the timers and must restore them at the
 * end.
 */
import {act, screen} from '@testing-library/react-native';
import {AccessibilityInfo} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {getMatch} from '#/matchmaking/data/match/requests';
import {getMatchDemocracy} from '#/matchmaking/data/votes/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {MatchroomBanner} from './MatchroomBanner';

test('keeps counting down a turn while the match room is closed', () => {
  // The timers must be replaced before the banner is rendered, so that the countdown starts on the
  // fake ones.
  jest.useFakeTimers();
  const match = {id: 'm', state: 'VOTING', teams: {faction1: {name: 'Ants'}}};
  const state = {
    matches: {entities: {m: match}},
  } as unknown as Partial<RootState>;
  const {store} = renderInApp(<MatchroomBanner matchId="m" />, {state});
  const turn = {ticket: 0, round: 1, action: 'drop', turn_to_vote: 'faction1'} as const;
  const vote = {match_id: 'm', conditions: {...turn, time_left_to_vote: 30_000}};
  // The vote contains a remaining time, not an end time. `void` keeps the result of the dispatch
  // from being returned to `act`.
  act(() => void store.dispatch(getMatchDemocracy.success('id', vote, {matchId: 'm'})));
  expect(screen.getByText('00:30')).toBeOnTheScreen();
  // No banner is mounted during the next 10 seconds, so the remaining time can't come from the
  // component. The second banner gets the state of the first store and must show 30 - 10 = 20
  // seconds. A countdown that restarted on opening would show 00:30 again.
  screen.unmount();
  jest.advanceTimersByTime(10_000);
  renderInApp(<MatchroomBanner matchId="m" />, {state: store.getState()});
  expect(screen.getByText('00:20')).toBeOnTheScreen();
  jest.useRealTimers();
});

test('announces each turn once, without the remaining time, and none after the last choice', () => {
  jest.useFakeTimers();
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
  const match = {id: 'm', state: 'VOTING', teams: {faction1: {name: 'Ants'}}};
  const state = {
    matches: {entities: {m: match}},
  } as unknown as Partial<RootState>;
  const {store} = renderInApp(<MatchroomBanner matchId="m" />, {state});
  // Starts a turn, lets 10 seconds pass and returns the texts announced meanwhile. The mock is
  // cleared first, so a result doesn't include earlier turns. If the remaining time were part of
  // the text, the ticking countdown would cause more announcements.
  const begin = (round: number, isComplete = false) => {
    say.mockClear();
    const turn = {ticket: 0, round, action: 'drop', turn_to_vote: 'faction1'} as const;
    const conditions = {...turn, time_left_to_vote: 30_000};
    const vote = {match_id: 'm', vote_complete: isComplete, conditions};
    act(() => void store.dispatch(getMatchDemocracy.success('id', vote, {matchId: 'm'})));
    act(() => jest.advanceTimersByTime(10_000));
    return say.mock.calls.map(([text]) => text);
  };
  // The calls run from left to right and build on the same store. Repeating round 1 keeps the
  // announcement key `0 1`, so nothing is said. Round 2 changes the key to `0 2`, which repeats
  // the same text. The completed vote still names a faction, but the banner disappears.
  expect([begin(1), begin(1), begin(2), begin(3, true)]).toEqual([
    ['Voting, Ants turn to drop'],
    [],
    ['Voting, Ants turn to drop'],
    [],
  ]);
  jest.useRealTimers();
});

test('announces both turns of a captain who picks twice in a row', async () => {
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
  say.mockClear();
  // Steps count from 0, so steps 1 and 2 both belong to `faction2`. The text stays the same
  // between them, and the changed step alone triggers the second announcement.
  const captainPick = {order: ['faction1', 'faction2', 'faction2']};
  const at = (step: number) => {
    const match = {id: 'm', state: 'CAPTAIN_PICK', teams: {faction2: {name: 'Bees'}}};
    return {...match, version: step, captainPick: {...captainPick, step}};
  };
  const state = {
    matches: {entities: {m: at(1)}},
  } as unknown as Partial<RootState>;
  const {store} = renderInApp(<MatchroomBanner matchId="m" />, {state});
  const pick = {matchId: 'm', userId: 'u'};
  // The asynchronous `act` also waits for updates that follow from promises before the
  // announcements are read.
  await act(async () => void store.dispatch(getMatch.success('id', at(2) as never, pick)));
  expect(say.mock.calls.map(([text]) => text)).toEqual([
    'Team, Bees turn to pick',
    'Team, Bees turn to pick',
  ]);
});
