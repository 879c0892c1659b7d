import {makeChannelId as makeUserChannelId} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const lobbyChannelPrefix = 'lobby';
export const makeLobbyChannelId = makeChannelIdMaker(lobbyChannelPrefix);

const userEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({userId}: {userId: string}) => ({
    channel: makeUserChannelId(userId),
    event,
  }));

/** `currentUserId` reaches the reducer, which has to know when an event is about the user. */
const lobbyEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({lobbyId}: {lobbyId: string; currentUserId?: string}) => ({
    channel: makeLobbyChannelId(lobbyId),
    event,
  }));

const E = SocketEvents;

export const lobbyCreated = userEvent('lobbyCreated', E.PURE_LOBBY_CREATED);
export const lobbyInviteAccepted = userEvent('lobbyInviteAccepted', E.PURE_LOBBY_INVITE_ACCEPTED);
export const lobbyUpdated = lobbyEvent('lobbyUpdated', E.PURE_LOBBY_UPDATED);
export const lobbyDisbanded = lobbyEvent('lobbyDisbanded', E.PURE_LOBBY_DISBANDED);
export const lobbyMemberLeft = lobbyEvent('lobbyMemberLeft', E.PURE_LOBBY_MEMBER_LEFT);
export const lobbyMembersKicked = lobbyEvent('lobbyMembersKicked', E.PURE_LOBBY_MEMBERS_KICKED);
export const lobbyMembersInvited = lobbyEvent('lobbyMembersInvited', E.PURE_LOBBY_MEMBERS_INVITED);
export const lobbyMembersRejected = lobbyEvent(
  'lobbyMembersRejected',
  E.PURE_LOBBY_MEMBERS_REJECTED,
);
export const lobbyMemberRetracted = lobbyEvent(
  'lobbyMemberRetracted',
  E.PURE_LOBBY_MEMBER_RETRACTED,
);
export const lobbyMemberAccepted = lobbyEvent('lobbyMemberAccepted', E.PURE_LOBBY_MEMBER_ACCEPTED);
export const lobbyOwnerChanged = lobbyEvent('lobbyOwnerChanged', E.PURE_LOBBY_OWNER_CHANGED);
export const lobbyPublished = lobbyEvent('lobbyPublished', E.PURE_LOBBY_PUBLISHED);
export const lobbyUnpublished = lobbyEvent('lobbyUnpublished', E.PURE_LOBBY_UNPUBLISHED);
