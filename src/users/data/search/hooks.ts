import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from '#/core/requests/createUsePaginatedRequestHook';
import {createSelectEntityByRequest, type DataSelector} from '#/core/requests/selectors';
import {searchPlayers} from './requests';
import type {SearchPage, SearchResult} from './types';

const page = createSelectEntityByRequest<SearchPage>();
const players: DataSelector<SearchResult[]> = (slice, record) => page(slice, record)?.results;

export const useSearchPlayers = createUseLoadMoreRequestHook(searchPlayers, players);
export const usePaginatedSearchPlayers = createUsePaginatedRequestHook(searchPlayers, players);
export const useDispatchableSearchPlayers = createUseDispatchableRequestHook(
  searchPlayers,
  players,
);
