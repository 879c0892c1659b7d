import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, layOver} from '#/core/records';
import {
  fillIn,
  storeListUnlessOvertaken,
  storeOne,
  storeOneUnlessOvertaken,
} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  setError,
  storeEntity,
} from '#/core/requests/createDomain';
import {
  isOvertaken,
  noOvertaking,
  noteAsked,
  noteChanged,
  type Overtaking,
} from '#/core/requests/overtaking';
import type {EntitiesState, FailedAction, SucceededAction} from '#/core/requests/types';
import {errorText, isApiError} from '#/core/rest/errors';
import * as events from './events';
import * as requests from './requests';
import type {TeamMemberEntry, TeamRecord} from './types';

type TeamsState = EntitiesState<TeamRecord> & Overtaking;
type State = Draft<TeamsState>;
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

const onMember =
  (change: (team: TeamRecord, user: TeamMemberEntry) => void) =>
  (state: State, {payload, meta}: Pushed<{user?: TeamMemberEntry}>) => {
    const team = getOwn(state.entities, meta.teamId);
    if (!team || !payload?.user?.guid) return;
    noteChanged(state, meta.teamId);
    change(team, withoutType(payload.user));
  };

const memberInvited = onMember((team, user) => addTo(team, 'pending_members', user));
const memberRejected = onMember((team, {guid}) => removeFrom(team, 'pending_members', guid));
const memberLeft = onMember((team, {guid}) => removeMember(team, guid));
const memberAccepted = onMember((team, user) => {
  removeFrom(team, 'pending_members', user.guid);
  addTo(team, 'members', user);
});

function replaceTeam(state: State, {payload}: Pushed<TeamRecord>): void {
  if (!payload?.guid) return;
  noteChanged(state, payload.guid);
  storeEntity(state, payload.guid, setDefaultTeamFields(withoutType(payload)));
}

function removeTeam(state: State, {meta}: Pushed<unknown>): void {
  noteChanged(state, meta.teamId);
  if (meta.teamId) delete state.entities[meta.teamId];
}

/** The teams of a list may lack fields that were read one by one. */
function layOverTeam(state: Draft<EntitiesState>, id: string, team: unknown): void {
  const held = getOwn(state.entities, id);
  if (held) layOver(held, team as TeamRecord);
  else storeEntity(state, id, team);
}

/** Its message is what the service has said, or empty. */
function keepServiceMessage(state: State, action: FailedAction): void {
  const error = action.payload;
  setError(state, action, isApiError(error) ? new Error(errorText(error, '')) : error);
}

/** A write's answer may be older than a push. It then tells only of the picture that it has set. */
const written = (picture?: 'avatar' | 'cover') => ({
  request: noteAsked,
  success(state: State, action: SucceededAction<unknown, TeamRecord | undefined>): void {
    storeOne<TeamRecord, unknown>('guid', (_, id, answer) => {
      const held = getOwn(state.entities, id);
      if (!isOvertaken(state, action, id)) storeEntity(state, id, answer);
      else if (held && picture) held[picture] = (answer as TeamRecord)[picture];
    })(state, action);
  },
});

const initialState: TeamsState = {...emptyEntities(), ...noOvertaking()};

export const teams_next = createDomain('teams_next', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(
    requests.getTeamV2,
    storeOneUnlessOvertaken<TeamRecord, unknown>('guid', undefined, fillIn),
  )
  .addRequest(requests.getTeams, storeListUnlessOvertaken<TeamRecord, unknown>('guid'))
  .addRequest(
    requests.getUserTeams,
    storeListUnlessOvertaken<TeamRecord, unknown>('guid', layOverTeam),
  )
  .addRequest(requests.createTeam, {success: storeOne('guid'), failure: keepServiceMessage})
  .addRequest(requests.convertTemporaryTeam, {
    success: (state, {payload}) => payload && storeEntity(state, payload.guid, payload),
    failure: keepServiceMessage,
  })
  .addRequest(requests.inviteUserV2, {...written(), failure: defaultFailureHandler})
  .addRequest(requests.acceptInviteV2, written())
  .addRequest(requests.rejectInvite, written())
  .addRequest(requests.removeMemberV2, {
    request: noteAsked,
    // Who leaves a team leaves its screen too, and hears no push.
    success(state, action) {
      written().success(state, action);
      const {id, userId} = action.meta.request.args;
      noteChanged(state, id);
      const held = getOwn(state.entities, id);
      if (!held) return;
      // A copy: what is held may be the answer itself.
      const team = {...held};
      removeMember(team, userId);
      state.entities[id] = team;
    },
    failure: defaultFailureHandler,
  })
  .addRequest(requests.updateMemberRole, {...written(), failure: defaultFailureHandler})
  .addRequest(requests.updateAvatar, written('avatar'))
  .addRequest(requests.updateCover, written('cover'))
  .addRequest(requests.updateTeam, {...written(), failure: defaultFailureHandler})
  .addRequest(requests.updateSocial, {
    success: storeOne('guid', (state, id, answer) => {
      const {facebook, twitter, youtube, website} = answer as TeamRecord;
      const team = getOwn(state.entities, id);
      if (team) layOver(team, {facebook, twitter, youtube, website});
    }),
  })
  .addRequest(requests.deleteTeam, {
    success(state, {meta}) {
      noteChanged(state, meta.request.args.id);
      delete state.entities[meta.request.args.id];
    },
    failure: defaultFailureHandler,
  })
  .addSocket(events.userTeamCreated.dataActionType, replaceTeam)
  .addSocket(events.teamUpdated.dataActionType, replaceTeam)
  .addSocket(events.userTeamUpdated.dataActionType, replaceTeam)
  .addSocket(events.teamRolesUpdated.dataActionType, replaceTeam)
  .addSocket(events.teamDisbanded.dataActionType, removeTeam)
  .addSocket(events.userTeamDisbanded.dataActionType, removeTeam)
  .addSocket(events.teamMemberInvited.dataActionType, memberInvited)
  .addSocket(events.userTeamMemberInvited.dataActionType, memberInvited)
  .addSocket(events.teamMemberAccepted.dataActionType, memberAccepted)
  .addSocket(events.teamMemberRejected.dataActionType, memberRejected)
  .addSocket(events.teamMemberQuit.dataActionType, memberLeft)
  .addSocket(events.userTeamMemberQuit.dataActionType, memberLeft)
  .addSocket(events.teamMemberKicked.dataActionType, memberLeft)
  .addSocket(events.userTeamMemberKicked.dataActionType, memberLeft);
