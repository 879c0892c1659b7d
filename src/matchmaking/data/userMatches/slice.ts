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
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {getMatch} from '#/matchmaking/data/match/requests';
import {type Match, MatchState} from '#/matchmaking/data/match/types';
import {userMatchesUpdated} from './events';
import {getUserMatches, type MatchesByState} from './requests';
import type {UserMatch} from './types';

export interface UserMatchesState extends EntitiesState<UserMatch>, ChangeTracking {
  /** The keys of what was pushed while the list was being fetched: newer than the list. */
  pushedMeanwhile: string[];
}

type State = Draft<UserMatchesState>;

const ownerPrefix = (userId: string): string => `${userId}|`;
const isOf = (userId: string) => (key: string) => key.startsWith(ownerPrefix(userId));

export const userMatchKey = (userId: string, matchId: string): string =>
  ownerPrefix(userId) + matchId;

/** The user's matches become those of the list. One that it lacks is over. */
function takeList(
  state: State,
  action: SucceededAction<{userId: string}, MatchesByState | undefined>,
) {
  const {userId} = action.meta.request.args;
  const listed = new Map(
    Object.values(action.payload ?? {})
      .flatMap(matches => matches ?? [])
      .filter(match => match?.id)
      .map(match => [userMatchKey(userId, match.id), match]),
  );
  const pushed = state.pushedMeanwhile.filter(isOf(userId));
  for (const key of Object.keys(state.entities).filter(isOf(userId))) {
    if (!listed.has(key) && !pushed.includes(key)) delete state.entities[key];
  }
  for (const [key, match] of listed) {
    if (pushed.includes(key)) continue;
    storeEntity(state, key, match);
    trackChange(state, match.id);
  }
  setResult(state, action, [...new Set([...listed.keys(), ...pushed])]);
}

function takePushed(
  state: State,
  {payload: {entity}, meta}: {payload: {entity: UserMatch}; meta: {channel: string}},
): void {
  const userId = meta.channel.replace(`${channelPrefix}-`, '');
  const key = userMatchKey(userId, entity.id);
  storeEntity(state, key, {...getOwn(state.entities, key), ...omitNulls(entity)});
  trackChange(state, entity.id);
  const record = state.requests[getUserMatches.getRequestIdAndPagination({userId}).requestId];
  if (!record) return;
  if (record.status === RequestStatus.Loading) state.pushedMeanwhile.push(key);
  if (!Array.isArray(record.result)) record.result = [key];
  else if (!record.result.includes(key)) record.result.push(key);
}

const OVER: readonly (MatchState | undefined)[] = [MatchState.Finished, MatchState.Cancelled];

/**
 * A late or a repeated push may have brought back a match or a check-in that is over. An answer that
 * was asked for before it can't tell.
 */
function takeEnd(state: State, action: SucceededAction<unknown, Match | null | undefined>): void {
  const {id, state: now} = action.payload ?? {};
  if (!now || isResponseOutdated(state, action, id)) return;
  const hasBegun = isMatchStateIn(GROUP_STATES.LIVE_STATES, now);
  for (const match of Object.values(state.entities)) {
    const isPast = OVER.includes(now) || (hasBegun && match.state === MatchState.CheckIn);
    if (match.id === id && isPast) match.state = now;
  }
}

/** The matches that each player has now, in the order in which they came. */
export const userMatches = createDomain<UserMatchesState>('userMatches', {
  ...createEntitiesState<UserMatch>(),
  ...createChangeTracking(),
  pushedMeanwhile: [],
})
  .addRequest(getUserMatches, {
    request(state, {meta}) {
      const isOfUser = isOf(meta.request.args.userId);
      state.pushedMeanwhile = state.pushedMeanwhile.filter(key => !isOfUser(key));
    },
    success: takeList,
  })
  .addCase(getMatch.request, trackRequestStart)
  .addCase(getMatch.success, takeEnd)
  .addSocket(userMatchesUpdated.dataActionType, takePushed);
