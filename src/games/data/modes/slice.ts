/*
 * Keeps the public game modes as entities, using the domain's default handling for the results of
 * `getPublicGameModes`.
 */
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getPublicGameModes} from './requests';
import type {GameModeRecord} from './types';

export const publicGameModes = createDomain(
  'publicGameModes',
  createEntitiesState<GameModeRecord>(),
).addRequest(getPublicGameModes);
