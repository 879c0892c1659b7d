import {createAction} from '@reduxjs/toolkit';
import type {OfChannel} from '#/chat/state/ids';
import {sendMessageTracker} from '#/chat/state/messages/tracker';
import type {ChatCommand} from '#/chat/state/services';
import {child, type Stanza} from '../xml';

export const requireAuthenticationAction = createAction<OfChannel>('REQUIRE_AUTHENTICATION');
export const requireRoomMembershipAction = createAction<OfChannel>('REQUIRE_ROOM_MEMBERSHIP');

const isErrorOf =
  (condition: string) =>
  ({nodeName, asJson}: Stanza): boolean =>
    nodeName === 'message' && Boolean(child(asJson, 'error')?.[condition]);

export const isRegistrationRequiredError = isErrorOf('registration-required');
export const isRoomRequiredError = isErrorOf('room-required');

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
