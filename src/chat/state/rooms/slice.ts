import {removeIds} from '#/core/lists';
import {getOwn, isSafeKey} from '#/core/records';
import {
  makeAddToLeafArray,
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  makeRemoveFromLeafArray,
  type Records,
  resultDeletesEntities,
  withoutRecords,
} from '#/core/store/recordStoreHelpers';
import {leaveChannel} from '../channels/actions';
import {errorAction, refusingRoom} from '../errors';
import {makeMemberRecordId, type OfChannel, type OfUser} from '../ids';
import {droppedWithRoom, emptiedOnReconnect, type With} from '../sliceHandlers';
import * as actions from './actions';
import {metaTracker, subscribeTracker, updateSubscriptionTracker} from './trackers';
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

const META = metaTracker.actionTypes.SUCCESS;
const SUBSCRIBED = subscribeTracker.actionTypes.SUCCESS;
const JOINED = actions.joinedAction.type;
const LEFT = actions.leftAction.type;

const merges = (stateKey: string, ...types: string[]) =>
  Object.fromEntries(types.map(type => [type, makeMergeEntities(stateKey)]));

const membersDropped = droppedWithRoom(room => room.members);

export const members = makeReducer<Records<Member>>(makeEmptyObject, {
  ...merges('members', META, SUBSCRIBED, JOINED),
  [actions.updateMemberRolesAction.type]: (state, {payload}: With<Member>) => ({
    ...state,
    [makeMemberRecordId(payload)]: payload,
  }),
  [LEFT]: resultDeletesEntities,
  ...emptiedOnReconnect,
  ...membersDropped,
});

export const roles = makeReducer<Records<Role>>(makeEmptyObject, {
  ...merges('roles', META),
  ...droppedWithRoom(room => room.roles),
});

export const meta = makeReducer<Records<RoomMeta>>(makeEmptyObject, {
  ...merges('meta', META),
  ...droppedWithRoom(),
});

const roomOf = ({entities}: RoomPresence) => entities.channelMemberIds.channelId;
const userOf = ({entities}: RoomPresence) => entities.channelMemberIds.userId;
const addUser = makeAddToLeafArray(roomOf, userOf);
const removeUser = makeRemoveFromLeafArray(roomOf, userOf);

const addUserToKnownRoom = (state: Records<string[]>, action: With<RoomPresence>) =>
  getOwn(state, roomOf(action.payload)) ? addUser(state, action) : state;

/** The user ids of the rooms whose members are all known. */
export const channelMemberIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...merges('channelMemberIds', META),
  [SUBSCRIBED]: addUserToKnownRoom,
  [JOINED]: addUserToKnownRoom,
  [LEFT]: removeUser,
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});

/** Who can be mentioned in a room. */
export const channelUserIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...merges('channelUserIds', META),
  [JOINED]: addUser,
  [LEFT]: removeUser,
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});

export const channelProductIds = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...merges('channelProductIds', META),
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});

export const groupChatInfos = makeReducer<Records<GroupChatInfo>>(makeEmptyObject, {
  ...merges('groupChatInfos', META),
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});

export const groupChatPresences = makeReducer<Records<boolean>>(makeEmptyObject, {
  ...merges('groupChatPresences', META, SUBSCRIBED, JOINED),
  [LEFT]: resultDeletesEntities,
  [actions.batchPresenceUpdate.type]: (state, {payload}: With<PresenceBatch>) => {
    const next = {...state};
    for (const {result} of payload.disconnected) next[result] = false;
    for (const {result} of payload.connected) next[result] = true;
    return next;
  },
  ...emptiedOnReconnect,
  ...membersDropped,
});

export const mutedUsers = makeReducer<Records<Mute>>(makeEmptyObject, {
  ...merges('mutedUsers', META),
  [actions.handleUserMuted.type]: (state, {payload}: With<OfChannel & OfUser & Mute>) => ({
    ...state,
    [makeMemberRecordId(payload)]: {expire: payload.expire, by: payload.by},
  }),
  [actions.handleUserUnmuted.type]: (state, {payload}) =>
    withoutRecords(state, [makeMemberRecordId(payload)]),
  ...membersDropped,
});

export const productSubscriptions = makeReducer<Records<ProductSubscription>>(
  makeEmptyObject,
  merges('productSubscriptions', META),
);

/** The products that each user has subscribed to. */
export const userSubscriptions = makeReducer<Records<string[]>>(makeEmptyObject, {
  ...merges('userSubscriptions', META),
  [actions.updateUserSubscriptionsAction.type]: (state, {payload: {userId, subs}}) =>
    isSafeKey(userId) ? {...state, [userId]: subs} : state,
  [actions.removeMeta.type]: (state, {payload: {products}}: With<RemovedRoom>) =>
    products?.length
      ? Object.fromEntries(
          Object.entries(state).map(([id, held]) => [id, removeIds(held, products)]),
        )
      : state,
});

const dropRoom = (state: Records<SubscriptionLevel>, {payload}: With<OfChannel>) =>
  withoutRecords(state, [payload.channelId]);

/** The level at which each room is joined; a room without an entry isn't. */
export const subscriptions = makeReducer<Records<SubscriptionLevel>>(makeEmptyObject, {
  ...merges('subscriptions', updateSubscriptionTracker.actionTypes.SUCCESS, SUBSCRIBED, JOINED),
  [actions.subscribeToGroupChatsSuccess.type]: (
    state,
    {payload}: ReturnType<typeof actions.subscribeToGroupChatsSuccess>,
  ) => ({...state, ...Object.fromEntries(payload.map(room => [room.channelId, room.topics]))}),
  // Having left, the user must join again when the room is next opened.
  [leaveChannel.type]: dropRoom,
  [actions.rejoinRoom.type]: dropRoom,
  // Then they join anew.
  [updateSubscriptionTracker.actionTypes.FAILURE]: (state, {payload}: With<{request: OfChannel}>) =>
    dropRoom(state, {payload: payload.request}),
  ...emptiedOnReconnect,
  ...droppedWithRoom(),
});

type Invites = Records<InviteStatus>;

const setInvite =
  (status: InviteStatus) =>
  (state: Invites, {payload: channelId}: With<string>) =>
    isSafeKey(channelId) ? {...state, [channelId]: status} : state;

const endInvite = (state: Invites, {payload}: With<{request: OfChannel}>) =>
  withoutRecords(state, [payload.request.channelId]);

export const chatInvites = makeReducer<Invites>(makeEmptyObject, {
  [actions.awaitInvite.type]: setInvite('pending'),
  [actions.receiveInvite.type]: setInvite('received'),
  [actions.removeInvite.type]: (state, {payload}) => withoutRecords(state, [payload]),
  [SUBSCRIBED]: endInvite,
  [subscribeTracker.actionTypes.FAILURE]: endInvite,
  // The next one counts again.
  [errorAction.type]: (state, {payload}) => withoutRecords(state, [refusingRoom(payload) ?? '']),
});
