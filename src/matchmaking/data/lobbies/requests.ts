/*
 * Wraps the calls of the lobby API as requests and mutations of the `lobbyV4` domain, and unwraps
 * the lobby from their responses. The reducer stores or clears the lobby after some of them; for
 * others, such as a kick, it waits for the socket event.
 */
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {lobbyApi} from './api';
import type {LobbyRecord} from './types';

/**
 * The service puts the lobby in a `payload` field, which `extractPayload` removes before the
 * reducer sees the result.
 */
type ApiCall<A> = (args: A) => Promise<AxiosResponse<{payload: LobbyRecord}>>;

const createLobbyRequest = <A>(event: string, apiCall: ApiCall<A>) =>
  createRequest('lobbyV4', event, extractPayload<A, LobbyRecord>(apiCall));
const createLobbyMutation = <A>(event: string, apiCall: ApiCall<A>) =>
  createMutation('lobbyV4', event, extractPayload<A, LobbyRecord>(apiCall));

/**
 * The user may be in no lobby. The reducer then stores null, although the type promises a record.
 */
export const getLobbySelf = createLobbyRequest<void>('getLobbySelf', lobbyApi.getLobbySelfV4);
/**
 * The reducer has no handler for this request, so reading a lobby doesn't replace the user's own.
 */
export const getLobby = createLobbyRequest('getLobby', lobbyApi.getLobbyV4);
export const createLobby = createLobbyMutation<void>('createLobby', lobbyApi.createLobbyV4);
export const updateLobby = createLobbyMutation('updateLobby', lobbyApi.updateLobbyV4);
export const leaveLobby = createLobbyMutation('leaveLobby', lobbyApi.leaveLobbyV4);
export const inviteToLobby = createLobbyMutation('inviteToLobby', lobbyApi.inviteToLobbyV4);
export const acceptLobbyInvite = createLobbyMutation(
  'acceptLobbyInvite',
  lobbyApi.acceptLobbyInviteV4,
);
export const retractLobbyInvite = createLobbyMutation(
  'retractLobbyInvite',
  lobbyApi.retractLobbyInviteV4,
);
export const kickFromLobby = createLobbyMutation('kickFromLobby', lobbyApi.kickFromLobbyV4);
export const extendLobbyPublishDeadline = createLobbyMutation(
  'extendLobbyPublishDeadline',
  lobbyApi.extendLobbyPublishDeadlineV4,
);
export const publishLobby = createLobbyMutation('publishLobby', lobbyApi.publishLobbyV4);
