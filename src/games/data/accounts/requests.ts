import {createAction} from '@reduxjs/toolkit';
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest, type MutationOptions} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as profileApi from '../profile/api';
import * as api from './api';
import type {Platform, Redirect, RegistrationGame, WithPlatform} from './types';

const DOMAIN = 'accountIntegration';

/** The call only begins it: how it has ended is pushed. */
const operation = <A>(
  event: string,
  call: (args: A) => Promise<AxiosResponse>,
  options?: MutationOptions<A>,
) => createMutation(DOMAIN, event, extractPayload<A, Redirect>(call), options);

export const getGames = createRequest(
  DOMAIN,
  'getGames',
  extractPayload<{params?: {filter?: string}}, {games?: RegistrationGame[]} | undefined>(
    api.getGames,
  ),
);

export const getPlatform = createRequest(
  DOMAIN,
  'getPlatform',
  extractPayload<WithPlatform, Platform | undefined>(api.getPlatform),
);

// Of whole responses, the bearer token would stand in the action.
export const getPlatforms = createRequest(
  DOMAIN,
  'getPlatforms',
  async (args: {platforms: string[]}) =>
    (await api.getPlatformsApi(args)).flatMap(({data}) => data?.payload ?? []),
);

export const registerPlatform = operation('registerPlatform', api.registerPlatform);
export const refreshPlatform = operation('refreshPlatform', api.refreshPlatform);
/** Its arguments are the platform's sign-in reply. */
export const redirectPlatform = operation('redirectPlatform', api.redirectPlatform, {
  secretArgs: 'all',
});
export const deletePlatform = createMutation(
  DOMAIN,
  'deletePlatform',
  extractData<WithPlatform, unknown>(profileApi.deletePlatform),
);

export const registerGame = operation('registerGame', api.registerGame);
export const updateGameProfile = operation('updateGameProfile', api.updateGameProfile);
export const refreshGame = operation('refreshGame', api.refreshGame);
export const refreshElo = operation('refreshElo', api.refreshElo);
export const importElo = operation('importElo', api.importElo);
export const updateGameStats = operation('updateGameStats', api.updateGameStats);

export const retryableActions = [registerGame, refreshGame, refreshElo, updateGameStats];

export const resetPlatformRegistration = createAction('resetPlatformRegistration');
/** Nobody has told yet how an operation has ended: the account is read again. */
export const missOutcome = createAction('accountIntegration/missOutcome');
export const resetGameRegistration = createAction('resetGameRegistration');
export const pickMergeType = createAction('pickMergeType');
export const abortGuestAccountMerging = createAction('abortGuestAccountMerging');
