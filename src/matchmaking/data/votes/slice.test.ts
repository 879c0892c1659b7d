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
const asked = getMatchDemocracy.request(requestId, args);
const answered = (round: number) => getMatchDemocracy.success(requestId, inRound(round), args);
const pushed = (round: number) => ({
  type: matchDemocracyUpdated.dataActionType,
  payload: {entity: inRound(round)},
});

test.each<[string, object[], number | undefined]>([
  ['nobody has asked for it', [pushed(2)], undefined],
  ['a push overtakes the first answer', [asked, pushed(2), answered(1)], 2],
  ['a push overtakes a later answer', [asked, answered(1), asked, pushed(2), answered(1)], 2],
  ['the answer is ahead of the push', [asked, pushed(2), answered(3)], 3],
  ['a push comes late', [asked, answered(3), pushed(2)], 3],
  ['the match has been restarted', [asked, answered(1), pushed(4), asked, answered(1)], 1],
])('the round of a vote when %s', (_, actions, round) => {
  const empty = matchDemocracies(undefined, {type: 'start'});
  const state = (actions as UnknownAction[]).reduce(matchDemocracies, empty);
  expect(state.entities.m?.conditions?.round).toBe(round);
});
