import type {Draft} from '@reduxjs/toolkit';
import {channelPrefix} from '#/auth/realtime/privateUserChannel';
import {addIds} from '#/core/lists';
import {getOwn, omitNulls} from '#/core/records';
import {isResponseOutdated, trackChange, trackRequestStart} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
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

type State = Draft<EntitiesState<UserMatch>>;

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
  const getStoredKeys = () => Object.keys(state.entities).filter(isKeyOfUser(userId));
  for (const key of getStoredKeys()) {
    if (!matchesByKey.has(key) && !isResponseOutdated(state, action, key))
      delete state.entities[key];
  }
  for (const [key, match] of matchesByKey) {
    if (isResponseOutdated(state, action, key)) continue;
    storeEntity(state, key, match);
    trackChange(state, key);
  }
  setResult(state, action, addIds([...matchesByKey.keys()], getStoredKeys()));
}

/** Adds the match from an event to the user's stored matches, or updates the stored match. */
function mergeUpdatedMatch(
  state: State,
  {payload: {entity}, meta}: {payload: {entity: UserMatch}; meta: {channel: string}},
): void {
  const userId = meta.channel.replace(`${channelPrefix}-`, '');
  const key = getUserMatchKey(userId, entity.id);
  storeEntity(state, key, {...getOwn(state.entities, key), ...omitNulls(entity)});
  trackChange(state, key);
  const {requestId} = getUserMatches.getRequestIdAndPagination({userId});
  const listRequest = state.requests[requestId];
  if (!listRequest) return;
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
  if (!matchState) return;
  const hasEnded = ENDED_STATES.includes(matchState);
  const hasStarted = isMatchStateIn(GROUP_STATES.LIVE_STATES, matchState);
  for (const [key, match] of Object.entries(state.entities)) {
    if (match.id !== id || isResponseOutdated(state, action, key)) continue;
    const isCheckInOver = hasStarted && match.state === MatchState.CheckIn;
    const hasBecomeReady =
      matchState === MatchState.Ready && isMatchStateIn(STATES_BEFORE_READY, match.state);
    if (hasEnded || isCheckInOver || hasBecomeReady) match.state = matchState;
  }
}

/** The current matches of each player, in the order in which they were added. */
export const userMatches = createDomain('userMatches', createEntitiesState<UserMatch>())
  .addRequest(getUserMatches, {success: storeUserMatches})
  .addCase(getMatch.request, trackRequestStart)
  .addCase(getMatch.success, updateListedMatch)
  .addSocket(userMatchesUpdated.dataActionType, mergeUpdatedMatch);
