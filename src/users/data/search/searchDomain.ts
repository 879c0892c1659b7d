import type {ActionCreatorWithoutPayload} from '@reduxjs/toolkit';
import {storeOne} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {getPageKey} from '#/core/requests/requestArgs';
import {createSelectEntityByRequest, type DataSelector} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import type {SearchPage, SearchResult} from './types';

export const selectPage = createSelectEntityByRequest<SearchPage>();
export const selectResults: DataSelector<SearchResult[]> = (slice, record) =>
  selectPage(slice, record)?.results ?? undefined;

/** A search is sent every time: what can be found changes by the minute. */
export const createSearch = <A, P extends SearchPage<unknown>>(
  domain: string,
  event: string,
  fetchPage: (args: A) => Promise<P | undefined>,
) =>
  createRequest(domain, event, fetchPage, {
    defaultOptions: {staleTime: 0},
    totalCountSelector: page => page?.totalCount,
  });

/** The pages of one kind of search, each whole under its own key, until a view clears them all. */
export const createSearchDomain = <A, P>(
  search: RequestThunk<A, P | undefined>,
  clear: ActionCreatorWithoutPayload,
  keyOf: (args: A) => string = getPageKey,
) =>
  createDomain(search.domain, createEntitiesState<P>())
    .addRequest(search, {success: storeOne<P, A>((_, args) => keyOf(args))})
    .addCase(clear, state => {
      Object.assign(state, createEntitiesState());
    });
