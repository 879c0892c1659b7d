import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createSelectEntityByRequest, type DataSelector} from '#/core/requests/selectors';
import type {SearchPage} from '#/users/data/search/types';
import {searchTournaments} from './requests';
import type {FoundTournament} from './types';

const page = createSelectEntityByRequest<SearchPage<FoundTournament>>();
const results: DataSelector<FoundTournament[]> = (slice, record) =>
  page(slice, record)?.results ?? undefined;

export const useSearchTournaments = createUseLoadMoreRequestHook(searchTournaments, results);
export const usePaginatedSearchTournaments = createUsePaginatedRequestHook(
  searchTournaments,
  results,
);
