import type {ActionCreatorWithoutPayload} from '@reduxjs/toolkit';
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {getPageKey} from '#/core/requests/requestArgs';
import {createSelectEntityByRequest, type DataSelector} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import type {SearchPage, SearchResult} from './types';

export const selectSearchPage = createSelectEntityByRequest<SearchPage>();
export const selectResults: DataSelector<SearchResult[]> = (slice, record) =>
  selectSearchPage(slice, record)?.results ?? undefined;

/** Creates a search request that never uses the cache, because results change within minutes. */
export const createSearchRequest = <A, P extends SearchPage<unknown>>(
  domain: string,
  event: string,
  fetchPage: (args: A) => Promise<P | undefined>,
) =>
  createRequest(domain, event, fetchPage, {
    defaultOptions: {staleTime: 0},
    totalCountSelector: page => page?.totalCount,
  });

/**
 * Creates a slice for one kind of search. Stores each page of results under its own key. All pages
 * are kept until `clearAction` is dispatched.
 */
export const createSearchDomain = <A, P>(
  search: RequestThunk<A, P | undefined>,
  clearAction: ActionCreatorWithoutPayload,
  getKey: (args: A) => string = getPageKey,
) =>
  createDomain(search.domain, createEntitiesState<P>())
    .addRequest(search, {success: storeOne<P, A>((_, args) => getKey(args))})
    .addCase(clearAction, state => {
      Object.assign(state, createEntitiesState());
    });
