import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import type {TeamRecord} from './types';

const team = createSelectEntityByRequest<TeamRecord>();
const teams = createSelectEntityListByRequest<TeamRecord>();
const dispatchable = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, team);

export const useGetTeamV2 = createUseRequestHook(requests.getTeamV2, team);
export const useGetTeams = createUseRequestHook(requests.getTeams, teams);
export const useGetUserTeams = createUseLoadMoreRequestHook(requests.getUserTeams, teams);
export const useDispatchableGetTeams = createUseDispatchableRequestHook(requests.getTeams, teams);
export const useDispatchableGetTeamV2 = dispatchable(requests.getTeamV2);

export const useCreateTeam = dispatchable(requests.createTeam);
export const useDeleteTeam = dispatchable(requests.deleteTeam);
export const useConvertTemporaryTeam = dispatchable(requests.convertTemporaryTeam);
export const useUpdateTeam = dispatchable(requests.updateTeam);
export const useUpdateAvatar = dispatchable(requests.updateAvatar);
export const useUpdateCover = dispatchable(requests.updateCover);
export const useUpdateSocial = dispatchable(requests.updateSocial);
export const useInviteUser = dispatchable(requests.inviteUserV2);
export const useAcceptInvite = dispatchable(requests.acceptInviteV2);
export const useRejectInvite = dispatchable(requests.rejectInvite);
export const useUpdateMemberRole = dispatchable(requests.updateMemberRole);
export const useRemoveMemberV2 = dispatchable(requests.removeMemberV2);

export const useTeamUpdated = createUseSocketActionHook(events.teamUpdated);
export const useTeamRolesUpdated = createUseSocketActionHook(events.teamRolesUpdated);
export const useTeamMemberInvited = createUseSocketActionHook(events.teamMemberInvited);
export const useTeamMemberAccepted = createUseSocketActionHook(events.teamMemberAccepted);
export const useTeamMemberRejected = createUseSocketActionHook(events.teamMemberRejected);
export const useTeamMemberQuit = createUseSocketActionHook(events.teamMemberQuit);
export const useTeamMemberKicked = createUseSocketActionHook(events.teamMemberKicked);
export const useTeamDisbanded = createUseSocketActionHook(events.teamDisbanded);
export const useUserTeamUpdated = createUseSocketActionHook(events.userTeamUpdated);
export const useUserTeamMemberInvited = createUseSocketActionHook(events.userTeamMemberInvited);
export const useUserTeamMemberKicked = createUseSocketActionHook(events.userTeamMemberKicked);
export const useUserTeamDisbanded = createUseSocketActionHook(events.userTeamDisbanded);
