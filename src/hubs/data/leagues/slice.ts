/*
 * Stores the result of getUserLeagues as one array per user, keyed by the userId in the request's
 * arguments.
 */
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {getUserLeagues} from './requests';
import type {UserLeague} from './types';

export const userLeagues = createDomain(
  'userLeagues',
  createEntitiesState<UserLeague[]>(),
).addRequest(getUserLeagues, {success: storeOne((_, {userId}) => userId)});
