/*
 * Checks which round stays in the store when responses and realtime events arrive in different
 * orders. Each case replays its actions through the reducer. All votes use ticket 0, so the round
 * alone decides which vote is older.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy} from './requests';
import {matchDemocracies} from './slice';
import type {MatchDemocracy} from './types';

const args = {matchId: 'm'};
const inRound = (round: number): MatchDemocracy => ({
  match_id: 'm',
  conditions: {ticket: 0, round, action: 'drop', turn_to_vote: 'faction1'},
});
const {requestId} = getMatchDemocracy.getRequestIdAndPagination(args);
const requestAction = getMatchDemocracy.request(requestId, args);
const receiveVote = (round: number) => getMatchDemocracy.success(requestId, inRound(round), args);
const createEvent = (round: number) => ({
  type: matchDemocracyUpdated.dataActionType,
  payload: {entity: inRound(round)},
});

// The position of an event relative to the request matters. In the second case, round 2 arrives
// during the request, so the response with round 1 is dropped. In the last case, round 4 arrives
// before the second request starts, so round 1 is stored as a restarted vote.
test.each<[string, object[], number | undefined]>([
  ['the vote was never requested', [createEvent(2)], undefined],
  [
    'an event arrives before the first response',
    [requestAction, createEvent(2), receiveVote(1)],
    2,
  ],
  [
    'an event arrives before a later response',
    [requestAction, receiveVote(1), requestAction, createEvent(2), receiveVote(1)],
    2,
  ],
  ['the response is newer than the event', [requestAction, createEvent(2), receiveVote(3)], 3],
  ['an event is outdated', [requestAction, receiveVote(3), createEvent(2)], 3],
  [
    'the match has been restarted',
    [requestAction, receiveVote(1), createEvent(4), requestAction, receiveVote(1)],
    1,
  ],
])('stores the right round if %s', (_, actions, round) => {
  const empty = matchDemocracies(undefined, {type: 'start'});
  const state = (actions as UnknownAction[]).reduce(matchDemocracies, empty);
  expect(state.entities.m?.conditions?.round).toBe(round);
});
