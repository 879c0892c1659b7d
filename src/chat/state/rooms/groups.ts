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

/** A member's record id, and the record id of the one group that they are in from now on. */
type Move = [memberId: string, groupId: string | undefined];

const moveTo = ({result, entities}: RankedPresence, group: string): Move => [
  result,
  makeChannelScopedId(entities.channelMemberIds.channelId, group),
];
const toOnline = (presence: RankedPresence) =>
  moveTo(presence, roleToOnlineGroupId(presence.highestRole?.id ?? MEMBER));
const toOffline = (presence: RankedPresence) => moveTo(presence, OFFLINE);

/**
 * Members leave whichever group they were in: their role may have changed since they entered it.
 * A group that nobody enters or leaves stays the same record.
 */
function moveMembers(state: Groups, moves: Move[]): Groups {
  const targets = new Map(moves.filter(([, groupId]) => !groupId || groupId in state));
  if (targets.size === 0) return state;
  let next = state;
  for (const [groupId, group] of Object.entries(state)) {
    const staying = group.members.filter(id => !targets.has(id) || targets.get(id) === groupId);
    const bound = [...targets].filter(([, target]) => target === groupId).map(([id]) => id);
    const members = bound.length > 0 ? [...new Set([...staying, ...bound])] : staying;
    if (staying.length === group.members.length && members.length === staying.length) continue;
    next = {...next, [groupId]: {...group, members, isUnused: false}};
  }
  return next;
}

const moveOne =
  (move: (presence: RankedPresence) => Move) =>
  (state: Groups, {payload}: WithPayload<RankedPresence>) =>
    moveMembers(state, [move(payload)]);

/** The sections of the rooms' member lists. A room's metadata brings every one that it can need. */
export const channelGroups = makeReducer<Groups>(makeEmptyObject, {
  [metaTracker.actionTypes.SUCCESS]: makeMergeEntities('channelGroups'),
  [actions.joinedAction.type]: moveOne(presence =>
    presence.entities.groupChatPresences ? toOnline(presence) : toOffline(presence),
  ),
  [actions.connectedAction.type]: moveOne(toOnline),
  [actions.disconnectedAction.type]: moveOne(toOffline),
  [actions.leftAction.type]: moveOne(({result}) => [result, undefined]),
  [actions.batchPresenceUpdate.type]: (state, {payload}: WithPayload<PresenceBatch>) =>
    moveMembers(state, [
      ...payload.connected.map(toOnline),
      ...payload.disconnected.map(toOffline),
    ]),
  ...clearOnReconnect,
  ...removeWithRoom(room => room.channelGroups),
});
