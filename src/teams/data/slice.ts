import {current, type Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn, shallowMerge} from '#/core/records';
import {storeList, storeOne, type WriteEntity} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setRequestError,
  storeEntity,
} from '#/core/requests/createDomain';
import {
  type EntitiesState,
  type FailedAction,
  RequestStatus,
  type SucceededAction,
} from '#/core/requests/types';
import {getErrorMessage, isApiError, isNotFound} from '#/core/rest/errors';
import type {UserTeamsQuery} from './api';
import * as events from './events';
import * as requests from './requests';
import {type TeamMemberEntry, type TeamRecord, TeamStatus} from './types';

interface TeamsState extends EntitiesState<TeamRecord> {
  /**
   * The changes to a team while the app is fetching it, by team ID. They are applied again to the
   * response, because it might be older.
   */
  newerChanges: Record<string, TeamChange[]>;
}
type State = Draft<TeamsState>;
type TeamChange =
  {fields: Partial<TeamRecord>} | {event: keyof typeof MEMBER_REDUCERS; user: {guid: string}};
type MemberListKey = 'members' | 'pending_members';

interface SocketEventAction<P> {
  payload?: P;
  meta: {teamId?: string};
}

function omitTypeField<T extends object>(payload: T): T {
  const {'@type': _, ...record} = payload as T & {'@type'?: string};
  return record as T;
}

/** Adds missing lists. Events omit empty lists, and some events also omit the members' IDs. */
export function setDefaultTeamFields(team: TeamRecord): TeamRecord {
  const members = team.members ?? [];
  const pending_members = team.pending_members ?? [];
  return {
    ...team,
    officers: team.officers ?? [],
    members,
    members_ids: team.members_ids ?? members.map(({guid}) => guid),
    pending_members,
    pending_members_ids: team.pending_members_ids ?? pending_members.map(({guid}) => guid),
  };
}

function addToMemberList(team: TeamRecord, list: MemberListKey, user: TeamMemberEntry): void {
  const entries = team[list] ?? [];
  if (!entries.some(({guid}) => guid === user.guid)) team[list] = [...entries, user];
  team[`${list}_ids`] = addIds(team[`${list}_ids`], [user.guid]);
}

function removeFromMemberList(team: TeamRecord, list: MemberListKey, userId: string): void {
  team[list] = (team[list] ?? []).filter(({guid}) => guid !== userId);
  team[`${list}_ids`] = removeIds(team[`${list}_ids`], [userId]);
}

function removeFromTeam(team: TeamRecord, userId: string): void {
  removeFromMemberList(team, 'members', userId);
  removeFromMemberList(team, 'pending_members', userId);
}

/** How a team changes when a player is invited to it, joins it or leaves it. */
const MEMBER_REDUCERS = {
  invited: (team: TeamRecord, user: TeamMemberEntry) =>
    addToMemberList(team, 'pending_members', user),
  rejected: (team: TeamRecord, {guid}: TeamMemberEntry) =>
    removeFromMemberList(team, 'pending_members', guid),
  left: (team: TeamRecord, {guid}: TeamMemberEntry) => removeFromTeam(team, guid),
  /**
   * The signed-in user has invited a player. The response doesn't contain the player's nickname, so
   * only the ID is added until the event for the invite arrives.
   */
  inviteSent(team: TeamRecord, {guid}: TeamMemberEntry) {
    if (!team.members_ids?.includes(guid))
      team.pending_members_ids = addIds(team.pending_members_ids, [guid]);
  },
  accepted(team: TeamRecord, user: TeamMemberEntry) {
    removeFromMemberList(team, 'pending_members', user.guid);
    addToMemberList(team, 'members', user);
    // A removed officer might still be in `officers`, but must not get the role back when
    // rejoining.
    team.officers = removeIds(team.officers, [user.guid]);
  },
};

function applyChange(team: TeamRecord, change: TeamChange): void {
  if ('fields' in change) shallowMerge(team, change.fields);
  else MEMBER_REDUCERS[change.event](team, change.user as TeamMemberEntry);
}

/** Remembers a change if the team is being fetched, so that an older response doesn't undo it. */
const addNewerChange = (state: State, id: string | undefined, change: TeamChange) =>
  getOwn(state.newerChanges, id)?.push(change);

const createMemberEventReducer =
  (event: keyof typeof MEMBER_REDUCERS) =>
  (state: State, {payload, meta: {teamId}}: SocketEventAction<{user?: TeamMemberEntry}>) => {
    if (!payload?.user?.guid) return;
    const change = {event, user: omitTypeField(payload.user)};
    addNewerChange(state, teamId, change);
    const team = getOwn(state.entities, teamId);
    if (!team) return;
    trackChange(state, teamId);
    applyChange(team, change);
  };

function replaceTeam(state: State, {payload}: SocketEventAction<TeamRecord>): void {
  if (!payload?.guid) return;
  const team = setDefaultTeamFields(omitTypeField(payload));
  addNewerChange(state, payload.guid, {fields: team});
  trackChange(state, payload.guid);
  storeEntity(state, payload.guid, team);
}

