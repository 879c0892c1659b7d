import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import type {DataSelector} from '#/core/requests/selectors';
import {championshipLiveResults} from './events';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';

// Use these hooks only to load results. `selectChampionshipResult` returns them, merged from all
// pages and events.

/**
 * Returns an ID for each placement. Undecided placements have no ID and get a number, because they
 * would otherwise count as a single item.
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
