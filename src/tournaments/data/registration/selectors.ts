import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';
import {selectChampionshipSubscriptionByUserId} from '../subscriptions/selectors';
import {type Registration, RequirementStatus} from './types';

type ChampionshipUserArgs = {championshipId?: string; userId?: string};

const selectUserId = (_: RootState, {userId}: ChampionshipUserArgs) => userId;

export const findPlayer = (registration: Registration | undefined, userId?: string) =>
  userId ? registration?.players?.find(({id}) => id === userId) : undefined;

export const selectChampionshipRegistrations = (state: RootState) =>
  state.championshipRegistration.entities;

export const selectChampionshipRegistrationById = makeEntitySelector(
  'championshipRegistration',
  'registrationId',
);

/**
 * Selects the registration that belongs to the user's tournament entry (`subscription`). Finds it
 * by the entry's registration ID, because the store can also contain the registration of a team
 * that the user has left.
 */
export const makeSelectChampionshipRegistrationByUserId = () =>
  createSelector(
    [
      selectChampionshipRegistrations,
      (_: RootState, {championshipId}: ChampionshipUserArgs) => championshipId,
      selectUserId,
      (state: RootState, user: ChampionshipUserArgs) =>
        selectChampionshipSubscriptionByUserId(state, user)?.registration?.id,
    ],
    (registrations, championshipId, userId, userRegistrationId) =>
      Object.values(registrations)
        .filter(
          registration =>
            registration.competition?.id === championshipId && findPlayer(registration, userId),
        )
        .filter(({id}) => !userRegistrationId || id === userRegistrationId)
        .at(-1),
  );

export const makeSelectChampionshipRegistrationPlayerByUserId = () =>
  createSelector([makeSelectChampionshipRegistrationByUserId(), selectUserId], findPlayer);

/** Selects the requirements that the user doesn't meet yet. The first one must be met next. */
export const makeSelectCurrentUserPendingRequirements = () =>
  createSelector([makeSelectChampionshipRegistrationPlayerByUserId()], player =>
    player?.requirements?.filter(({status}) => status !== RequirementStatus.MET),
  );
