import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';
import {type Registration, RequirementStatus} from './types';

type OfUser = {championshipId?: string; userId?: string};

const selectUserId = (_: RootState, {userId}: OfUser) => userId;

export const findPlayer = (registration: Registration | undefined, userId?: string) =>
  userId ? registration?.players?.find(({id}) => id === userId) : undefined;

export const selectChampionshipRegistrations = (state: RootState) =>
  state.championshipRegistration.entities;

export const selectChampionshipRegistrationById = makeEntitySelector(
  'championshipRegistration',
  'registrationId',
);

export const makeSelectChampionshipRegistrationByUserId = () =>
  createSelector(
    [
      selectChampionshipRegistrations,
      (_: RootState, {championshipId}: OfUser) => championshipId,
      selectUserId,
    ],
    (all, championshipId, userId) =>
      Object.values(all).find(
        one => one.competition?.id === championshipId && findPlayer(one, userId),
      ),
  );

export const makeSelectChampionshipRegistrationPlayerByUserId = () =>
  createSelector([makeSelectChampionshipRegistrationByUserId(), selectUserId], findPlayer);

/** In the server's order: the first one is what the player is asked to do next. */
export const makeSelectCurrentUserPendingRequirements = () =>
  createSelector([makeSelectChampionshipRegistrationPlayerByUserId()], player =>
    player?.requirements?.filter(({status}) => status !== RequirementStatus.MET),
  );
