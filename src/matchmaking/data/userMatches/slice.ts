import type {Draft} from '@reduxjs/toolkit';
import {channelPrefix} from '#/auth/realtime/privateUserChannel';
import {getOwn, omitNulls} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {type EntitiesState, RequestStatus, type SucceededAction} from '#/core/requests/types';
import {
  GROUP_STATES,
  isMatchStateIn,
  STATES_BEFORE_READY,
} from '#/matchmaking/data/match/constants';
import {getMatch} from '#/matchmaking/data/match/requests';
import {type Match, MatchState} from '#/matchmaking/data/match/types';
import {userMatchesUpdated} from './events';
import {getUserMatches, type MatchesByState} from './requests';
import type {UserMatch} from './types';

export interface UserMatchesState extends EntitiesState<UserMatch>, ChangeTracking {
  /**
   * The keys of matches that changed through events while the list was being fetched. The response
   * doesn't overwrite these matches, because the events are newer.
   */
  receivedWhileLoading: string[];
}

type State = Draft<UserMatchesState>;

const getUserKeyPrefix = (userId: string): string => `${userId}|`;
const isKeyOfUser = (userId: string) => (key: string) => key.startsWith(getUserKeyPrefix(userId));

export const getUserMatchKey = (userId: string, matchId: string): string =>
  getUserKeyPrefix(userId) + matchId;

/**
 * Replaces the user's stored matches with those in the response. Stored matches that the response
 * doesn't contain are over, unless an event added them during the request.
 */
function storeUserMatches(
  state: State,
  action: SucceededAction<{userId: string}, MatchesByState | undefined>,
) {
  const {userId} = action.meta.request.args;
  const matchesByKey = new Map(
    Object.values(action.payload ?? {})
      .flatMap(matches => matches ?? [])
      .filter(match => match?.id)
      .map(match => [getUserMatchKey(userId, match.id), match]),
  );
  const newerKeys = state.receivedWhileLoading.filter(isKeyOfUser(userId));
  for (const key of Object.keys(state.entities).filter(isKeyOfUser(userId))) {
    if (!matchesByKey.has(key) && !newerKeys.includes(key)) delete state.entities[key];
  }
  for (const [key, match] of matchesByKey) {
    if (newerKeys.includes(key)) continue;
    storeEntity(state, key, match);
    trackChange(state, match.id);
  }
  setResult(state, action, [...new Set([...matchesByKey.keys(), ...newerKeys])]);
}

/** Adds the match from an event to the user's stored matches, or updates the stored match. */
function mergeUpdatedMatch(
  state: State,
  {payload: {entity}, meta}: {payload: {entity: UserMatch}; meta: {channel: string}},
): void {
  const userId = meta.channel.replace(`${channelPrefix}-`, '');
  const key = getUserMatchKey(userId, entity.id);
  storeEntity(state, key, {...getOwn(state.entities, key), ...omitNulls(entity)});
  trackChange(state, entity.id);
  const {requestId} = getUserMatches.getRequestIdAndPagination({userId});
  const listRequest = state.requests[requestId];
  if (!listRequest) return;
  if (listRequest.status === RequestStatus.Loading) state.receivedWhileLoading.push(key);
  if (!Array.isArray(listRequest.result)) listRequest.result = [key];
  else if (!listRequest.result.includes(key)) listRequest.result.push(key);
}

const ENDED_STATES: readonly (MatchState | undefined)[] = [
  MatchState.Finished,
  MatchState.Cancelled,
];

/**
 * Updates the state of a match in the player's list if the fetched match or its check-in is over, or
 * if players can connect now. Otherwise, a late event could leave the match in an earlier state, and
 * without events, the time to connect would be announced too late. Does nothing if an event arrived
 * during the request, because the event is newer than the response.
 */
function updateListedMatch(
  state: State,
  action: SucceededAction<unknown, Match | null | undefined>,
): void {
  const {id, state: matchState} = action.payload ?? {};
  if (!matchState || isResponseOutdated(state, action, id)) return;
  const hasEnded = ENDED_STATES.includes(matchState);
  const hasStarted = isMatchStateIn(GROUP_STATES.LIVE_STATES, matchState);
  for (const match of Object.values(state.entities)) {
    if (match.id !== id) continue;
    const isCheckInOver = hasStarted && match.state === MatchState.CheckIn;
    const hasBecomeReady =
      matchState === MatchState.Ready && isMatchStateIn(STATES_BEFORE_READY, match.state);
    if (hasEnded || isCheckInOver || hasBecomeReady) match.state = matchState;
  }
}

/** The current matches of each player, in the order in which they were added. */
export const userMatches = createDomain<UserMatchesState>('userMatches', {
  ...createEntitiesState<UserMatch>(),
  ...createChangeTracking(),
  receivedWhileLoading: [],
})
  .addRequest(getUserMatches, {
    request(state, {meta}) {
      const isKeyOfThisUser = isKeyOfUser(meta.request.args.userId);
      state.receivedWhileLoading = state.receivedWhileLoading.filter(key => !isKeyOfThisUser(key));
    },
    success: storeUserMatches,
  })
  .addCase(getMatch.request, trackRequestStart)
  .addCase(getMatch.success, updateListedMatch)
  .addSocket(userMatchesUpdated.dataActionType, mergeUpdatedMatch);
