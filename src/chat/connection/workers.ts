import {takeEvery} from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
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
import {selectChannel} from '#/chat/state/channels/selectors';
import {setupChannel} from '#/chat/state/channels/thunks';
import {
  deleteChannelPreview,
  receiveCountersAction,
  updateChannelPreview,
} from '#/chat/state/counters/actions';
import {selectChannelCounters, selectPreviewMessageId} from '#/chat/state/counters/selectors';
import {getCounters, refetchUnreadCounts} from '#/chat/state/counters/thunks';
import {
  errorAction,
  getRefusingRoomId,
  isRoomNotFound,
  isRoomServiceUnavailable,
} from '#/chat/state/errors';
import {loadMoreMessages} from '#/chat/state/history/thunks';
import type {WithChannelId} from '#/chat/state/ids';
import * as messages from '#/chat/state/messages/actions';
import {selectChannelNewestMessage, selectSendingMessage} from '#/chat/state/messages/selectors';
import {leftAction, receiveInvite, roomLost} from '#/chat/state/rooms/actions';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {removeRoom, subscribe} from '#/chat/state/rooms/thunks';
import {joinTracker, updateSubscriptionTracker} from '#/chat/state/rooms/trackers';
import type {ChatThunk} from '#/chat/state/services';
import {dispatchDebounced} from '#/chat/state/timers';
import {getMissingVCards, getSummaries} from '#/chat/state/vCards/thunks';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {ONLINE} from '#/core/device/connectivity';
import {UNAUTH} from '#/core/store/session';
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
import {FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS} from '#/tournaments/data/memberships/legacyRequests';
import {championshipJoinedAction} from '#/tournaments/data/subscriptions/events';
import {unblockEntity} from '#/users/data/blocks/requests';
import {logout} from './initChat';
import {fetchMissingCounters, joinRemainingSidebarRooms} from './sidebarRooms';
import {refetchTeams, removeFormerTeamRooms, type TeamsResponse} from './teamLists';

export const CONFIRMATION_TIMEOUT_MS = 10_000;

/** Dispatches a thunk for each matching action. An error in one thunk doesn't stop the watcher. */
const takeEveryAndDispatch = <A>(
  pattern: string | string[] | ((action: unknown) => action is A),
  createThunk: (action: A) => ChatThunk<unknown>,
) =>
  takeEvery(
    pattern as string,
    isolateErrors(function* (action: A) {
      yield putThunk(createThunk(action));
    }),
  );

/** Checks the connection when the app becomes active or online, and closes it after a sign-out. */
export function* watchChatConnection(): Generator {
  yield takeEveryAndDispatch(
    [APP_STATE_ACTIVE, ONLINE],
    () =>
      (_dispatch, _getState, {chatConnection}) => {
        chatConnection.ensureRetryState();
      },
  );
  yield takeEveryAndDispatch(UNAUTH, logout);
}

type SuccessAction<Mutation extends {success: (...args: never[]) => unknown}> = ReturnType<
  Mutation['success']
>;

/**
 * Requests the room's unread counts, because their arrival adds the room to the chat list. Also
 * refetches the player's teams, which include the room's name.
 */
const addInvitedRoomToSidebar =
  ({payload: channelId}: ReturnType<typeof receiveInvite>): ChatThunk =>
  dispatch => {
    if (!isChannelTypeIn(ALLOWED_IN_SIDEBAR, getJidNodeChannelType(channelId))) return;
    dispatch(getCounters({channelIds: [channelId], isBackground: true}));
    dispatch(refetchTeams());
  };

const getTeamRoomId = (guid: string) => guidToJidNode({guid, channelType: ChannelTypes.TEAM});

/**
 * Adds a team's room after the player has joined the team, and removes the room after the player
 * has left the team. The room's own events aren't enough, because only players who have already
 * joined the room receive them.
 */
function* syncTeamRooms(): Generator {
  // Handle a new team like an invitation to its room, because an invitation adds the room to the
  // chat list.
  const joinTeamRoom =
    (teamId: string): ChatThunk =>
    dispatch =>
      void dispatch(receiveInvite(getTeamRoomId(teamId)));
  const removeTeamRoom = (teamId: string) => removeRoom({channelId: getTeamRoomId(teamId)});
  yield takeEveryAndDispatch<SuccessAction<typeof createTeam>>(
    createTeam.success.type,
    ({payload}) =>
      dispatch => {
        if (payload?.guid) dispatch(joinTeamRoom(payload.guid));
      },
  );
  yield takeEveryAndDispatch<SuccessAction<typeof acceptInviteV2>>(
    acceptInviteV2.success.type,
    ({meta}) => joinTeamRoom(meta.request.args.id),
  );
  yield takeEveryAndDispatch<SuccessAction<typeof deleteTeam>>(deleteTeam.success.type, ({meta}) =>
    removeTeamRoom(meta.request.args.id),
  );
  yield takeEveryAndDispatch<SuccessAction<typeof removeMemberV2>>(
    removeMemberV2.success.type,
    ({meta}) =>
      (dispatch, getState) => {
        const {id, userId} = meta.request.args;
        if (userId === selectCurrentUserId(getState())) dispatch(removeTeamRoom(id));
      },
  );
}

