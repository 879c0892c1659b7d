import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {getChampionshipGroups} from './requests';
import type {GroupRound} from './types';

export const useGetChampionshipGroup = createUseRequestHook(
  getChampionshipGroups,
  createSelectEntityListByRequest<GroupRound>(),
);
