/*
 * Builds the React hooks that load, change and follow teams. A request hook pairs a request from
 * `requests.ts` with a selector for its result in the store, and an event hook wraps a socket
 * action from `events.ts`. The hooks are created once, when the module loads, and not inside
 * components.
 */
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

/**
 * The selector has to fit the result of the request: this one is for a single team, the next one
 * for a list.
 */
const selectTeamByRequest = createSelectEntityByRequest<TeamRecord>();
const selectTeamsByRequest = createSelectEntityListByRequest<TeamRecord>();
/**
 * Fixes the selector to the one for a single team, which suits `getTeamV2` and the mutations. `A`
 * and `R` are inferred from the request, so each hook keeps its argument type.
 */
const createDispatchableHook = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectTeamByRequest);

/**
 * Uses the same request as `useDispatchableGetTeamV2`. The two hooks differ only in the factory
 * that creates them.
 */
export const useGetTeamV2 = createUseRequestHook(requests.getTeamV2, selectTeamByRequest);
export const useGetTeams = createUseRequestHook(requests.getTeams, selectTeamsByRequest);
/**
 * Loads in steps, which fits a query with `limit` and `offset`. `getTeams` takes a fixed list of
 * ids instead.
 */
export const useGetUserTeams = createUseLoadMoreRequestHook(
  requests.getUserTeams,
  selectTeamsByRequest,
);
/**
 * Calls the factory directly, because `createDispatchableHook` would select a single team.
 */
export const useDispatchableGetTeams = createUseDispatchableRequestHook(
  requests.getTeams,
  selectTeamsByRequest,
);
export const useDispatchableGetTeamV2 = createDispatchableHook(requests.getTeamV2);

/**
 * The awaited result can be undefined, because `createTeamMutation` allows for a response without
 * a team. Callers need to check it before they read fields such as `guid`.
 */
export const useCreateTeam = createDispatchableHook(requests.createTeam);
export const useDeleteTeam = createDispatchableHook(requests.deleteTeam);
export const useConvertTemporaryTeam = createDispatchableHook(requests.convertTemporaryTeam);
export const useUpdateTeam = createDispatchableHook(requests.updateTeam);
export const useUpdateAvatar = createDispatchableHook(requests.updateAvatar);
export const useUpdateCover = createDispatchableHook(requests.updateCover);
export const useUpdateSocial = createDispatchableHook(requests.updateSocial);
export const useInviteUser = createDispatchableHook(requests.inviteUserV2);
export const useAcceptInvite = createDispatchableHook(requests.acceptInviteV2);
export const useRejectInvite = createDispatchableHook(requests.rejectInvite);
export const useUpdateMemberRole = createDispatchableHook(requests.updateMemberRole);
export const useRemoveMemberV2 = createDispatchableHook(requests.removeMemberV2);

/**
 * This hook and those up to `useTeamDisbanded` wrap actions that need a `teamId`.
 */
export const useTeamUpdated = createUseSocketActionHook(events.teamUpdated);
export const useTeamRolesUpdated = createUseSocketActionHook(events.teamRolesUpdated);
export const useTeamMemberInvited = createUseSocketActionHook(events.teamMemberInvited);
export const useTeamMemberAccepted = createUseSocketActionHook(events.teamMemberAccepted);
export const useTeamMemberRejected = createUseSocketActionHook(events.teamMemberRejected);
export const useTeamMemberQuit = createUseSocketActionHook(events.teamMemberQuit);
export const useTeamMemberKicked = createUseSocketActionHook(events.teamMemberKicked);
export const useTeamDisbanded = createUseSocketActionHook(events.teamDisbanded);
/**
 * From here on, the actions need a `userId` instead, because their channel belongs to the user and
 * covers all of that user's teams.
 */
export const useUserTeamUpdated = createUseSocketActionHook(events.userTeamUpdated);
export const useUserTeamMemberInvited = createUseSocketActionHook(events.userTeamMemberInvited);
export const useUserTeamMemberKicked = createUseSocketActionHook(events.userTeamMemberKicked);
export const useUserTeamDisbanded = createUseSocketActionHook(events.userTeamDisbanded);
