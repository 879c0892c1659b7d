/*
 * Turns the registration endpoints into requests whose responses are stored by the two
 * registration slices. Both requests share the same default options.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {WithChampionshipId} from '../championship/types';
import {registrationApi as api, type RegistrationArgs} from './api';
import type {Registration, RegistrationProcess} from './types';

const ALWAYS_REFETCH = {defaultOptions: {staleTime: 0, force: true}};

/**
 * The response is stored under its `id`. If the server answers that the registration wasn't found,
 * the slice removes the stored one.
 */
export const getChampionshipRegistration = createRequest(
  'championshipRegistration',
  'getChampionshipRegistration',
  extractRecord<RegistrationArgs, Registration>(api.getCompetitionRegistration),
  ALWAYS_REFETCH,
);
export const getChampionshipRegistrationProcess = createRequest(
  'championshipRegistrationProcess',
  'getChampionshipRegistrationProcess',
  extractPayload<WithChampionshipId, RegistrationProcess>(api.getChampionshipRegistrationProcess),
  ALWAYS_REFETCH,
);
