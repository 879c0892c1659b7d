import type {AxiosResponse} from 'axios';
import {createRequest} from '#/core/requests/createRequest';
import type {RequestOptions} from '#/core/requests/types';
import {extractPayload} from '#/core/rest/extract';
import {lobbyApi} from './api';
import type {LobbyRecord} from './types';

const request = <A>(
  event: string,
  call: (args: A) => Promise<AxiosResponse<{payload: LobbyRecord}>>,
  defaultOptions: RequestOptions = {force: true},
) =>
  createRequest<A, LobbyRecord>('lobbyV4', event, extractPayload<A, LobbyRecord>(call), {
    defaultOptions,
  });

export const getLobbySelf = request<void>('getLobbySelf', lobbyApi.getLobbySelfV4, {});
export const getLobby = request('getLobby', lobbyApi.getLobbyV4, {});
export const createLobby = request<void>('createLobby', lobbyApi.createLobbyV4);
export const updateLobby = request('updateLobby', lobbyApi.updateLobbyV4);
export const leaveLobby = request('leaveLobby', lobbyApi.leaveLobbyV4);
export const inviteToLobby = request('inviteToLobby', lobbyApi.inviteToLobbyV4);
export const acceptLobbyInvite = request('acceptLobbyInvite', lobbyApi.acceptLobbyInviteV4);
export const retractLobbyInvite = request('retractLobbyInvite', lobbyApi.retractLobbyInviteV4);
export const kickFromLobby = request('kickFromLobby', lobbyApi.kickFromLobbyV4);
export const extendLobbyPublishDeadline = request(
  'extendLobbyPublishDeadline',
  lobbyApi.extendLobbyPublishDeadlineV4,
);
export const publishLobby = request('publishLobby', lobbyApi.publishLobbyV4);
