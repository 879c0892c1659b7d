/*
 * Creates two hooks for the tournament search, one that loads more results and one that works by
 * page. Both use the same request and the same selector, which finds the page stored for a request
 * and takes its results.
 */
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createSelectEntityByRequest, type DataSelector} from '#/core/requests/selectors';
import type {SearchPage} from '#/users/data/search/types';
import {searchTournaments} from './requests';
import type {FoundTournament} from './types';

const selectPageByRequest = createSelectEntityByRequest<SearchPage<FoundTournament>>();
/**
 * Turns null results into undefined, so hooks see one kind of missing value.
 */
const selectResultsByRequest: DataSelector<FoundTournament[]> = (slice, record) =>
  selectPageByRequest(slice, record)?.results ?? undefined;

export const useSearchTournaments = createUseLoadMoreRequestHook(
  searchTournaments,
  selectResultsByRequest,
);
export const usePaginatedSearchTournaments = createUsePaginatedRequestHook(
  searchTournaments,
  selectResultsByRequest,
);
