import {createAction} from '@reduxjs/toolkit';
import type {AxiosResponse} from 'axios';
import {createMutation, createRequest, type MutationOptions} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import * as profileApi from '../profile/api';
import * as api from './api';
import type {Platform, RedirectResponse, RegistrationGame, WithPlatform} from './types';

const DOMAIN = 'accountIntegration';

/**
 * Creates a request that starts an operation, such as linking a game. The result arrives later in
 * an event.
 */
const createOperation = <A>(
  event: string,
  call: (args: A) => Promise<AxiosResponse>,
  options?: MutationOptions<A>,
) => createMutation(DOMAIN, event, extractPayload<A, RedirectResponse>(call), options);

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

// Return only the payloads, because the complete responses contain the access token, which must not
// appear in Redux actions.
export const getPlatforms = createRequest(
  DOMAIN,
  'getPlatforms',
  async (args: {platforms: string[]}) =>
    (await api.getPlatformsApi(args)).flatMap(({data}) => data?.payload ?? []),
);

export const registerPlatform = createOperation('registerPlatform', api.registerPlatform);
export const refreshPlatform = createOperation('refreshPlatform', api.refreshPlatform);
/** The arguments are the reply of a platform's sign-in page, so all of them are secret. */
export const redirectPlatform = createOperation('redirectPlatform', api.redirectPlatform, {
  secretArgs: 'all',
});
export const deletePlatform = createMutation(
  DOMAIN,
  'deletePlatform',
  extractData<WithPlatform, unknown>(profileApi.deletePlatform),
);

export const registerGame = createOperation('registerGame', api.registerGame);
export const updateGameProfile = createOperation('updateGameProfile', api.updateGameProfile);
export const refreshGame = createOperation('refreshGame', api.refreshGame);
export const refreshElo = createOperation('refreshElo', api.refreshElo);
export const importElo = createOperation('importElo', api.importElo);
export const updateGameStats = createOperation('updateGameStats', api.updateGameStats);

export const retryableActions = [registerGame, refreshGame, refreshElo, updateGameStats];

export const resetPlatformRegistration = createAction('resetPlatformRegistration');
/** Dispatched if no event with an operation's result arrives. The account is then refetched. */
export const resultMissed = createAction('accountIntegration/resultMissed');
export const resetGameRegistration = createAction('resetGameRegistration');
export const pickMergeType = createAction('pickMergeType');
export const abortGuestAccountMerging = createAction('abortGuestAccountMerging');
