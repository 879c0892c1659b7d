import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {getUserLeagues} from './requests';
import type {UserLeague} from './types';

export const userLeagues = createDomain('userLeagues', emptyEntities<UserLeague[]>()).addRequest(
  getUserLeagues,
  {success: storeOne((_, {userId}) => userId)},
);
