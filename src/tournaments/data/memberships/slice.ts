import type {Draft} from '@reduxjs/toolkit';
import {storeList, storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities, setResult} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {
  championshipLeft,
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
  .addSocket<ParticipationMessage, {userId?: string} | undefined>(
    championshipLeft.dataActionType,
    (state, {payload, meta}) => {
      for (const membership of concerned(state, payload)) {
        if (membership.user.id === meta?.userId) delete membership.teamId;
      }
    },
  );
