import {current, type Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn, shallowMerge} from '#/core/records';
import {storeListUnlessOutdated, storeOne} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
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
import type {UserTeams} from './api';
import * as events from './events';
import * as requests from './requests';
import type {TeamMemberEntry, TeamRecord} from './types';

interface TeamsState extends EntitiesState<TeamRecord>, ChangeTracking {
  /** What has changed in each team that is being read, in order: the answer may be older. */
  meanwhile: Record<string, Change[]>;
}
type State = Draft<TeamsState>;
type Change =
  {fields: Partial<TeamRecord>} | {event: keyof typeof MEMBER_EVENTS; user: {guid: string}};
type MemberList = 'members' | 'pending_members';

interface Pushed<P> {
  payload?: P;
  meta: {teamId?: string};
}

function withoutType<T extends object>(pushed: T): T {
  const {'@type': _, ...record} = pushed as T & {'@type'?: string};
  return record as T;
}

/** A pushed record leaves out lists that are empty, and may leave out the ids of its members. */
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

function addTo(team: TeamRecord, list: MemberList, user: TeamMemberEntry): void {
  const entries = team[list] ?? [];
  if (!entries.some(({guid}) => guid === user.guid)) team[list] = [...entries, user];
  team[`${list}_ids`] = addIds(team[`${list}_ids`], [user.guid]);
}

function removeFrom(team: TeamRecord, list: MemberList, userId: string): void {
  team[list] = (team[list] ?? []).filter(({guid}) => guid !== userId);
  team[`${list}_ids`] = removeIds(team[`${list}_ids`], [userId]);
}

function removeMember(team: TeamRecord, userId: string): void {
  removeFrom(team, 'members', userId);
  removeFrom(team, 'pending_members', userId);
}

const MEMBER_EVENTS = {
  invited: (team: TeamRecord, user: TeamMemberEntry) => addTo(team, 'pending_members', user),
  rejected: (team: TeamRecord, {guid}: TeamMemberEntry) =>
    removeFrom(team, 'pending_members', guid),
  left: (team: TeamRecord, {guid}: TeamMemberEntry) => removeMember(team, guid),
  /** By the user: only the push tells the name. */
  asked(team: TeamRecord, {guid}: TeamMemberEntry) {
    if (!team.members_ids?.includes(guid))
      team.pending_members_ids = addIds(team.pending_members_ids, [guid]);
  },
  accepted(team: TeamRecord, user: TeamMemberEntry) {
    removeFrom(team, 'pending_members', user.guid);
    addTo(team, 'members', user);
    // Nobody took an officer who was thrown out from the list, and they come back without powers.
    team.officers = removeIds(team.officers, [user.guid]);
  },
};

function apply(team: TeamRecord, change: Change): void {
  if ('fields' in change) shallowMerge(team, change.fields);
  else MEMBER_EVENTS[change.event](team, change.user as TeamMemberEntry);
}

const remember = (state: State, id: string | undefined, change: Change) =>
  getOwn(state.meanwhile, id)?.push(change);

const onMember =
  (event: keyof typeof MEMBER_EVENTS) =>
  (state: State, {payload, meta: {teamId}}: Pushed<{user?: TeamMemberEntry}>) => {
    if (!payload?.user?.guid) return;
    const change = {event, user: withoutType(payload.user)};
    remember(state, teamId, change);
    const team = getOwn(state.entities, teamId);
    if (!team) return;
    trackChange(state, teamId);
    apply(team, change);
  };

function replaceTeam(state: State, {payload}: Pushed<TeamRecord>): void {
  if (!payload?.guid) return;
  const team = setDefaultTeamFields(withoutType(payload));
  remember(state, payload.guid, {fields: team});
  trackChange(state, payload.guid);
  storeEntity(state, payload.guid, team);
}

function removeTeam(state: State, id?: string): void {
  if (!id) return;
  trackChange(state, id);
  delete state.entities[id];
  delete state.meanwhile[id];
}

const disbanded = (state: State, {meta}: Pushed<unknown>) => removeTeam(state, meta.teamId);

/** The teams of a list may lack fields that were read one by one. */
function layOverTeam(state: Draft<EntitiesState>, id: string, team: unknown): void {
  const held = getOwn(state.entities, id);
  if (held) shallowMerge(held, team as TeamRecord);
  else storeEntity(state, id, team);
}

/** Its message is what the service has said, or empty. */
function keepServiceMessage(state: State, action: FailedAction): void {
  const error = action.payload;
  setRequestError(state, action, isApiError(error) ? new Error(getErrorMessage(error, '')) : error);
}

/** A write's answer may be older than a push. It then tells only of the picture that it has set. */
const written = (picture?: 'avatar' | 'cover') => ({
  request: trackRequestStart,
  success(state: State, action: SucceededAction<unknown, TeamRecord | undefined>): void {
    storeOne<TeamRecord, unknown>('guid', (_, id, answer) => {
      const held = getOwn(state.entities, id);
      const team = answer as TeamRecord;
      if (!isResponseOutdated(state, action, id)) {
        remember(state, id, {fields: team});
        storeEntity(state, id, team);
      } else if (held && picture) {
        remember(state, id, {fields: {[picture]: team[picture]}});
        held[picture] = team[picture];
      }
    })(state, action);
  },
});

type TeamMemberAction = SucceededAction<{id: string; userId: string}, TeamRecord | undefined>;

