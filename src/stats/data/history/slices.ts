import type {Draft} from '@reduxjs/toolkit';
import {storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {MatchHistory} from '../types';
import * as requests from './requests';
import * as userRequests from './userRequests';

/** The id contains the game filter, because each filtered list stores its own copy of a match. */
export const makeUserMatchHistoryId = (
  userId: string,
  matchId: string,
  gameIds?: readonly string[],
): string => [userId, ...(gameIds ? [gameIds.join(',')] : []), matchId].join('|');

const getFinishTime = ({finishedAt = ''}: MatchHistory) =>
  Date.parse(finishedAt) || Number.MAX_SAFE_INTEGER;

/** Sorts the latest matches first. Matches without an end time come before all others. */
export const sortMatchesByFinishTime = (matches: readonly MatchHistory[]): MatchHistory[] =>
  [...matches].sort((a, b) => getFinishTime(b) - getFinishTime(a));

/** Creates a handler that stores the matches from a response, latest matches first. */
function makeStoreSorted<A>(getId: (match: MatchHistory, args: A) => string) {
  const store = storeList(getId);
  return (state: Draft<EntitiesState>, action: SucceededAction<A, MatchHistory[] | undefined>) =>
    store(state, {...action, payload: sortMatchesByFinishTime(action.payload ?? [])});
}

/**
 * Like `makeStoreSorted`, but an empty response doesn't replace the list that was loaded before.
 */
function makeStoreUserMatches<A>(getId: (match: MatchHistory, args: A) => string) {
  const store = makeStoreSorted(getId);
  return (...[state, action]: Parameters<typeof store>) => {
    if (action.payload?.length) store(state, action);
  };
}

export const defaultMatchHistorySuccess = makeStoreUserMatches<userRequests.UserHistoryArgs>(
  ({matchId}, {userId}) => makeUserMatchHistoryId(userId, matchId),
);

export const matchHistory = createDomain('matchHistory', createEntitiesState<MatchHistory>())
  .addRequest(requests.getMatchHistoryByCompetition, {
    success: makeStoreSorted(({matchId}) => matchId),
  })
  .addRequest(requests.getMatchHistory, {success: storeList('matchId')});

export const userMatchHistory = createDomain(
  'userMatchHistory',
  createEntitiesState<MatchHistory>(),
)
  .addRequest(userRequests.getMatchHistory, {success: defaultMatchHistorySuccess})
  .addRequest(userRequests.getMatchHistoryByCompetition, {success: defaultMatchHistorySuccess})
  .addRequest(userRequests.getMatchHistoryByGameIds, {
    success: makeStoreUserMatches(({matchId}, {userId, gameIds = []}) =>
      makeUserMatchHistoryId(userId, matchId, gameIds),
    ),
  });
