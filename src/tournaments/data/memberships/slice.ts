import type {Draft} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {storeList, storeOne, type WriteEntity} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {ItemsResponse} from '../championship/types';
import {
  championshipJoined,
  championshipLeft,
  championshipSubscriptionUpdated,
  getNextParticipantCount,
  PARTICIPANT_COUNT_ACTIONS,
  unwrapSubscription,
} from '../subscriptions/events';
import type {ParticipationMessage} from '../subscriptions/types';
import type {UserMembershipFilters} from './api';
import {
  createChampionshipMembership,
  deleteChampionshipMembership,
  generateChampionshipMembershipId,
  getChampionshipMembership,
  getChampionshipMemberships,
  getUserChampionshipMemberships,
  updateChampionshipMembership,
} from './requests';
import type {ChampionshipMembership} from './types';

type State = Draft<EntitiesState<ChampionshipMembership>>;

const getMembershipKey = ({championship, user}: ChampionshipMembership) =>
  championship?.id && user?.id
    ? generateChampionshipMembershipId(championship.id, user.id)
    : undefined;

function findMembershipsByMessage(state: State, message?: ParticipationMessage) {
  const id = unwrapSubscription(message)?.championship?.id;
  return Object.values(state.entities).filter(({championship}) => championship.id === id);
}

/**
 * Stores the team with which the user has joined a championship, or removes it if the user has
 * left.
 */
function updateTeamFromEvent(
  state: State,
  {type, payload, meta}: {type: string; payload: ParticipationMessage; meta?: {userId?: string}},
): void {
  const hasLeft = type === championshipLeft.dataActionType;
  const {championship, team} = unwrapSubscription(payload) ?? {};
  if (!championship || !meta?.userId) return;
  const key = generateChampionshipMembershipId(championship.id, meta.userId);
  const membership = getOwn(state.entities, key);
  if (hasLeft) delete membership?.teamId;
  else if (membership && team) membership.teamId = team.id;
  else return;
  trackChange(state, key);
}

/**
 * Stores a membership from a response. An outdated response can contain the user's previous team, so
 * the stored team is kept in that case.
 */
const storeMembership: WriteEntity<ChampionshipMembership> = (state, key, response, isOutdated) => {
  const teamId = getOwn(state.entities, key)?.teamId;
  storeEntity(state, key, isOutdated ? {...response, teamId} : response);
};

/**
 * Removes the user's team from championships that were finished or cancelled, because no event
 * reports this. Such a championship is missing from a response that lists all of the user's
 * championships with its stored status.
 */
function removeUnlistedTeams(
  state: State,
  action: SucceededAction<UserMembershipFilters, ItemsResponse<ChampionshipMembership>>,
): void {
  const {id, args} = action.meta.request;
  const {userId, championshipStatus, games, offset, limit} = args;
  // Use the stored result, because the server can omit `items` if the list is empty.
  const listedKeys = action.payload && state.requests[id]?.result;
  const isCompleteList = Array.isArray(listedKeys) && !offset && limit && listedKeys.length < limit;
  if (!isCompleteList || !championshipStatus) return;
  for (const [key, membership] of Object.entries(state.entities)) {
    const {user, championship} = membership;
    const isMissing =
      !listedKeys.includes(key) &&
      user.id === userId &&
      membership.championshipStatus === championshipStatus &&
      (!games || games === championship.game);
    if (isMissing && !isResponseOutdated(state, action, key)) delete membership.teamId;
  }
}

const storeMemberships = storeList(getMembershipKey, storeMembership);

/**
 * A response replaces the stored membership instead of being merged into it. A field that is absent
 * from the response, such as `teamId`, has been removed.
 */
export const championshipMemberships_next = createDomain(
  'championshipMemberships_next',
  createEntitiesState<ChampionshipMembership>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipMembership, {success: storeOne(getMembershipKey, storeMembership)})
  .addRequest(createChampionshipMembership, {success: storeOne(getMembershipKey)})
  .addRequest(updateChampionshipMembership, {success: storeOne(getMembershipKey)})
  .addRequest(getChampionshipMemberships, {success: storeMemberships})
  .addRequest(getUserChampionshipMemberships, {
    success(state, action) {
      storeMemberships(state, action);
      removeUnlistedTeams(state, action);
    },
  })
  .addRequest(deleteChampionshipMembership, {
    success(state, action) {
      const {championshipId, userId} = action.meta.request.args;
      const key = generateChampionshipMembershipId(championshipId, userId);
      delete state.entities[key];
      setResult(state, action, key);
    },
  })
  .addCase(PARTICIPANT_COUNT_ACTIONS, (state, action) => {
    for (const {championship} of findMembershipsByMessage(state, action.payload)) {
      const count = getNextParticipantCount(action, championship.currentSubscriptions);
      if (count !== undefined) championship.currentSubscriptions = count;
    }
  })
  .addSocket(championshipJoined.dataActionType, updateTeamFromEvent)
  .addSocket(championshipSubscriptionUpdated.dataActionType, updateTeamFromEvent)
  .addSocket(championshipLeft.dataActionType, updateTeamFromEvent);
