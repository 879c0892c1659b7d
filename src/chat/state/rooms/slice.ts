import {removeIds} from '#/core/lists';
import {getOwn, isSafeKey} from '#/core/records';
import {
  makeAddToLeafArray,
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  makeRemoveFromLeafArray,
  omitRecords,
  type Records,
  resultDeletesEntities,
} from '#/core/store/recordStoreHelpers';
import {leaveChannel} from '../channels/actions';
import {errorAction, getRefusingRoomId} from '../errors';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '../ids';
import {clearOnReconnect, removeWithRoom, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {joinTracker, metaTracker, updateSubscriptionTracker} from './trackers';
import type {
  GroupChatInfo,
  InviteStatus,
  Member,
  Mute,
  PresenceBatch,
  ProductSubscription,
  RemovedRoom,
  Role,
  RoomMeta,
  RoomPresence,
  SubscriptionLevel,
} from './types';

const META_LOADED = metaTracker.actionTypes.SUCCESS;
const ROOM_JOINED = joinTracker.actionTypes.SUCCESS;
const MEMBER_JOINED = actions.joinedAction.type;
const MEMBER_LEFT = actions.leftAction.type;

/** Creates handlers that merge the records in the payload of these actions into a slice. */
const createMergeHandlers = (stateKey: string, ...types: string[]) =>
  Object.fromEntries(types.map(type => [type, makeMergeEntities(stateKey)]));

/** Removes the record of a member who has left. The payload's `result` is the record's id. */
const removeMemberRecord = resultDeletesEntities;
const removeMembersWithRoom = removeWithRoom(room => room.members);

export const members = makeReducer<Records<Member>>(makeEmptyObject, {
  ...createMergeHandlers('members', META_LOADED, ROOM_JOINED, MEMBER_JOINED),
  [actions.updateMemberRolesAction.type]: (state, {payload}: WithPayload<Member>) => ({
    ...state,
    [makeMemberRecordId(payload)]: payload,
  }),
  [MEMBER_LEFT]: removeMemberRecord,
  ...clearOnReconnect,
  ...removeMembersWithRoom,
});

export const roles = makeReducer<Records<Role>>(makeEmptyObject, {
  ...createMergeHandlers('roles', META_LOADED),
  ...removeWithRoom(room => room.roles),
});

export const meta = makeReducer<Records<RoomMeta>>(makeEmptyObject, {
  ...createMergeHandlers('meta', META_LOADED),
  ...removeWithRoom(),
});

const getRoomId = ({entities}: RoomPresence) => entities.channelMemberIds.channelId;
const getUserId = ({entities}: RoomPresence) => entities.channelMemberIds.userId;
const addUser = makeAddToLeafArray(getRoomId, getUserId);
const removeUser = makeRemoveFromLeafArray(getRoomId, getUserId);

const addUserToKnownRoom = (state: Records<string[]>, action: WithPayload<RoomPresence>) =>
  getOwn(state, getRoomId(action.payload)) ? addUser(state, action) : state;

/** The user ids of each room's members, for rooms whose complete member list was loaded. */
export const channelMemberIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...createMergeHandlers('channelMemberIds', META_LOADED),
  [ROOM_JOINED]: addUserToKnownRoom,
  [MEMBER_JOINED]: addUserToKnownRoom,
  [MEMBER_LEFT]: removeUser,
  ...clearOnReconnect,
  ...removeWithRoom(),
});

/** The users who can be mentioned in each room. */
export const channelUserIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...createMergeHandlers('channelUserIds', META_LOADED),
  [MEMBER_JOINED]: addUser,
  [MEMBER_LEFT]: removeUser,
  ...clearOnReconnect,
  ...removeWithRoom(),
});

export const channelProductIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...createMergeHandlers('channelProductIds', META_LOADED),
  ...clearOnReconnect,
  ...removeWithRoom(),
});

export const groupChatInfos = makeReducer<Records<GroupChatInfo>>(makeEmptyObject, {
  ...createMergeHandlers('groupChatInfos', META_LOADED),
  ...clearOnReconnect,
  ...removeWithRoom(),
});

