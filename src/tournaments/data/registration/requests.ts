import {createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {ByChampionship} from '../championship/types';
import {registrationApi as api, type ByRegistration} from './api';
import type {Registration, RegistrationProcess} from './types';

const ALWAYS = {defaultOptions: {staleTime: 0, force: true}};

export const getChampionshipRegistration = createRequest(
  'championshipRegistration',
  'getChampionshipRegistration',
  extractRecord<ByRegistration, Registration>(api.getCompetitionRegistration),
  ALWAYS,
);
export const getChampionshipRegistrationProcess = createRequest(
  'championshipRegistrationProcess',
  'getChampionshipRegistrationProcess',
  extractPayload<ByChampionship, RegistrationProcess>(api.getChampionshipRegistrationProcess),
  ALWAYS,
);
