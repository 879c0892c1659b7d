import type {ThunkAction, UnknownAction} from '@reduxjs/toolkit';
import type {ChangeTracking} from './changeTracking';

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

/**
 * Refers to the data that a request has loaded. This is the id of one entity, a list of ids, or a
 * map of ids such as `{members: ['7', '8']}`. In a domain with a single entity, it is the name of
 * one of that entity's fields, such as "badges".
 */
export type RequestResult = string | string[] | Record<string, string | string[]> | null;

export interface RequestRecord {
  status: RequestStatus | null;
  /** When the last request with this id started, in epoch milliseconds. */
  lastRequested: number | null;
  error: unknown;
  result: RequestResult;
  pagination?: Pagination;
  /**
   * The number of failures since the last success. A 404 doesn't count, because a retry can't fix
   * it.
   */
  failureCount?: number;
  /**
   * The values that these fields had before a background request. While that request is pending or
   * if it has failed, components get these values instead of the current ones.
   */
  shownToViews?: Pick<RequestRecord, 'status' | 'error' | 'pagination'>;
}

export type RequestRecords = Record<string, RequestRecord>;

export interface EntitiesState<E = unknown> extends ChangeTracking {
  entities: Record<string, E>;
  requests: RequestRecords;
}

/** The state of a domain that contains a single entity instead of a map of entities. */
export interface SingletonState<E = unknown> extends ChangeTracking {
  entity: E;
  requests: RequestRecords;
}

export type DomainState = EntitiesState | SingletonState;

export interface RequestOptions {
  /** How long a loaded result counts as fresh, in ms. */
  staleTime?: number;
  /** Ignores cached results, but can still reuse a pending request. */
  force?: boolean;
  /**
   * Ignores cached results and pending requests, because both might be older than a known change.
   */
  forceNew?: boolean;
  /** Hides loading and failures from components, because the user didn't start this request. */
  isBackground?: boolean;
  /**
   * Refetches every 5 instead of 30 seconds while there is no realtime connection, and retries more
   * often after failures.
   */
  shouldPollFast?: boolean;
}

/** Refetches data in the background after it has changed on the server. */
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

/** Creates thunks that send a request and store its status and data in the domain's slice. */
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
  /**
   * Dispatched when a component starts to wait for a pending background request. From then on, the
   * request's loading state is visible to components.
   */
  movedToForeground: ActionCreator<PendingAction<A>, [id: string, args: A]>;
  success: ActionCreator<
    SucceededAction<A, R>,
    [id: string, result: R, args: A, pagination?: Pagination]
  >;
  failure: ActionCreator<FailedAction<A>, [id: string, error: unknown, args: A]>;
}
