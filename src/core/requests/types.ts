import type {ThunkAction, UnknownAction} from '@reduxjs/toolkit';

export const RequestStatus = {Loading: 'loading', Loaded: 'loaded', Failed: 'failed'} as const;
export type RequestStatus = (typeof RequestStatus)[keyof typeof RequestStatus];

export const RequestActionTypes = {
  Pending: 'pending',
  Succeeded: 'succeeded',
  Failed: 'failed',
} as const;

export interface Pagination {
  limit?: number;
  offset?: number;
  totalCount?: number;
  hasMore?: boolean;
}

/** What a request returned: an id, a list of ids, a map of both, or a field of a singleton. */
export type RequestResult = string | string[] | Record<string, string | string[]> | null;

export interface RequestRecord {
  status: RequestStatus | null;
  /** When the last request for this id began, in epoch milliseconds. */
  lastRequested: number | null;
  error: unknown;
  result: RequestResult;
  pagination?: Pagination;
  /** How often in a row it has failed, and asking again may help. */
  failureCount?: number;
  /** What views are told instead, since nobody there has asked for the last read. */
  shownToViews?: Pick<RequestRecord, 'status' | 'error' | 'pagination'>;
}

export type RequestRecords = Record<string, RequestRecord>;

export interface EntitiesState<E = unknown> {
  entities: Record<string, E>;
  requests: RequestRecords;
}

export interface SingletonState<E = unknown> {
  entity: E;
  requests: RequestRecords;
}

export type DomainState = EntitiesState | SingletonState;

export interface RequestOptions {
  /** How long a loaded result counts as fresh, in ms. */
  staleTime?: number;
  /** Fetch even when a fresh result is held. An answer that is on its way will do. */
  force?: boolean;
  /** For whoever knows of a change: neither what is held counts, nor an answer on its way. */
  forceNew?: boolean;
  /** No player has asked: until the answer views are told nothing, and of a failure neither. */
  isBackground?: boolean;
  /** For a match under way: read again every few seconds while nothing can be pushed. */
  shouldPollFast?: boolean;
}

/** Something has changed, and no player has asked for the news. */
export const REFETCH_AFTER_CHANGE: RequestOptions = {forceNew: true, isBackground: true};

export interface RequestMeta<A = unknown> {
  request: {id: string; args: A; pagination?: Pagination; isBackground?: boolean};
}

export interface PendingAction<A = unknown> extends UnknownAction {
  meta: RequestMeta<A>;
}

export interface SucceededAction<A = unknown, R = unknown> extends UnknownAction {
  payload: R;
  meta: RequestMeta<A>;
}

export interface FailedAction<A = unknown> extends UnknownAction {
  payload: unknown;
  error: true;
  meta: RequestMeta<A>;
}

export interface ActionCreator<T, P extends unknown[]> {
  (...args: P): T;
  type: string;
}

export type AppThunk<T = void> = ThunkAction<T, unknown, unknown, UnknownAction>;

/** A request of one domain: dispatched with its arguments, it reports through the domain's slice. */
export interface RequestThunk<A = unknown, R = unknown> {
  (...args: [args?: A, options?: RequestOptions]): AppThunk<Promise<void>>;
  domain: string;
  event: string;
  isMutation: boolean;
  defaultOptions?: RequestOptions;
  getRequestIdAndPagination: (args: A | Error | undefined) => {
    requestId: string;
    pagination?: Pagination;
  };
  selectDomain: (state: unknown) => DomainState;
  request: ActionCreator<
    PendingAction<A>,
    [id: string, args: A, pagination?: Pagination, isBackground?: boolean]
  >;
  /** Somebody waits by now for a request that began quietly. */
  movedToForeground: ActionCreator<PendingAction<A>, [id: string, args: A]>;
  success: ActionCreator<
    SucceededAction<A, R>,
    [id: string, result: R, args: A, pagination?: Pagination]
  >;
  failure: ActionCreator<FailedAction<A>, [id: string, error: unknown, args: A]>;
}
