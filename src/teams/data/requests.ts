import type {AxiosResponse} from 'axios';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import * as api from './api';
import type {TeamRecord} from './types';

const DOMAIN = 'teams_next';

type Call<A> = (args: A) => Promise<AxiosResponse>;

const list = <A>(call: Call<A>) => extractPayload<A, TeamRecord[] | null | undefined>(call);
/** The service may answer a write with the changed team, or with anything else. */
const write = <A>(event: string, call: Call<A>) =>
  createMutation<A, TeamRecord | undefined>(DOMAIN, event, extractPayload(call));

export const getTeamV2 = createRequest<{teamId: string}, TeamRecord>(
  DOMAIN,
  'getTeamV2',
  extractRecord(api.getTeamV2),
);
export const getUserTeams = createRequest(DOMAIN, 'getUserTeams', list(api.getUserTeams));
export const getTeams = createRequest(DOMAIN, 'getTeams', list(api.getTeams), {
  defaultOptions: {staleTime: 0},
});

export const createTeam = write('createTeam', api.createTeamV2);
export const deleteTeam = write('deleteTeam', api.deleteTeam);
export const convertTemporaryTeam = write('convertTemporaryTeam', api.convertTemporaryTeam);
export const inviteUserV2 = write('inviteUser', api.inviteUserV2);
export const acceptInviteV2 = write('acceptInvite', api.acceptInviteV2);
export const rejectInvite = write('rejectInvite', api.rejectInviteV2);
export const removeMemberV2 = write('removeMemberV2', api.removeMemberV2);
export const updateMemberRole = write('updateMemberRole', api.updateMemberRole);
export const updateAvatar = write('updateAvatar', api.updateAvatar);
export const updateCover = write('updateCover', api.updateCover);
export const updateSocial = write('updateSocial', api.updateSocial);
export const updateTeam = write('updateTeam', api.updateTeamV2);
