/*
 * Gives components a hook that requests a championship's registration and selects the entity for
 * that request, and one hook for each of the three registration socket actions. The hooks only
 * connect existing requests and actions: how a response or event changes the stored registration
 * is decided in the slice.
 */
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {
  competitionRegistrationDeleted,
  competitionRegistrationPlayerRemoved,
  competitionRegistrationUpdated,
} from './events';
import {getChampionshipRegistration} from './requests';
import type {Registration} from './types';

export const useGetChampionshipRegistration = createUseRequestHook(
  getChampionshipRegistration,
  createSelectEntityByRequest<Registration>(),
);

export const useCompetitionRegistrationUpdated = createUseSocketActionHook(
  competitionRegistrationUpdated,
);
export const useCompetitionRegistrationDeleted = createUseSocketActionHook(
  competitionRegistrationDeleted,
);
export const useCompetitionRegistrationPlayerRemoved = createUseSocketActionHook(
  competitionRegistrationPlayerRemoved,
);
