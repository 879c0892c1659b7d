/*
 * Turns the API calls for teams into store requests, from which `hooks.ts` builds its hooks. Each
 * call is wrapped so that the store receives the team data and not the whole axios response. The
 * wrappers differ in what they allow when that data is missing.
 */
import type {AxiosResponse} from 'axios';
import {isRecord} from '#/core/records';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import * as api from './api';
import type {TeamRecord} from './types';

/**
 * `events.ts` and `selectors.ts` use the same string, so a change has to be made in all three
 * places.
 */
const DOMAIN = 'teams_next';

type ApiCall<A> = (args: A) => Promise<AxiosResponse>;

/**
 * The type keeps null and undefined possible. Unlike `getUserTeams`, nothing here replaces a
 * missing list with an empty one.
 */
const extractTeams = <A>(call: ApiCall<A>) =>
  extractPayload<A, TeamRecord[] | null | undefined>(call);
/**
 * Creates a request that changes a team. The result is undefined if the response doesn't contain
 * the changed team.
 */
const createTeamMutation = <A>(event: string, call: ApiCall<A>) =>
  createMutation<A, TeamRecord | undefined>(DOMAIN, event, extractPayload(call));

/**
 * The result type has no undefined, unlike that of the mutations, so this uses `extractRecord`.
 */
export const getTeamV2 = createRequest<{teamId: string}, TeamRecord>(
  DOMAIN,
  'getTeamV2',
  extractRecord(api.getTeamV2),
);
export const getUserTeams = createRequest(
  DOMAIN,
  'getUserTeams',
  async (query: api.UserTeamsQuery): Promise<TeamRecord[] | undefined> => {
    // A body of `{payload: null}` or `{}` gives an empty list, while a body that isn't a record
    // gives undefined. Callers can thus tell "no teams" from "no answer".
    const {data} = await api.getUserTeams(query);
    // Services may omit an empty list, but a response without a body isn't a list.
    return isRecord(data) ? ((data.payload as TeamRecord[] | null | undefined) ?? []) : undefined;
  },
);
export const getTeams = createRequest(DOMAIN, 'getTeams', extractTeams(api.getTeams), {
  defaultOptions: {staleTime: 0},
});

export const createTeam = createTeamMutation('createTeam', api.createTeamV2);
export const deleteTeam = createTeamMutation('deleteTeam', api.deleteTeam);
export const convertTemporaryTeam = createTeamMutation(
  'convertTemporaryTeam',
  api.convertTemporaryTeam,
);
/**
 * The event name is independent of the export: it is `inviteUser` here, whereas `removeMemberV2`
 * keeps its suffix.
 */
export const inviteUserV2 = createTeamMutation('inviteUser', api.inviteUserV2);
export const acceptInviteV2 = createTeamMutation('acceptInvite', api.acceptInviteV2);
export const rejectInvite = createTeamMutation('rejectInvite', api.rejectInviteV2);
export const removeMemberV2 = createTeamMutation('removeMemberV2', api.removeMemberV2);
export const updateMemberRole = createTeamMutation('updateMemberRole', api.updateMemberRole);
export const updateAvatar = createTeamMutation('updateAvatar', api.updateAvatar);
export const updateCover = createTeamMutation('updateCover', api.updateCover);
export const updateSocial = createTeamMutation('updateSocial', api.updateSocial);
export const updateTeam = createTeamMutation('updateTeam', api.updateTeamV2);
