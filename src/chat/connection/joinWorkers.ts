import type {UnknownAction} from '@reduxjs/toolkit';
import {call, delay, put, race, take, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectCurrentUserRoles} from '#/auth/currentUser/roles';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {selectChannel, selectChannelType} from '#/chat/state/channels/selectors';
import {DISCONNECTED} from '#/chat/state/connectionState';
import {
  type ChatError,
  errorAction,
  getRefusingRoomId,
  isRoomAccessDenied,
  isRoomNotFound,
} from '#/chat/state/errors';
import {makeMemberRecordId} from '#/chat/state/ids';
import {awaitInvite, receiveInvite, removeInvite, roomLost} from '#/chat/state/rooms/actions';
import {selectHasReceivedInvite, selectSubscriptionLevel} from '#/chat/state/rooms/selectors';
import {removeRoom, subscribe} from '#/chat/state/rooms/thunks';
import {joinTracker, metaTracker} from '#/chat/state/rooms/trackers';
import {RESPONSE_TIMEOUT_MS} from '#/chat/state/timers';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import {raceEffects, select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putThunk} from '#/core/workers/putThunk';
import {rejoinLostRoom} from './sidebarRooms';

export const AWAIT_INVITE_TIMER = 5000;

/** Waits for the player's invitation to a room. */
const takeInviteForChannel = (channelId: string) =>
  take((action: unknown) => receiveInvite.match(action) && action.payload === channelId);

const takeSubscribeSuccessForChannel = (channelId: string) =>
  take(
    (action: unknown) =>
      joinTracker.actions.success.match(action) && action.payload.request.channelId === channelId,
  );

/**
 * Waits until a room rejects the player's join. Ignores errors for which `isExpectedError` is
 * false.
 */
const takePresenceErrorForChannel = (
  channelId: string,
  isExpectedError = (_failure: ChatError) => true,
) =>
  take(
    (action: unknown) =>
      errorAction.match(action) &&
      getRefusingRoomId(action.payload) === channelId &&
      isExpectedError(action.payload),
  );

type MetaSuccess = ReturnType<typeof metaTracker.actions.success>;

/** Joins a room when its invitation arrives. After a timeout, tries to join without invitation. */
function* joinAfterInvite(channelId: string, join: ReturnType<typeof putThunk>): Generator {
  yield put(awaitInvite(channelId));
  const {invite} = yield* raceEffects({
    invite: takeInviteForChannel(channelId),
    timeout: delay(AWAIT_INVITE_TIMER),
  });
  yield join;
  if (invite) return;
  const {isJoined} = yield* raceEffects({
    isJoined: takeSubscribeSuccessForChannel(channelId),
    isRefused: takePresenceErrorForChannel(channelId),
    timeout: delay(RESPONSE_TIMEOUT_MS),
  });
  if (!isJoined) yield put(removeInvite(channelId));
}

/**
 * Joins a room if its metadata doesn't list the player as a member. The room might still be adding
 * the player, so this normally waits for an invitation first.
 */
function* onFetchMetaSuccess({payload: {channelId, entities}}: MetaSuccess): Generator {
  const state = yield* select(state => state);
  const userId = selectCurrentUserId(state);
  const channelType = selectChannelType(state, {channelId});
  if (!userId || !channelType || !isRoomType(channelType)) return;
  const isListed = Boolean(entities.members[makeMemberRecordId({channelId, userId})]);
  const isInvited = selectHasReceivedInvite(state, {channelId});
  if (isListed) {
    if (isInvited) yield put(removeInvite(channelId));
    return;
  }
  const join = putThunk(subscribe({channelId, channelType, level: 'ALL'}));
  const isAdmin = selectCurrentUserRoles(state)?.includes('gameadmin');
  // After a join in the background, no invitation arrives, because the join has already used it.
  const isAdmitted = isInvited || selectSubscriptionLevel(state, {channelId}) !== 'NONE';
  // Admins try at once, and again after an invitation or a timeout, like everybody else.
  if (isAdmitted || isAdmin) yield join;
  if (!isAdmitted) yield* joinAfterInvite(channelId, join);
}

