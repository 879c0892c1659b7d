/*
 * Gives components a hook that requests the public game modes and selects the resulting list from
 * the store.
 */
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {getPublicGameModes} from './requests';
import type {GameModeRecord} from './types';

export const usePublicGameModes = createUseRequestHook(
  getPublicGameModes,
  createSelectEntityListByRequest<GameModeRecord>(),
);
