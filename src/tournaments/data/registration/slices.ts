/*
 * Stores registrations and registration processes in two separate domains, keyed by `id`.
 * Registrations come from a request or from update events, and are removed by a deletion event or
 * a not-found response. Processes come only from their request.
 */
import {storeOne} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
} from '#/core/requests/createDomain';
import {isNotFound} from '#/core/rest/errors';
import {storeUpdate} from '../partialUpdates';
import {competitionRegistrationDeleted, competitionRegistrationUpdated} from './events';
import {getChampionshipRegistration, getChampionshipRegistrationProcess} from './requests';
import {REGISTRATION_FIELDS, type Registration, type RegistrationProcess} from './types';

export const championshipRegistration = createDomain(
  'championshipRegistration',
  createEntitiesState<Registration>(),
)
  .addRequest(getChampionshipRegistration, {
    success: storeOne('id'),
    failure(state, action) {
      defaultFailureHandler(state, action);
      // The request's stored `result` tells which entity belongs to it. If it holds no string,
      // there is nothing to remove.
      const id = state.requests[action.meta.request.id]?.result;
      // Other failures say nothing about whether the registration still exists, so the stored one
      // is kept.
      if (isNotFound(action.payload) && typeof id === 'string') delete state.entities[id];
    },
  })
  .addSocket<{registration?: Registration} | undefined>(
    competitionRegistrationUpdated.dataActionType,
    (state, {payload}) => {
      const {registration} = payload ?? {};
      // An event with only `id` and `status` keeps the stored `players`, because `storeUpdate`
      // replaces the record only if no required or stored field is missing.
      if (registration?.id) storeUpdate(state, registration.id, registration, REGISTRATION_FIELDS);
    },
  )
  .addSocket<{id?: string} | undefined>(
    competitionRegistrationDeleted.dataActionType,
    (state, {payload}) => {
      // The deletion is tracked as a change too, so that a response to an earlier request can be
      // recognized as outdated.
      trackChange(state, payload?.id);
      if (payload?.id) delete state.entities[payload.id];
    },
  );

export const championshipRegistrationProcess = createDomain(
  'championshipRegistrationProcess',
  createEntitiesState<RegistrationProcess>(),
  {disableDefaultFailureHandler: true},
).addRequest(getChampionshipRegistrationProcess, {success: storeOne('id')});
