import {createAction} from '@reduxjs/toolkit';
import type {WithChannelId} from '#/chat/state/ids';
import {sendMessageTracker} from '#/chat/state/messages/tracker';
import type {ChatThunk} from '#/chat/state/services';
import {getChild, hasChildNode, type Stanza} from '../xml';

export const requireAuthenticationAction = createAction<WithChannelId>('REQUIRE_AUTHENTICATION');
export const requireRoomMembershipAction = createAction<WithChannelId>('REQUIRE_ROOM_MEMBERSHIP');

const isErrorOf =
  (...conditions: string[]) =>
  ({nodeName, asJson}: Stanza): boolean =>
    nodeName === 'message' &&
    conditions.some(name => hasChildNode(getChild(asJson, 'error'), name));

export const isRegistrationRequiredError = isErrorOf('registration-required');
export const isRoomRequiredError = isErrorOf('room-required');
/** The answer to whoever writes into a room from outside, also if nobody is in it any more. */
export const isNotInRoomError = isErrorOf('not-acceptable', 'item-not-found');

/** Tells what the server demands before it takes the one-to-one message of this id. */
const makeDemand =
  (create: (payload: WithChannelId) => {type: string}) =>
  (id = ''): ChatThunk =>
  (dispatch, getState) => {
    const request = sendMessageTracker.selectRequest(getState(), {id});
    if (request) dispatch(create({channelId: request.to}));
  };

export const requireAuthentication = makeDemand(requireAuthenticationAction);
export const requireRoomMembership = makeDemand(requireRoomMembershipAction);
