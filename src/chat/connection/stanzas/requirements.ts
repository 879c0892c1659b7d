import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId} from '#/chat/state/ids';
import {sendMessageTracker} from '#/chat/state/messages/sendMessageTracker';
import type {ChatThunk} from '#/chat/state/services';
import {getChild, hasChildNode, type Stanza} from '../xml';

export const requireAuthenticationAction = createAction<WithChannelId>('REQUIRE_AUTHENTICATION');
export const requireRoomMembershipAction = createAction<WithChannelId>('REQUIRE_ROOM_MEMBERSHIP');

/** Creates a test for messages that were rejected with one of these XMPP error conditions. */
const createErrorTest =
  (...conditions: string[]) =>
  ({nodeName, asJson}: Stanza): boolean =>
    nodeName === 'message' &&
    conditions.some(name => hasChildNode(getChild(asJson, 'error'), name));

export const isRegistrationRequiredError = createErrorTest('registration-required');
export const isRoomRequiredError = createErrorTest('room-required');
/**
 * Whether a room rejected a message because the player isn't in it. An empty room responds with
 * `item-not-found`.
 */
export const isNotInRoomError = createErrorTest('not-acceptable', 'item-not-found');

/**
 * Creates a thunk for a rejected message. The thunk dispatches an action that says what the player
 * must do first, for example join the room.
 */
const createRequirementThunk =
  (createRequirementAction: (payload: WithChannelId) => {type: string}) =>
  (id = ''): ChatThunk =>
  (dispatch, getState) => {
    const request = sendMessageTracker.selectRequest(getState(), {id});
    if (request) dispatch(createRequirementAction({channelId: request.to}));
  };

export const requireAuthentication = createRequirementThunk(requireAuthenticationAction);
export const requireRoomMembership = createRequirementThunk(requireRoomMembershipAction);
