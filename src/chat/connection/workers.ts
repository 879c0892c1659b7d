import {call, delay, put, race, select, take, takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectCurrentUserRoles} from '#/auth/currentUser/roles';
import {getJidNodeChannelType, guidToJidNode} from '#/chat/state/addressing/channelIds';
import {
  ALLOWED_IN_SIDEBAR,
  ChannelTypes,
  isChannelTypeIn,
  isRoomType,
} from '#/chat/state/addressing/channelTypes';
import {
  addLobbyV4Channel,
  fetchHubMembershipsSuccess,
  newChannelAddedAction,
} from '#/chat/state/channels/actions';
import {selectChannel, selectChannelType} from '#/chat/state/channels/selectors';
import {setupChannel} from '#/chat/state/channels/thunks';
import {DISCONNECTED} from '#/chat/state/connectionState';
import {
  deleteChannelPreview,
  receiveCountersAction,
  updateChannelPreview,
} from '#/chat/state/counters/actions';
import {selectChannelCounters, selectPreviewMessageId} from '#/chat/state/counters/selectors';
import {getCounters, refetchUnreadCounts} from '#/chat/state/counters/thunks';
import {
  type ChatError,
  errorAction,
  getRefusingRoomId,
  isRoomNotFound,
  isTurnedAway,
  isUnserved,
} from '#/chat/state/errors';
import {loadMoreMessages} from '#/chat/state/history/thunks';
import {makeMemberRecordId, type WithChannelId} from '#/chat/state/ids';
import * as messages from '#/chat/state/messages/actions';
import {selectChannelNewestMessage, selectSendingMessage} from '#/chat/state/messages/selectors';
import {
  awaitInvite,
  leftAction,
  lostRoom,
  receiveInvite,
  removeInvite,
} from '#/chat/state/rooms/actions';
import {selectHasReceivedInvite, selectRoomPhase} from '#/chat/state/rooms/selectors';
import {forgetRoom, subscribe} from '#/chat/state/rooms/thunks';
import {
  metaTracker,
  subscribeTracker,
  updateSubscriptionTracker,
} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {dispatchDebounced, RESPONSE_TIMEOUT_MS} from '#/chat/state/timers';
import {getMissingVCards, getSummaries} from '#/chat/state/vCards/thunks';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import {isolateErrors} from '#/core/workers/errorHandling';
import {putThunk} from '#/core/workers/putThunk';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {
  acceptInviteV2,
  createTeam,
  deleteTeam,
  getUserTeams,
  removeMemberV2,
} from '#/teams/data/requests';
import {FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS} from '#/tournaments/data/memberships/olderFetch';
import {unblockEntity} from '#/users/data/blocks/requests';
import {countNewRooms, joinFurtherRooms, regainRoom} from './listedRooms';
import {logout} from './startUp';

export const AWAIT_INVITE_TIMER = 5000;
export const CONFIRMATION_TIME_LIMIT = 10_000;

/** Answers each of these actions with a command. */
const onEach = <A>(
  pattern: string | string[] | ((action: unknown) => action is A),
  makeCommand: (action: A) => ChatThunk<unknown>,
) =>
  takeEvery(
    pattern as string,
    isolateErrors(function* (action: A) {
      yield putThunk(makeCommand(action));
    }),
  );

/** Keeps the connection in step with the phone and the player. */
export function* watchChatConnection(): Generator {
  yield onEach([APP_STATE_ACTIVE, ONLINE], () => (_dispatch, _getState, {chatConnection}) => {
    chatConnection.ensureRetryState();
  });
  yield onEach(UNAUTH, logout);
}

type Done<Write extends {success: (...args: never[]) => unknown}> = ReturnType<Write['success']>;

/** A room comes to the chat list by its counts, and is then joined. */
const listInvited =
  ({payload: channelId}: ReturnType<typeof receiveInvite>): ChatThunk =>
  dispatch => {
    if (isChannelTypeIn(ALLOWED_IN_SIDEBAR, getJidNodeChannelType(channelId)))
      dispatch(getCounters({channelIds: [channelId], isQuiet: true}));
  };

const roomOfTeam = (guid: string) => guidToJidNode({guid, channelType: ChannelTypes.TEAM});

