import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import {lobbyApi} from './api';
import type {LobbyRecord} from './types';

type Call<A> = (args: A) => Promise<AxiosResponse<{payload: LobbyRecord}>>;

const request = <A>(event: string, call: Call<A>) =>
  createRequest('lobbyV4', event, extractPayload<A, LobbyRecord>(call));
const write = <A>(event: string, call: Call<A>) =>
  createMutation('lobbyV4', event, extractPayload<A, LobbyRecord>(call));

export const getLobbySelf = request<void>('getLobbySelf', lobbyApi.getLobbySelfV4);
export const getLobby = request('getLobby', lobbyApi.getLobbyV4);
export const createLobby = write<void>('createLobby', lobbyApi.createLobbyV4);
export const updateLobby = write('updateLobby', lobbyApi.updateLobbyV4);
export const leaveLobby = write('leaveLobby', lobbyApi.leaveLobbyV4);
export const inviteToLobby = write('inviteToLobby', lobbyApi.inviteToLobbyV4);
export const acceptLobbyInvite = write('acceptLobbyInvite', lobbyApi.acceptLobbyInviteV4);
export const retractLobbyInvite = write('retractLobbyInvite', lobbyApi.retractLobbyInviteV4);
export const kickFromLobby = write('kickFromLobby', lobbyApi.kickFromLobbyV4);
export const extendLobbyPublishDeadline = write(
  'extendLobbyPublishDeadline',
  lobbyApi.extendLobbyPublishDeadlineV4,
);
export const publishLobby = write('publishLobby', lobbyApi.publishLobbyV4);
