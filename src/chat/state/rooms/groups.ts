import {addIds} from '#/core/lists';
import {
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {MEMBER, makeChannelScopedId} from '../ids';
import {clearOnReconnect, removeWithRoom, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {OFFLINE, roleToOnlineGroupId} from './records';
import {metaTracker} from './trackers';
import type {ChannelGroup, PresenceBatch, RankedPresence} from './types';

type Groups = Records<ChannelGroup>;

/** A member's record id and new group id. The group is undefined if the member left the room. */
type GroupMove = [memberId: string, groupId: string | undefined];

const makeGroupMove = ({result: memberId, entities}: RankedPresence, group: string): GroupMove => [
  memberId,
  makeChannelScopedId(entities.channelMemberIds.channelId, group),
];
const toOnline = (presence: RankedPresence) =>
  makeGroupMove(presence, roleToOnlineGroupId(presence.highestRole?.id ?? MEMBER));
const toOffline = (presence: RankedPresence) => makeGroupMove(presence, OFFLINE);

/**
 * Moves members to their new groups. Members are removed from all other groups, because their role
 * might have changed since they were added.
 */
function moveMembers(state: Groups, moves: GroupMove[]): Groups {
  const targetGroups = new Map(moves.filter(([, groupId]) => !groupId || groupId in state));
  if (targetGroups.size === 0) return state;
  let next = state;
  for (const [groupId, group] of Object.entries(state)) {
    const remainingIds = group.members.filter(
      id => !targetGroups.has(id) || targetGroups.get(id) === groupId,
    );
    const arrivingIds = [...targetGroups]
      .filter(([, targetGroupId]) => targetGroupId === groupId)
      .map(([id]) => id);
    const members = arrivingIds.length > 0 ? addIds(remainingIds, arrivingIds) : remainingIds;
    const isUnchanged =
      remainingIds.length === group.members.length && members.length === remainingIds.length;
    if (!isUnchanged) next = {...next, [groupId]: {...group, members, isUnused: false}};
  }
  return next;
}

const createMoveReducer =
  (getMove: (presence: RankedPresence) => GroupMove) =>
  (state: Groups, {payload}: WithPayload<RankedPresence>) =>
    moveMembers(state, [getMove(payload)]);

/**
 * The groups of each room's member list. All groups are created when the room's metadata is loaded,
 * and later changes only move members between them.
 */
export const channelGroups = makeReducer<Groups>(makeEmptyObject, {
  [metaTracker.actionTypes.SUCCESS]: makeMergeEntities('channelGroups'),
  [actions.joinedAction.type]: createMoveReducer(presence =>
    presence.entities.groupChatPresences ? toOnline(presence) : toOffline(presence),
  ),
  [actions.connectedAction.type]: createMoveReducer(toOnline),
  [actions.disconnectedAction.type]: createMoveReducer(toOffline),
  [actions.leftAction.type]: createMoveReducer(({result: memberId}) => [memberId, undefined]),
  [actions.batchPresenceUpdate.type]: (state, {payload}: WithPayload<PresenceBatch>) =>
    moveMembers(state, [
      ...payload.connected.map(toOnline),
      ...payload.disconnected.map(toOffline),
    ]),
  ...clearOnReconnect,
  ...removeWithRoom(room => room.channelGroups),
});
