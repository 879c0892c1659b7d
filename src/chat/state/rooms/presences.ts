import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {clientTimeNow} from '#/core/time/clock';
import type {ChatThunk} from '../services';
import {connectedAction, disconnectedAction, joinedAction, leftAction} from './actions';
import {determineHighestRoleIdForMember, selectHasMeta, selectRole} from './selectors';
import type {RankedPresence, RoomPresence} from './types';

/** Adds the member's highest role to a presence, because the member list is grouped by role. */
export function rawGroupChatPresenceToPresencePayload(
  presence: RoomPresence,
  getState: () => RootState,
): RankedPresence {
  const {members, channelMemberIds} = presence.entities;
  const roleId = determineHighestRoleIdForMember(getState(), {
    channelId: channelMemberIds.channelId,
    memberRoles: members[presence.result]?.roles ?? [],
  });
  return {...presence, highestRole: selectRole(getState(), {roleId}), timestamp: clientTimeNow()};
}

/**
 * Creates a thunk that updates the store when a member enters or leaves a room. Ignores rooms whose
 * metadata isn't loaded, because the metadata will contain the current members. If the current user
 * leaves a room, the store is always updated.
 */
const hasMetaExecuteDispatch =
  (makeAction: (presence: RankedPresence) => UnknownAction) =>
  (presence: RoomPresence): ChatThunk =>
  (dispatch, getState) => {
    const {channelId, userId} = presence.entities.channelMemberIds;
    const isOwnDeparture = makeAction === leftAction && userId === selectCurrentUserId(getState());
    if (!isOwnDeparture && !selectHasMeta(getState(), {channelId})) return;
    const rankedPresence = rawGroupChatPresenceToPresencePayload(presence, getState);
    dispatch(makeAction(rankedPresence));
  };

export const joined = hasMetaExecuteDispatch(joinedAction);
export const left = hasMetaExecuteDispatch(leftAction);
export const connected = hasMetaExecuteDispatch(connectedAction);
export const disconnected = hasMetaExecuteDispatch(disconnectedAction);