/**
 * Refetches the player's teams after the player has joined a tournament, because that can create a
 * team. Each complete list of teams removes the rooms of former teams.
 */
function* watchTeamLists(): Generator {
  /** The teams that were known when a request started, by the request's id. */
  const previousTeams = new Map<string, RootState['listedTeams']>();
  yield takeEveryAndDispatch<ReturnType<typeof getUserTeams.request>>(
    getUserTeams.request.type,
    ({meta}) =>
      (_dispatch, getState) =>
        previousTeams.set(meta.request.id, getState().listedTeams),
  );
  yield takeEveryAndDispatch<TeamsResponse>(getUserTeams.success.type, response =>
    removeFormerTeamRooms(response, previousTeams.get(response.meta.request.id)),
  );
  yield takeEveryAndDispatch(championshipJoinedAction.match, () => refetchTeams());
}

/**
 * Shows the conversation with another user again after the player has unblocked this user. If the
 * unread counts are still cached, the conversation appears at once. Otherwise, it appears when the
 * counts are refetched.
 */
const restoreConversation =
  (channelId: string): ChatThunk =>
  (dispatch, getState) => {
    const hasCounters = selectChannelCounters(getState(), {channelId});
    if (hasCounters) dispatch(setupChannel({channelId, channelType: ChannelTypes.USER}));
    dispatch(refetchUnreadCounts({}));
  };

/** Adds and removes channels, and loads the names and pictures for new one-to-one chats. */
export function* watchChannelsNext(): Generator {
  yield* syncTeamRooms();
  yield* watchTeamLists();
  yield takeEveryAndDispatch(receiveInvite.match, addInvitedRoomToSidebar);
  yield takeEveryAndDispatch<SuccessAction<typeof unblockEntity>>(
    unblockEntity.success.type,
    ({meta}) => restoreConversation(meta.request.args.entityId),
  );
  yield takeEveryAndDispatch(newChannelAddedAction.match, ({payload: {channel}}) => dispatch => {
    if (channel.channelType !== ChannelTypes.USER) return;
    dispatch(getMissingVCards([channel.channelId]));
    dispatch(getSummaries([channel.channelId]));
  });
}

/** Updates the unread counts and the preview in the chat list after messages were deleted. */
const onMessageDeleted =
  ({payload: {channelId, messageIds}}: ReturnType<typeof messages.messageDeleted>): ChatThunk =>
  (dispatch, getState) => {
    // Refetch the counts, because only the server knows whether the deleted message was unread.
    dispatch(refetchUnreadCounts({channelId}));
    if (!channelId || !selectChannelCounters(getState(), {channelId})) return;
    const previewId = selectPreviewMessageId(getState(), {channelId});
    const isPreviewStillValid = previewId && !messageIds.includes(previewId);
    if (isPreviewStillValid) return;
    const newestMessage = selectChannelNewestMessage(getState(), {channelId});
    if (newestMessage) {
      const {id: messageId, from: messageFrom, body} = newestMessage;
      dispatch(updateChannelPreview({channelId, messageId, messageFrom, body}));
    } else {
      dispatch(deleteChannelPreview({channelId}));
      // Load a full page, although the preview needs only one message. An open chat is marked as
      // read once any page is loaded, and a shorter page could lack some unread messages.
      dispatch(loadMoreMessages({channelId}));
    }
  };

/**
 * Loads the users that the chat list shows: the other players in one-to-one chats, and the authors
 * of the last messages in rooms.
 */
const onCountersReceivedNext =
  ({payload}: ReturnType<typeof receiveCountersAction>): ChatThunk =>
  (dispatch, getState) => {
    const currentUserId = selectCurrentUserId(getState());
    const sidebarCounters = Object.values(payload.counters).filter(({channelType}) =>
      isChannelTypeIn(ALLOWED_IN_SIDEBAR, channelType),
    );
    const peerIds = sidebarCounters.flatMap(({channelId, channelType}) =>
      isRoomType(channelType) ? [] : channelId,
    );
    const authorIds = sidebarCounters.flatMap(({channelType, preview_from: author}) =>
      isRoomType(channelType) && author && author !== currentUserId ? author : [],
    );
    dispatch(getMissingVCards([...peerIds, ...authorIds]));
    dispatch(getSummaries(peerIds));
  };