/** A team's room tells who comes and goes only to those who are in it. */
function* followOwnTeams(): Generator {
  const enter =
    (teamId: string): ChatThunk =>
    dispatch =>
      void dispatch(receiveInvite(roomOfTeam(teamId)));
  const forget = (teamId: string) => forgetRoom({channelId: roomOfTeam(teamId)});
  yield onEach<Done<typeof createTeam>>(createTeam.success.type, ({payload}) => dispatch => {
    if (payload?.guid) dispatch(enter(payload.guid));
  });
  yield onEach<Done<typeof acceptInviteV2>>(acceptInviteV2.success.type, ({meta}) =>
    enter(meta.request.args.id),
  );
  yield onEach<Done<typeof deleteTeam>>(deleteTeam.success.type, ({meta}) =>
    forget(meta.request.args.id),
  );
  yield onEach<Done<typeof removeMemberV2>>(
    removeMemberV2.success.type,
    ({meta}) =>
      (dispatch, getState) => {
        const {id, userId} = meta.request.args;
        if (userId === selectCurrentUserId(getState())) dispatch(forget(id));
      },
  );
}

/** With the counts that the phone still has; the server tells of those that it hasn't, and of news. */
const bringBack =
  (channelId: string): ChatThunk =>
  (dispatch, getState) => {
    const isKnown = selectChannelCounters(getState(), {channelId});
    if (isKnown) dispatch(setupChannel({channelId, channelType: ChannelTypes.USER}));
    dispatch(refetchUnreadCounts({}));
  };

/** A new conversation needs the other player's name and picture; a team brings and takes its room. */
export function* watchChannelsNext(): Generator {
  yield* followOwnTeams();
  yield onEach(receiveInvite.match, listInvited);
  yield onEach<Done<typeof unblockEntity>>(unblockEntity.success.type, ({meta}) =>
    bringBack(meta.request.args.entityId),
  );
  yield onEach(newChannelAddedAction.match, ({payload: {channel}}) => dispatch => {
    if (channel.channelType !== ChannelTypes.USER) return;
    dispatch(getMissingVCards([channel.channelId]));
    dispatch(getSummaries([channel.channelId]));
  });
}

const onMessageDeleted =
  ({payload: {channelId, messageIds}}: ReturnType<typeof messages.messageDeleted>): ChatThunk =>
  (dispatch, getState) => {
    // Whether it was read, and what the preview of a chat says that isn't loaded, the server knows.
    dispatch(refetchUnreadCounts({channelId}));
    if (!channelId || !selectChannelCounters(getState(), {channelId})) return;
    const previewId = selectPreviewMessageId(getState(), {channelId});
    if (previewId && !messageIds.includes(previewId)) return;
    const newest = selectChannelNewestMessage(getState(), {channelId});
    if (newest) {
      const {id: messageId, from: messageFrom, body} = newest;
      dispatch(updateChannelPreview({channelId, messageId, messageFrom, body}));
    } else {
      dispatch(deleteChannelPreview({channelId}));
      // A whole page, though one message would do: with any page a chat passes for loaded.
      dispatch(loadMoreMessages({channelId}));
    }
  };

const onCountersReceivedNext =
  ({payload}: ReturnType<typeof receiveCountersAction>): ChatThunk =>
  (dispatch, getState) => {
    const currentUserId = selectCurrentUserId(getState());
    const listed = Object.values(payload.counters).filter(({channelType}) =>
      isChannelTypeIn(ALLOWED_IN_SIDEBAR, channelType),
    );
    const peers = listed.flatMap(({channelId, channelType}) =>
      isRoomType(channelType) ? [] : channelId,
    );
    const authors = listed.flatMap(({channelType, preview_from: author}) =>
      isRoomType(channelType) && author && author !== currentUserId ? author : [],
    );
    dispatch(getMissingVCards([...peers, ...authors]));
    dispatch(getSummaries(peers));
  };

/** What other services tell of rooms. */
const ROOMS_FOUND = [
  getUserTeams.success.type,
  fetchHubMembershipsSuccess.type,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
  addLobbyV4Channel.type,
];

const {SUCCESS: JOINED, FAILURE: UNANSWERED} = subscribeTracker.actionTypes;