function removeTeam(state: State, id?: string): void {
  if (!id) return;
  trackChange(state, id);
  delete state.entities[id];
  delete state.newerChanges[id];
}

const removeDisbandedTeam = (state: State, {meta}: SocketEventAction<unknown>) =>
  removeTeam(state, meta.teamId);

/** Merges a team from a list into the stored team, because lists omit some of a team's fields. */
const mergeListedTeam: WriteEntity<TeamRecord> = (state, id, team, isOutdated) => {
  if (isOutdated) return;
  const storedTeam = getOwn(state.entities, id);
  if (storedTeam) shallowMerge(storedTeam, team);
  else storeEntity(state, id, team);
};

/**
 * Stores an error with the server's message. If the response has no message, the stored message is
 * empty.
 */
function storeServerMessage(state: State, action: FailedAction): void {
  const error = action.payload;
  setRequestError(state, action, isApiError(error) ? new Error(getErrorMessage(error, '')) : error);
}

/**
 * Stores the changed team from the response. An outdated response could undo later changes, so only
 * the uploaded picture is taken from it.
 */
function storeChangedTeam(
  state: State,
  action: SucceededAction<unknown, TeamRecord | undefined>,
  picture?: 'avatar' | 'cover',
): void {
  storeOne<TeamRecord, unknown>('guid', (_, id, team, isOutdated) => {
    const storedTeam = getOwn(state.entities, id);
    if (!isOutdated) {
      addNewerChange(state, id, {fields: team});
      storeEntity(state, id, team);
    } else if (storedTeam && picture) {
      addNewerChange(state, id, {fields: {[picture]: team[picture]}});
      storedTeam[picture] = team[picture];
    }
  })(state, action);
}

type TeamMemberAction = SucceededAction<{id: string; userId: string}, TeamRecord | undefined>;

/**
 * Creates reducers for a request that invites a player to a team or removes a member. The reducers
 * also change the stored team themselves, because the response might be outdated or lack the team.
 */
const createMemberMutationReducers = (event: keyof typeof MEMBER_REDUCERS) => ({
  success(state: State, action: TeamMemberAction): void {
    storeChangedTeam(state, action);
    const {id, userId} = action.meta.request.args;
    const change = {event, user: {guid: userId}};
    addNewerChange(state, id, change);
    trackChange(state, id);
    const storedTeam = getOwn(state.entities, id);
    if (!storedTeam) return;
    // Copy the team. The stored object can be the response itself, which must not be mutated.
    const team = {...storedTeam};
    applyChange(team, change);
    state.entities[id] = team;
  },
  failure: defaultFailureHandler,
});

/**
 * Combines the loaded pages of a user's teams, and returns the IDs of all teams. Returns undefined
 * if a page is missing, if the pages weren't loaded in order, or if a team has changed since.
 */
function getAllUserTeamIds(state: State, args: UserTeamsQuery): string[] | undefined {
  const {limit} = args;
  if (!limit) return undefined;
  const {changeCount, atRequestStart} = state.changeTracking;
  const ids: string[] = [];
  let previousRequestTime = 0;
  for (let offset = 0; ; offset += limit) {
    const {requestId} = requests.getUserTeams.getRequestIdAndPagination({...args, offset});
    const {status, result, lastRequested} = state.requests[requestId] ?? {};
    const requestTime = lastRequested ?? 0;
    const isLoadedInOrder = status === RequestStatus.Loaded && requestTime >= previousRequestTime;
    // A later change might have moved a team to another page of the list, so that none of the
    // loaded pages contains the team.
    const hasChangedSince = changeCount !== atRequestStart[requestId];
    if (!isLoadedInOrder || hasChangedSince || !Array.isArray(result)) return undefined;
    ids.push(...result);
    if (result.length < limit) return ids;
    previousRequestTime = requestTime;
  }
}

const getListedTeamIds = (state: State): string[] =>
  Object.values(state.requests).flatMap(({result}) => (Array.isArray(result) ? result : []));

/**
 * Removes the user from stored teams that are missing from the complete list of the user's teams.
 * The user has left these teams, or they were deleted, but the app might have missed the event.
 */
function removeUserFromUnlistedTeams(
  state: State,
  {userId, ...query}: UserTeamsQuery,
  previouslyListedIds: string[],
): void {
  const listedIds = getAllUserTeamIds(state, {userId, ...query});
  if (!listedIds) return;
  for (const team of Object.values(state.entities)) {
    const isMissing = !listedIds.includes(team.guid) && (!query.game || team.game === query.game);
    // The platform might never list the temporary teams of tournaments.
    const canBeListed =
      team.status !== TeamStatus.Temporary || previouslyListedIds.includes(team.guid);
    if (isMissing && canBeListed && team.members_ids?.includes(userId))
      removeFromTeam(team, userId);
  }
}