/**
 * Actions for responses that can contain new rooms, for example the rooms of the player's teams.
 * The unread counts of new rooms must be requested afterwards.
 */
const ROOMS_LOADED_ACTIONS = [
  getUserTeams.success.type,
  fetchHubMembershipsSuccess.type,
  FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
  addLobbyV4Channel.type,
];

const {SUCCESS: JOIN_SUCCESS, FAILURE: JOIN_FAILURE} = joinTracker.actionTypes;

/**
 * Retries a failed join, unless the player has opened the room. An open room shows an error with a
 * retry button instead. Without a connection, no retry is needed, because all rooms that are
 * still needed are joined again after the reconnect.
 */
const retryBackgroundJoin =
  ({channelId}: WithChannelId): ChatThunk =>
  (dispatch, getState) => {
    const isInBackground = selectRoomPhase(getState(), {channelId}) === 'closed';
    if (isInBackground && selectIsConnected(getState()))
      dispatch(roomLost({channelId, failures: 1}));
  };

/** Retries a rejected join if the room might become available later. */
const handleRoomError =
  ({payload}: ReturnType<typeof errorAction>): ChatThunk =>
  dispatch => {
    const channelId = getRefusingRoomId(payload);
    if (channelId && (isRoomServiceUnavailable(payload) || isRoomNotFound(payload)))
      dispatch(retryBackgroundJoin({channelId}));
  };

/**
 * Joins a room again to also receive its members' presences. This is necessary if the server can't
 * change the subscription to a room that was already joined.
 */
const rejoinWithPresences =
  ({payload}: ReturnType<typeof updateSubscriptionTracker.actions.failure>): ChatThunk =>
  (dispatch, getState) => {
    const room = selectChannel(getState(), payload.request);
    if (room) dispatch(subscribe({...room, level: 'ALL'}));
  };

/** Joins the rooms of the chat list, and repeats joins that have failed. */
function* watchRoomJoins(): Generator {
  // Only a few rooms are joined at a time, so each response to a join allows the next join.
  const joinResponses = [receiveCountersAction.type, JOIN_SUCCESS, JOIN_FAILURE, errorAction.type];
  yield takeEveryAndDispatch(joinResponses, joinRemainingSidebarRooms);
  yield takeEveryAndDispatch(joinTracker.actions.failure.match, ({payload}) =>
    retryBackgroundJoin(payload.request),
  );
  yield takeEveryAndDispatch(errorAction.match, handleRoomError);
  yield takeEveryAndDispatch(updateSubscriptionTracker.actions.failure.match, rejoinWithPresences);
}

/** Keeps the previews and unread counts of the chat list up to date, and joins its rooms. */
export function* watchNextCounters(): Generator {
  yield* watchRoomJoins();
  yield takeEveryAndDispatch(ROOMS_LOADED_ACTIONS, fetchMissingCounters);
  yield takeEveryAndDispatch(messages.messageDeleted.match, onMessageDeleted);
  yield takeEveryAndDispatch(receiveCountersAction.match, onCountersReceivedNext);
}

/** Removes the data of a room once the player is no longer a member. */
export function* watchMeta(): Generator {
  yield takeEveryAndDispatch(leftAction.match, ({payload}) => (dispatch, getState) => {
    const {channelId, userId} = payload.entities.channelMemberIds;
    if (userId === selectCurrentUserId(getState())) dispatch(removeRoom({channelId}));
  });
}

const markFailedUnlessConfirmed = ({payload}: {payload: SentMessagePayload}): ChatThunk => {
  const {channelId, id: messageId} = payload.message;
  return dispatchDebounced(
    `message ${messageId}`,
    CONFIRMATION_TIMEOUT_MS,
    (dispatch, getState) => {
      if (!selectSendingMessage(getState(), {channelId, messageId})) return;
      dispatch(messages.chatMessageFailedAction(payload));
    },
  );
};

type SentMessagePayload = Parameters<typeof messages.chatMessageSentAction>[0];

/** Marks messages as failed if the server doesn't confirm them in time. */
export function* chatMessageFailedSaga(): Generator {
  yield takeEveryAndDispatch(messages.chatMessageSentAction.match, markFailedUnlessConfirmed);
  yield takeEveryAndDispatch(messages.groupChatMessageSentAction.match, markFailedUnlessConfirmed);
  yield takeEveryAndDispatch(
    messages.localMessageDeleteAction.match,
    ({payload}) =>
      (_dispatch, _getState, {chatConnection}) => {
        chatConnection.cancelQueuedMessage(payload.id);
      },
  );
}
