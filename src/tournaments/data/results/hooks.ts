import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import type {DataSelector} from '#/core/requests/selectors';
import {championshipLiveResults} from './events';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';

// These only load: pages and pushes mix, so read the groups with `selectChampionshipResult`.

/** One for each place of an answer. Open places have no id, and would count as one. */
const selectPlacementIds: DataSelector<string[]> = (_, record) =>
  Array.isArray(record?.result)
    ? record.result.map((id, i) => id || `${(record.pagination?.offset ?? 0) + i}`)
    : undefined;

export const useGetChampionshipResults = createUseRequestHook(
  getChampionshipResults,
  selectPlacementIds,
);
export const useGetPaginatedChampionshipResults = createUseLoadMoreRequestHook(
  getPaginatedChampionshipResults,
  selectPlacementIds,
);
export const useChampionshipLiveResults = createUseSocketActionHook(championshipLiveResults);