/** Whether each member is online, by the member's record id. */
export const groupChatPresences = makeReducer<Records<boolean>>(makeEmptyObject, {
  ...createMergeHandlers('groupChatPresences', META_LOADED, ROOM_JOINED, MEMBER_JOINED),
  [MEMBER_LEFT]: removeMemberRecord,
  [actions.batchPresenceUpdate.type]: (state, {payload}: WithPayload<PresenceBatch>) => {
    const next = {...state};
    for (const {result: memberId} of payload.disconnected) next[memberId] = false;
    for (const {result: memberId} of payload.connected) next[memberId] = true;
    return next;
  },
  ...clearOnReconnect,
  ...removeMembersWithRoom,
});

export const mutedUsers = makeReducer<Records<Mute>>(makeEmptyObject, {
  ...createMergeHandlers('mutedUsers', META_LOADED),
  [actions.handleUserMuted.type]: (
    state,
    {payload}: WithPayload<WithChannelId & WithUserId & Mute>,
  ) => ({
    ...state,
    [makeMemberRecordId(payload)]: {expire: payload.expire, by: payload.by},
  }),
  [actions.handleUserUnmuted.type]: (state, {payload}) =>
    omitRecords(state, [makeMemberRecordId(payload)]),
  ...removeMembersWithRoom,
});

export const productSubscriptions = makeReducer<Records<ProductSubscription>>(
  makeEmptyObject,
  createMergeHandlers('productSubscriptions', META_LOADED),
);

/** The ids of the products that each user has subscribed to. */
export const userSubscriptions = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...createMergeHandlers('userSubscriptions', META_LOADED),
  [actions.updateUserSubscriptionsAction.type]: (state, {payload: {userId, subs}}) =>
    isSafeKey(userId) ? {...state, [userId]: subs} : state,
  [actions.removeMeta.type]: (state, {payload: {products}}: WithPayload<RemovedRoom>) =>
    products?.length
      ? Object.fromEntries(
          Object.entries(state).map(([id, productIds]) => [id, removeIds(productIds, products)]),
        )
      : state,
});

const removeSubscription = (
  state: Records<SubscriptionLevel>,
  {payload}: WithPayload<WithChannelId>,
) => omitRecords(state, [payload.channelId]);

/** The subscription level of each joined room. Rooms that the user hasn't joined have no entry. */
export const subscriptions = makeReducer<Records<SubscriptionLevel>>(makeEmptyObject, {
  ...createMergeHandlers(
    'subscriptions',
    updateSubscriptionTracker.actionTypes.SUCCESS,
    ROOM_JOINED,
    MEMBER_JOINED,
  ),
  [actions.subscribeToGroupChatsSuccess.type]: (
    state,
    {payload}: ReturnType<typeof actions.subscribeToGroupChatsSuccess>,
  ) => ({...state, ...Object.fromEntries(payload.map(room => [room.channelId, room.topics]))}),
  // The user has left the room, so the room must be joined again when it is next opened.
  [leaveChannel.type]: removeSubscription,
  [actions.rejoinRoom.type]: removeSubscription,
  // If the level couldn't be updated, remove it. The next attempt then joins the room again,
  // directly with the new level.
  [updateSubscriptionTracker.actionTypes.FAILURE]: (
    state,
    {payload}: WithPayload<{request: WithChannelId}>,
  ) => removeSubscription(state, {payload: payload.request}),
  ...clearOnReconnect,
  ...removeWithRoom(),
});

type Invites = Records<InviteStatus>;

const setInvite =
  (status: InviteStatus) =>
  (state: Invites, {payload: channelId}: WithPayload<string>) =>
    isSafeKey(channelId) ? {...state, [channelId]: status} : state;

const removeRequestedInvite = (state: Invites, {payload}: WithPayload<{request: WithChannelId}>) =>
  omitRecords(state, [payload.request.channelId]);

/** The invitations to rooms that the user waits for or has received, by channel id. */
export const chatInvites = makeReducer<Invites>(makeEmptyObject, {
  [actions.awaitInvite.type]: setInvite('pending'),
  [actions.receiveInvite.type]: setInvite('received'),
  [actions.removeInvite.type]: (state, {payload}) => omitRecords(state, [payload]),
  [ROOM_JOINED]: removeRequestedInvite,
  [joinTracker.actionTypes.FAILURE]: removeRequestedInvite,
  // A rejected join uses up the invitation. The next attempt must wait for a new invitation.
  [errorAction.type]: (state, {payload}) => omitRecords(state, [getRefusingRoomId(payload) ?? '']),
});
