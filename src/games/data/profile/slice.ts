import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities} from '#/core/requests/createDomain';
import {updateGameRegion} from './requests';
import type {GameProfileAnswer} from './types';

export const profile = createDomain('profile', emptyEntities<GameProfileAnswer>()).addRequest(
  updateGameRegion,
  {success: storeOne('game')},
);