export function* watchGroupChatInvites(): Generator {
  yield takeEvery(
    metaTracker.actionTypes.SUCCESS,
    isolateErrors(function* (action: MetaSuccess) {
      yield race([call(onFetchMetaSuccess, action), take(UNAUTH)]);
    }),
  );
}

/** The delays grow, because a room might remove the player again after every join. */
const getRejoinDelay = makeDecayer({size: 5000, decay: 2, maxSize: 600_000});
/** If the player stays in the room for this long, the next delays start short again. */
const STABLE_JOIN_MS = 600_000;
/** Longer than the timeout of one request, because rejoining can take several requests. */
const REJOIN_TIMEOUT_MS = 2 * RESPONSE_TIMEOUT_MS;

/**
 * The server also reports a room as not found while the room is being created or while a part of
 * the server restarts. The room is removed only after this many such errors in a row.
 */
const MAX_NOT_FOUND_ERRORS = 7;

const takeRoomLost = (channelId: string) =>
  take((action: unknown) => roomLost.match(action) && action.payload.channelId === channelId);

/**
 * Tries to join a room again. Returns the room's error, or undefined if no error arrives in time.
 * Ignores errors that arrive during the delay, because they belong to attempts by the room's
 * screen.
 */
function* attemptRejoin(
  channelId: string,
  attempt: number,
): Generator<unknown, UnknownAction | undefined> {
  if (attempt > 0) yield delay(getRejoinDelay(attempt - 1));
  yield putThunk(rejoinLostRoom({channelId}));
  const {refusal} = yield* raceEffects({
    refusal: takePresenceErrorForChannel(channelId),
    timeout: delay(REJOIN_TIMEOUT_MS),
  });
  return refusal;
}

/** Returns whether the player drops out of the room again soon after the join. */
function* waitForNextLoss(channelId: string): Generator<unknown, boolean> {
  const {isLost} = yield* raceEffects({
    isLost: takeRoomLost(channelId),
    isStable: delay(STABLE_JOIN_MS),
  });
  return Boolean(isLost);
}

/**
 * Joins a room again after the player has dropped out of it. Retries with growing delays until the
 * player stays in the room or the room denies access.
 */
function* rejoinWithBackoff(channelId: string, failures = 0): Generator {
  const selectRoom = (state: RootState) => selectChannel(state, {channelId});
  let notFoundErrors = 0;
  for (let attempt = failures; yield* select(selectRoom); attempt++) {
    const {isJoined, isAccessDenied, refusal} = yield* raceEffects({
      isJoined: takeSubscribeSuccessForChannel(channelId),
      isAccessDenied: takePresenceErrorForChannel(channelId, isRoomAccessDenied),
      refusal: call(attemptRejoin, channelId, attempt),
    });
    if (isAccessDenied) return;
    if (isJoined && !(yield* waitForNextLoss(channelId))) return;
    notFoundErrors =
      errorAction.match(refusal) && isRoomNotFound(refusal.payload) ? notFoundErrors + 1 : 0;
    // Removing the room also ends the loop, which continues only while the room is in the store.
    if (notFoundErrors === MAX_NOT_FOUND_ERRORS) yield putThunk(removeRoom({channelId}));
  }
}

/**
 * Joins rooms again after the player has dropped out of them. A disconnection cancels these
 * attempts, because all rooms that are still needed are joined again after the reconnect.
 */
export function* watchLostRooms(): Generator {
  const rejoiningRoomIds = new Set<string>();
  yield takeEvery(
    roomLost.type,
    isolateErrors(function* ({payload: {channelId, failures}}: ReturnType<typeof roomLost>) {
      if (rejoiningRoomIds.has(channelId)) return;
      rejoiningRoomIds.add(channelId);
      try {
        yield race([call(rejoinWithBackoff, channelId, failures), take([DISCONNECTED, UNAUTH])]);
      } finally {
        rejoiningRoomIds.delete(channelId);
      }
    }),
  );
}