/** A write has done this to a member, though its answer may not tell, and others may be older. */
const doneTo = (event: keyof typeof MEMBER_EVENTS) => ({
  request: trackRequestStart,
  success(state: State, action: TeamMemberAction): void {
    written().success(state, action);
    const {id, userId} = action.meta.request.args;
    const change = {event, user: {guid: userId}};
    remember(state, id, change);
    trackChange(state, id);
    const held = getOwn(state.entities, id);
    if (!held) return;
    // A copy: what is held may be the answer itself.
    const team = {...held};
    apply(team, change);
    state.entities[id] = team;
  },
  failure: defaultFailureHandler,
});

/** The ids of a user's teams, once every page has been read, each after the one before it. */
function findWholeList(state: State, args: UserTeams): string[] | undefined {
  const {limit} = args;
  const ids: string[] = [];
  let askedAt = 0;
  for (let offset = 0; limit; offset += limit) {
    const {requestId} = requests.getUserTeams.getRequestIdAndPagination({...args, offset});
    const {status, result, lastRequested} = state.requests[requestId] ?? {};
    const isNext = status === RequestStatus.Loaded && (lastRequested ?? 0) >= askedAt;
    // What a change has moved to another page may stand on none.
    const hasMoved =
      state.changeTracking.changeCount !== state.changeTracking.atRequestStart[requestId];
    if (!isNext || hasMoved || !Array.isArray(result)) return undefined;
    ids.push(...result);
    if (result.length < limit) return ids;
    askedAt = lastRequested ?? 0;
  }
  return undefined;
}

/** A team that is over, or that the user has left elsewhere, is only told by its absence. */
function leaveUnlisted(state: State, {userId, ...query}: UserTeams): void {
  const ids = findWholeList(state, {userId, ...query});
  if (!ids) return;
  for (const team of Object.values(state.entities)) {
    const isMissing = !ids.includes(team.guid) && (!query.game || team.game === query.game);
    if (isMissing && team.members_ids?.includes(userId)) removeMember(team, userId);
  }
}

const LISTED = storeListUnlessOutdated<TeamRecord, UserTeams>('guid', layOverTeam);

const initialState: TeamsState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  meanwhile: {},
};

export const teams_next = createDomain('teams_next', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getTeamV2, {
    request: (state, {meta}) => setOwn<Change[]>(state.meanwhile, meta.request.args.teamId, []),
    success(state, action) {
      const {teamId} = action.meta.request.args;
      const changes = getOwn(state.meanwhile, teamId);
      // Disbanded since.
      if (!changes) return;
      storeOne<TeamRecord, unknown>('guid', (_, id, answer) => {
        const team = {...(answer as TeamRecord)};
        for (const change of current(changes)) apply(team, change);
        storeEntity(state, id, team);
      })(state, action);
      delete state.meanwhile[teamId];
    },
    failure(state, action) {
      const {teamId} = action.meta.request.args;
      delete state.meanwhile[teamId];
      if (isNotFound(action.payload)) removeTeam(state, teamId);
      // Its page says that it is gone, or not for this player.
      defaultFailureHandler(state, action);
    },
  })
  .addRequest(requests.getTeams, storeListUnlessOutdated<TeamRecord, unknown>('guid'))
  .addRequest(requests.getUserTeams, {
    request: trackRequestStart,
    success(state, action) {
      LISTED.success(state, action);
      leaveUnlisted(state, action.meta.request.args);
    },
  })
  .addRequest(requests.createTeam, {
    success(state, action) {
      storeOne<TeamRecord, unknown>('guid')(state, action);
      trackChange(state, action.payload?.guid);
    },
    failure: keepServiceMessage,
  })
  .addRequest(requests.convertTemporaryTeam, {
    success: (state, {payload}) => payload && storeEntity(state, payload.guid, payload),
    failure: keepServiceMessage,
  })
  .addRequest(requests.inviteUserV2, doneTo('asked'))
  .addRequest(requests.acceptInviteV2, {
    request: trackRequestStart,
    success(state, action) {
      written().success(state, action);
      trackChange(state, action.meta.request.args.id);
    },
  })
  .addRequest(requests.rejectInvite, written())
  // Who leaves a team leaves its screen too, and hears no push.
  .addRequest(requests.removeMemberV2, doneTo('left'))
  .addRequest(requests.updateMemberRole, {...written(), failure: defaultFailureHandler})
  .addRequest(requests.updateAvatar, written('avatar'))
  .addRequest(requests.updateCover, written('cover'))
  .addRequest(requests.updateTeam, {...written(), failure: defaultFailureHandler})
  .addRequest(requests.updateSocial, {
    success: storeOne('guid', (state, id, answer) => {
      const {facebook, twitter, youtube, website} = answer as TeamRecord;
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
  .addSocket(events.teamDisbanded.dataActionType, disbanded)
  .addSocket(events.userTeamDisbanded.dataActionType, disbanded)
  .addSocket(events.teamMemberInvited.dataActionType, onMember('invited'))
  .addSocket(events.userTeamMemberInvited.dataActionType, onMember('invited'))
  .addSocket(events.teamMemberAccepted.dataActionType, onMember('accepted'))
  .addSocket(events.teamMemberRejected.dataActionType, onMember('rejected'))
  .addSocket(events.teamMemberQuit.dataActionType, onMember('left'))
  .addSocket(events.userTeamMemberQuit.dataActionType, onMember('left'))
  .addSocket(events.teamMemberKicked.dataActionType, onMember('left'))
  .addSocket(events.userTeamMemberKicked.dataActionType, onMember('left'));
