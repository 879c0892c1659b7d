import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import type {RoundStats} from '../types';
import {getMatchStats} from './requests';

export const matchStats = createDomain('matchStats', emptyEntities<RoundStats[]>()).addRequest(
  getMatchStats,
  {success: storeOne((_, {matchId}) => matchId)},
);
