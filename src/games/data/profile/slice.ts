/*
 * Stores the profile that a region change returns by its `game` field, so a later change replaces
 * the earlier entry.
 */
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {updateGameRegion} from './requests';
import type {GameProfileResponse} from './types';

export const profile = createDomain(
  'profile',
  createEntitiesState<GameProfileResponse>(),
).addRequest(updateGameRegion, {success: storeOne('game')});
