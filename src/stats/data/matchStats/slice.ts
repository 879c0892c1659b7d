/*
 * Stores all rounds of a match as one entity. The key comes from the request's arguments, not from
 * the response.
 */
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import type {RoundStats} from '../types';
import {getMatchStats} from './requests';

export const matchStats = createDomain(
  'matchStats',
  createEntitiesState<RoundStats[]>(),
).addRequest(getMatchStats, {success: storeOne((_, {matchId}) => matchId)});