/** Whoever opens a room is shown that it has failed; a new stream joins the others by itself. */
const tryAgain =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const isInBackground = selectRoomPhase(getState(), {channelId}) === 'closed';
    if (isInBackground && selectIsConnected(getState()))
      dispatch(lostRoom({channelId, failures: 1}));
  };

const onRefusal =
  ({payload}: ReturnType<typeof errorAction>): ChatThunk =>
  dispatch => {
    const channelId = getRefusingRoomId(payload);
    if (channelId && (isUnserved(payload) || isRoomNotFound(payload)))
      dispatch(tryAgain({channelId}));
  };

/** Not every server changes the level of who is in a room. */
const joinAnew =
  ({payload}: ReturnType<typeof updateSubscriptionTracker.actions.failure>): ChatThunk =>
  (dispatch, getState) => {
    const room = selectChannel(getState(), payload.request);
    if (room) dispatch(subscribe({...room, level: 'ALL'}));
  };

function* joinRooms(): Generator {
  // Each answer to a join, whatever it is, makes room for the next.
  const turns = [receiveCountersAction.type, JOINED, UNANSWERED, errorAction.type];
  yield onEach(turns, joinFurtherRooms);
  yield onEach(subscribeTracker.actions.failure.match, ({payload}) => tryAgain(payload.request));
  yield onEach(errorAction.match, onRefusal);
  yield onEach(updateSubscriptionTracker.actions.failure.match, joinAnew);
}

/** Keeps the rows of the chat list complete and up to date. */
export function* watchNextCounters(): Generator {
  yield* joinRooms();
  yield onEach(ROOMS_FOUND, countNewRooms);
  yield onEach(messages.messageDeleted.match, onMessageDeleted);
  yield onEach(receiveCountersAction.match, onCountersReceivedNext);
}

const takeInviteForChannel = (channelId: string) =>
  take((action: unknown) => receiveInvite.match(action) && action.payload === channelId);

const takeSubscribeSuccessForChannel = (channelId: string) =>
  take(
    (action: unknown) =>
      subscribeTracker.actions.success.match(action) &&
      action.payload.request.channelId === channelId,
  );

const takePresenceErrorForChannel = (channelId: string, isMeant = (_failure: ChatError) => true) =>
  take(
    (action: unknown) =>
      errorAction.match(action) &&
      getRefusingRoomId(action.payload) === channelId &&
      isMeant(action.payload),
  );

type MetaSuccess = ReturnType<typeof metaTracker.actions.success>;

/** A room may not list yet who has only just come to belong to it: then its invitation is on the way. */
function* onFetchMetaSuccess({payload: {channelId, entities}}: MetaSuccess): Generator {
  const state = (yield select()) as RootState;
  const userId = selectCurrentUserId(state);
  const channelType = selectChannelType(state, {channelId});
  if (!userId || !channelType || !isRoomType(channelType)) return;
  const isInvited = selectHasReceivedInvite(state, {channelId});
  if (entities.members[makeMemberRecordId({channelId, userId})]) {
    if (isInvited) yield put(removeInvite(channelId));
    return;
  }
  const join = putThunk(subscribe({channelId, channelType, level: 'ALL'}));
  if (isInvited || selectCurrentUserRoles(state)?.includes('gameadmin')) yield join;
  if (isInvited) return;

  yield put(awaitInvite(channelId));
  const {invite} = (yield race({
    invite: takeInviteForChannel(channelId),
    timeout: delay(AWAIT_INVITE_TIMER),
  })) as {invite?: unknown};
  yield join;
  if (invite) return;
  const {isJoined} = (yield race({
    isJoined: takeSubscribeSuccessForChannel(channelId),
    isRefused: takePresenceErrorForChannel(channelId),
    timeout: delay(RESPONSE_TIMEOUT_MS),
  })) as {isJoined?: unknown};
  if (!isJoined) yield put(removeInvite(channelId));
}

export function* watchGroupChatInvites(): Generator {
  yield takeEvery(
    metaTracker.actionTypes.SUCCESS,
    isolateErrors(function* (action: MetaSuccess) {
      yield race([call(onFetchMetaSuccess, action), take(UNAUTH)]);
    }),
  );
}