const mergeListedTeams = storeList<TeamRecord, UserTeamsQuery>('guid', mergeListedTeam);

const initialState: TeamsState = {...createEntitiesState(), newerChanges: {}};

export const teams_next = createDomain('teams_next', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getTeamV2, {
    request: (state, {meta}) =>
      setOwn<TeamChange[]>(state.newerChanges, meta.request.args.teamId, []),
    success(state, action) {
      const {teamId} = action.meta.request.args;
      const changes = getOwn(state.newerChanges, teamId);
      // If `changes` is missing, the team was deleted while the request was in flight.
      if (!changes) return;
      storeOne<TeamRecord, unknown>('guid', (_, id, response) => {
        const team = {...response};
        for (const change of current(changes)) applyChange(team, change);
        storeEntity(state, id, team);
      })(state, action);
      delete state.newerChanges[teamId];
    },
    failure(state, action) {
      const {teamId} = action.meta.request.args;
      delete state.newerChanges[teamId];
      if (isNotFound(action.payload)) removeTeam(state, teamId);
      // Store the whole error, so that the page can distinguish a missing team from a temporary
      // failure.
      defaultFailureHandler(state, action);
    },
  })
  .addRequest(requests.getTeams, {success: storeList('guid')})
  .addRequest(requests.getUserTeams, {
    success(state, action) {
      // A response without a body doesn't prove that the user has left all teams.
      if (!action.payload) return;
      const previouslyListedIds = getListedTeamIds(state);
      mergeListedTeams(state, action);
      removeUserFromUnlistedTeams(state, action.meta.request.args, previouslyListedIds);
    },
  })
  .addRequest(requests.createTeam, {
    success(state, action) {
      storeOne<TeamRecord, unknown>('guid')(state, action);
      trackChange(state, action.payload?.guid);
    },
    failure: storeServerMessage,
  })
  .addRequest(requests.convertTemporaryTeam, {
    success(state, {payload}) {
      if (!payload) return;
      storeEntity(state, payload.guid, payload);
      trackChange(state, payload.guid);
    },
    failure: storeServerMessage,
  })
  .addRequest(requests.inviteUserV2, createMemberMutationReducers('inviteSent'))
  .addRequest(requests.acceptInviteV2, {
    success(state, action) {
      storeChangedTeam(state, action);
      trackChange(state, action.meta.request.args.id);
    },
  })
  .addRequest(requests.rejectInvite, {success: storeChangedTeam})
  // Update the store without waiting for the event. Players who leave a team also leave its screen,
  // and the app then no longer receives the team's events.
  .addRequest(requests.removeMemberV2, createMemberMutationReducers('left'))
  .addRequest(requests.updateMemberRole, {
    success: storeChangedTeam,
    failure: defaultFailureHandler,
  })
  .addRequest(requests.updateAvatar, {
    success: (state, action) => storeChangedTeam(state, action, 'avatar'),
  })
  .addRequest(requests.updateCover, {
    success: (state, action) => storeChangedTeam(state, action, 'cover'),
  })
  .addRequest(requests.updateTeam, {
    success: storeChangedTeam,
    failure: defaultFailureHandler,
  })
  .addRequest(requests.updateSocial, {
    success: storeOne('guid', (state, id, response) => {
      const {facebook, twitter, youtube, website} = response;
      const team = getOwn(state.entities, id);
      if (team) shallowMerge(team, {facebook, twitter, youtube, website});
    }),
  })
  .addRequest(requests.deleteTeam, {
    success: (state, {meta}) => removeTeam(state, meta.request.args.id),
    failure: defaultFailureHandler,
  })
  .addSocket(events.userTeamCreated.dataActionType, replaceTeam)
  .addSocket(events.teamUpdated.dataActionType, replaceTeam)
  .addSocket(events.userTeamUpdated.dataActionType, replaceTeam)
  .addSocket(events.teamRolesUpdated.dataActionType, replaceTeam)
  .addSocket(events.teamDisbanded.dataActionType, removeDisbandedTeam)
  .addSocket(events.userTeamDisbanded.dataActionType, removeDisbandedTeam)
  .addSocket(events.teamMemberInvited.dataActionType, createMemberEventReducer('invited'))
  .addSocket(events.userTeamMemberInvited.dataActionType, createMemberEventReducer('invited'))
  .addSocket(events.teamMemberAccepted.dataActionType, createMemberEventReducer('accepted'))
  .addSocket(events.teamMemberRejected.dataActionType, createMemberEventReducer('rejected'))
  .addSocket(events.teamMemberQuit.dataActionType, createMemberEventReducer('left'))
  .addSocket(events.userTeamMemberQuit.dataActionType, createMemberEventReducer('left'))
  .addSocket(events.teamMemberKicked.dataActionType, createMemberEventReducer('left'))
  .addSocket(events.userTeamMemberKicked.dataActionType, createMemberEventReducer('left'));
