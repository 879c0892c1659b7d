import type {Draft} from '@reduxjs/toolkit';
import {storeList, storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities, setResult} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {
  championshipJoined,
  championshipLeft,
  championshipSubscriptionUpdated,
  countAfter,
  PARTICIPANT_COUNT_ACTIONS,
  unwrapSubscription,
} from '../subscriptions/events';
import type {ParticipationMessage} from '../subscriptions/types';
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

const keyOf = ({championship, user}: ChampionshipMembership) =>
  championship?.id && user?.id
    ? generateChampionshipMembershipId(championship.id, user.id)
    : undefined;

function concerned(
  state: Draft<EntitiesState<ChampionshipMembership>>,
  message?: ParticipationMessage,
) {
  const id = unwrapSubscription(message)?.championship?.id;
  return Object.values(state.entities).filter(({championship}) => championship.id === id);
}

/** Whoever leaves a tournament and joins it again is in it with another team. */
function followTeam(
  state: Draft<EntitiesState<ChampionshipMembership>>,
  {type, payload, meta}: {type: string; payload: ParticipationMessage; meta?: {userId?: string}},
): void {
  const hasLeft = type === championshipLeft.dataActionType;
  const teamId = hasLeft ? undefined : unwrapSubscription(payload)?.team?.id;
  for (const membership of concerned(state, payload)) {
    if (membership.user.id !== meta?.userId) continue;
    if (teamId) membership.teamId = teamId;
    else if (hasLeft) delete membership.teamId;
  }
}

/** A membership is replaced whole: what the new one lacks, a team or a right, is gone. */
export const championshipMemberships_next = createDomain(
  'championshipMemberships_next',
  emptyEntities<ChampionshipMembership>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipMembership, {success: storeOne(keyOf)})
  .addRequest(createChampionshipMembership, {success: storeOne(keyOf)})
  .addRequest(updateChampionshipMembership, {success: storeOne(keyOf)})
  .addRequest(getChampionshipMemberships, {success: storeList(keyOf)})
  .addRequest(getUserChampionshipMemberships, {success: storeList(keyOf)})
  .addRequest(deleteChampionshipMembership, {
    success(state, action) {
      const {championshipId, userId} = action.meta.request.args;
      const key = generateChampionshipMembershipId(championshipId, userId);
      delete state.entities[key];
      setResult(state, action, key);
    },
  })
  .addCase(PARTICIPANT_COUNT_ACTIONS, (state, action) => {
    for (const {championship} of concerned(state, action.payload)) {
      const count = countAfter(action, championship.currentSubscriptions);
      if (count !== undefined) championship.currentSubscriptions = count;
    }
  })
  .addSocket(championshipJoined.dataActionType, followTeam)
  .addSocket(championshipSubscriptionUpdated.dataActionType, followTeam)
  .addSocket(championshipLeft.dataActionType, followTeam);