/** A room that puts the player out again and again is left in peace ever longer. */
const pauseBeforeReturn = makeDecayer({size: 5000, decay: 2, maxSize: 600_000});
/** Who has been in for so long was let in for good. */
const SETTLED = 600_000;
/** The room's metadata, an invitation and the join itself may each take a while. */
const RETURN_TIME_LIMIT = 2 * RESPONSE_TIMEOUT_MS;

/**
 * One that is still being made isn't there either, nor is any while its service restarts: only who says
 * so as often in a row has gone.
 */
const GONE_FOR_GOOD = 7;

const takeLossOfRoom = (channelId: string) =>
  take((action: unknown) => lostRoom.match(action) && action.payload.channelId === channelId);

/** Gives the room's refusal, if one comes. An open chat tries by itself during the pause: that isn't counted. */
function* tryToReturn(channelId: string, attempt: number): Generator {
  if (attempt > 0) yield delay(pauseBeforeReturn(attempt - 1));
  yield putThunk(regainRoom({channelId}));
  const {refusal} = (yield race({
    refusal: takePresenceErrorForChannel(channelId),
    isOver: delay(RETURN_TIME_LIMIT),
  })) as {refusal?: unknown};
  return refusal;
}

/** Back at once after the first loss, and then ever less often, until the room says no. */
function* returnToRoom(channelId: string, failures = 0): Generator {
  const isStillThere = (state: RootState) => selectChannel(state, {channelId});
  let absences = 0;
  for (let attempt = failures; yield select(isStillThere); attempt++) {
    const {isJoined, isTurnedDown, refusal} = (yield race({
      isJoined: takeSubscribeSuccessForChannel(channelId),
      isTurnedDown: takePresenceErrorForChannel(channelId, isTurnedAway),
      refusal: call(tryToReturn, channelId, attempt),
    })) as {isJoined?: unknown; isTurnedDown?: unknown; refusal?: ReturnType<typeof errorAction>};
    if (isTurnedDown) return;
    absences = refusal && isRoomNotFound(refusal.payload) ? absences + 1 : 0;
    if (absences === GONE_FOR_GOOD) yield putThunk(forgetRoom({channelId}));
    if (!isJoined) continue;
    const {isLost} = (yield race({
      isLost: takeLossOfRoom(channelId),
      isSettled: delay(SETTLED),
    })) as {isLost?: unknown};
    if (!isLost) return;
  }
}

/** A new stream brings the player back into their rooms by itself. */
export function* watchLostRooms(): Generator {
  const returning = new Set<string>();
  yield takeEvery(
    lostRoom.type,
    isolateErrors(function* ({payload: {channelId, failures}}: ReturnType<typeof lostRoom>) {
      if (returning.has(channelId)) return;
      returning.add(channelId);
      try {
        yield race([call(returnToRoom, channelId, failures), take([DISCONNECTED, UNAUTH])]);
      } finally {
        returning.delete(channelId);
      }
    }),
  );
}

/** Forgets a room that the player no longer belongs to. */
export function* watchMeta(): Generator {
  yield onEach(leftAction.match, ({payload}) => (dispatch, getState) => {
    const {channelId, userId} = payload.entities.channelMemberIds;
    if (userId === selectCurrentUserId(getState())) dispatch(forgetRoom({channelId}));
  });
}

const failUnlessConfirmed = ({payload}: {payload: Sent}): ChatThunk => {
  const {channelId, id: messageId} = payload.message;
  return dispatchDebounced(
    `message ${messageId}`,
    CONFIRMATION_TIME_LIMIT,
    (dispatch, getState) => {
      if (!selectSendingMessage(getState(), {channelId, messageId})) return;
      dispatch(messages.chatMessageFailedAction(payload));
    },
  );
};

type Sent = Parameters<typeof messages.chatMessageSentAction>[0];

/** No message looks sent that the server isn't known to have. */
export function* chatMessageFailedSaga(): Generator {
  yield onEach(messages.chatMessageSentAction.match, failUnlessConfirmed);
  yield onEach(messages.groupChatMessageSentAction.match, failUnlessConfirmed);
  yield onEach(
    messages.localMessageDeleteAction.match,
    ({payload}) =>
      (_dispatch, _getState, {chatConnection}) => {
        chatConnection.withdraw(payload.id);
      },
  );
}
