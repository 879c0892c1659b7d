/*
 * Builds the socket actions for a lobby's life, on two kinds of channel. A created lobby and an
 * accepted invitation arrive on the user's own channel, while the other events arrive on the
 * channel of one lobby, so a subscriber needs that lobby's id first. The `lobbyV4` reducer
 * registers its handlers under the `dataActionType` of these actions.
 */
import {makeChannelId as makeUserChannelId} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const lobbyChannelPrefix = 'lobby';
export const makeLobbyChannelId = makeChannelIdMaker(lobbyChannelPrefix);

/**
 * The channel depends on the user's id alone, so these events can reach a user who isn't in a
 * lobby yet.
 */
const createUserEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({userId}: {userId: string}) => ({
    channel: makeUserChannelId(userId),
    event,
  }));

/**
 * Creates the actions for an event in a lobby's channel. `currentUserId` isn't part of the
 * channel's name. Subscribers pass it so that the reducer can detect events about the signed-in
 * user.
 */
const createLobbyEvent = (name: string, event: string) =>
  createSocketAction('lobbyV4', name, ({lobbyId}: {lobbyId: string; currentUserId?: string}) => ({
    channel: makeLobbyChannelId(lobbyId),
    event,
  }));

/**
 * The payload holds a whole lobby, which the reducer stores in place of the present one.
 */
export const lobbyCreated = createUserEvent('lobbyCreated', SocketEvents.PURE_LOBBY_CREATED);
export const lobbyInviteAccepted = createUserEvent(
  'lobbyInviteAccepted',
  SocketEvents.PURE_LOBBY_INVITE_ACCEPTED,
);
export const lobbyUpdated = createLobbyEvent('lobbyUpdated', SocketEvents.PURE_LOBBY_UPDATED);
export const lobbyDisbanded = createLobbyEvent('lobbyDisbanded', SocketEvents.PURE_LOBBY_DISBANDED);
/**
 * Subscribe with `currentUserId` here and for `lobbyMembersKicked`. Without it, the reducer would
 * only take the user off the member list and keep the lobby that they have left.
 */
export const lobbyMemberLeft = createLobbyEvent(
  'lobbyMemberLeft',
  SocketEvents.PURE_LOBBY_MEMBER_LEFT,
);
export const lobbyMembersKicked = createLobbyEvent(
  'lobbyMembersKicked',
  SocketEvents.PURE_LOBBY_MEMBERS_KICKED,
);
export const lobbyMembersInvited = createLobbyEvent(
  'lobbyMembersInvited',
  SocketEvents.PURE_LOBBY_MEMBERS_INVITED,
);
export const lobbyMembersRejected = createLobbyEvent(
  'lobbyMembersRejected',
  SocketEvents.PURE_LOBBY_MEMBERS_REJECTED,
);
export const lobbyMemberRetracted = createLobbyEvent(
  'lobbyMemberRetracted',
  SocketEvents.PURE_LOBBY_MEMBER_RETRACTED,
);
export const lobbyMemberAccepted = createLobbyEvent(
  'lobbyMemberAccepted',
  SocketEvents.PURE_LOBBY_MEMBER_ACCEPTED,
);
export const lobbyOwnerChanged = createLobbyEvent(
  'lobbyOwnerChanged',
  SocketEvents.PURE_LOBBY_OWNER_CHANGED,
);
export const lobbyPublished = createLobbyEvent('lobbyPublished', SocketEvents.PURE_LOBBY_PUBLISHED);
export const lobbyUnpublished = createLobbyEvent(
  'lobbyUnpublished',
  SocketEvents.PURE_LOBBY_UNPUBLISHED,
);
