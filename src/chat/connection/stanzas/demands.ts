import {createAction} from '@reduxjs/toolkit';
import type {OfChannel} from '#/chat/state/ids';
import {sendMessageTracker} from '#/chat/state/messages/tracker';
import type {ChatCommand} from '#/chat/state/services';
import {child, has, type Stanza} from '../xml';

export const requireAuthenticationAction = createAction<OfChannel>('REQUIRE_AUTHENTICATION');
export const requireRoomMembershipAction = createAction<OfChannel>('REQUIRE_ROOM_MEMBERSHIP');

const isErrorOf =
  (...conditions: string[]) =>
  ({nodeName, asJson}: Stanza): boolean =>
    nodeName === 'message' && conditions.some(name => has(child(asJson, 'error'), name));

export const isRegistrationRequiredError = isErrorOf('registration-required');
export const isRoomRequiredError = isErrorOf('room-required');
/** The answer to whoever writes into a room from outside, also if nobody is in it any more. */
export const isNotInRoomError = isErrorOf('not-acceptable', 'item-not-found');

/** Tells what the server demands before it takes the one-to-one message of this id. */
const makeDemand =
  (create: (payload: OfChannel) => {type: string}) =>
  (id = ''): ChatCommand =>
  (dispatch, getState) => {
    const request = sendMessageTracker.selectRequest(getState(), {id});
    if (request) dispatch(create({channelId: request.to}));
  };

export const requireAuthentication = makeDemand(requireAuthenticationAction);
export const requireRoomMembership = makeDemand(requireRoomMembershipAction);
