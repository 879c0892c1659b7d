import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import type {DataSelector} from '#/core/requests/selectors';
import {championshipLiveResults} from './events';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';

// These hooks load results, but don't return them. Use `selectChampionshipResult`, which selects
// the merged results of all pages and events.

/**
 * Returns an ID for each placement. Undecided placements have no ID, so their position is used
 * instead. Otherwise, all undecided placements would count as a single item.
 */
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
