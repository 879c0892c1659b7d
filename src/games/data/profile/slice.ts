import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {updateGameRegion} from './requests';
import type {GameProfileAnswer} from './types';

export const profile = createDomain('profile', createEntitiesState<GameProfileAnswer>()).addRequest(
  updateGameRegion,
  {success: storeOne('game')},
);
