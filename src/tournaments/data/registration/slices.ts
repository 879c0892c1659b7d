import {storeOne, storeOneUnlessOvertaken} from '#/core/requests/cases';
import {createDomain, defaultFailureHandler, emptyEntities} from '#/core/requests/createDomain';
import {noOvertaking, noteChanged} from '#/core/requests/overtaking';
import {isNotFound} from '#/core/rest/errors';
import {storePushed} from '../shortPush';
import {competitionRegistrationDeleted, competitionRegistrationUpdated} from './events';
import {getChampionshipRegistration, getChampionshipRegistrationProcess} from './requests';
import {REGISTRATION_FIELDS, type Registration, type RegistrationProcess} from './types';

export const championshipRegistration = createDomain('championshipRegistration', {
  ...emptyEntities<Registration>(),
  ...noOvertaking(),
})
  .addRequest(getChampionshipRegistration, {
    ...storeOneUnlessOvertaken<Registration, unknown>('id'),
    failure(state, action) {
      defaultFailureHandler(state, action);
      const id = state.requests[action.meta.request.id]?.result;
      if (isNotFound(action.payload) && typeof id === 'string') delete state.entities[id];
    },
  })
  .addSocket<{registration?: Registration} | undefined>(
    competitionRegistrationUpdated.dataActionType,
    (state, {payload}) => {
      const {registration} = payload ?? {};
      if (registration?.id) storePushed(state, registration.id, registration, REGISTRATION_FIELDS);
    },
  )
  .addSocket<{id?: string} | undefined>(
    competitionRegistrationDeleted.dataActionType,
    (state, {payload}) => {
      noteChanged(state, payload?.id);
      if (payload?.id) delete state.entities[payload.id];
    },
  );

export const championshipRegistrationProcess = createDomain(
  'championshipRegistrationProcess',
  emptyEntities<RegistrationProcess>(),
  {disableDefaultFailureHandler: true},
).addRequest(getChampionshipRegistrationProcess, {success: storeOne('id')});
