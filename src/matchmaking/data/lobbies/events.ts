import {makeChannelId as makeUserChannelId} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const lobbyChannelPrefix = 'lobby';
export const makeLobbyChannelId = makeChannelIdMaker(lobbyChannelPrefix);

const createUserEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({userId}: {userId: string}) => ({
    channel: makeUserChannelId(userId),
    event,
  }));

/**
 * Creates an event of a lobby's channel. Subscribers can also pass `currentUserId`. The channel
 * doesn't depend on this id, but the reducer needs it to detect events about the signed-in user.
 */
const createLobbyEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({lobbyId}: {lobbyId: string; currentUserId?: string}) => ({
    channel: makeLobbyChannelId(lobbyId),
    event,
  }));

const E = SocketEvents;

export const lobbyCreated = createUserEvent('lobbyCreated', E.PURE_LOBBY_CREATED);
export const lobbyInviteAccepted = createUserEvent(
  'lobbyInviteAccepted',
  E.PURE_LOBBY_INVITE_ACCEPTED,
);
export const lobbyUpdated = createLobbyEvent('lobbyUpdated', E.PURE_LOBBY_UPDATED);
export const lobbyDisbanded = createLobbyEvent('lobbyDisbanded', E.PURE_LOBBY_DISBANDED);
export const lobbyMemberLeft = createLobbyEvent('lobbyMemberLeft', E.PURE_LOBBY_MEMBER_LEFT);
export const lobbyMembersKicked = createLobbyEvent(
  'lobbyMembersKicked',
  E.PURE_LOBBY_MEMBERS_KICKED,
);
export const lobbyMembersInvited = createLobbyEvent(
  'lobbyMembersInvited',
  E.PURE_LOBBY_MEMBERS_INVITED,
);
export const lobbyMembersRejected = createLobbyEvent(
  'lobbyMembersRejected',
  E.PURE_LOBBY_MEMBERS_REJECTED,
);
export const lobbyMemberRetracted = createLobbyEvent(
  'lobbyMemberRetracted',
  E.PURE_LOBBY_MEMBER_RETRACTED,
);
export const lobbyMemberAccepted = createLobbyEvent(
  'lobbyMemberAccepted',
  E.PURE_LOBBY_MEMBER_ACCEPTED,
);
export const lobbyOwnerChanged = createLobbyEvent('lobbyOwnerChanged', E.PURE_LOBBY_OWNER_CHANGED);
export const lobbyPublished = createLobbyEvent('lobbyPublished', E.PURE_LOBBY_PUBLISHED);
export const lobbyUnpublished = createLobbyEvent('lobbyUnpublished', E.PURE_LOBBY_UNPUBLISHED);
