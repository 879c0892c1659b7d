import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {getHttpStatus, getServerError, isInvalidTokenError, isNotFound} from '#/core/rest/errors';

/** The state of a request whose data is shown. The results of all request hooks have this type. */
export interface LoadingState {
  isLoading: boolean;
  isRevalidating?: boolean | (() => boolean);
  error?: unknown;
  /** Null if nothing has been requested, for example while a search field is empty. */
  status?: RequestStatus | null;
  revalidate(options?: RequestOptions): unknown;
  hasMoreResults?: boolean;
  /** Requests the next page, or retries the last one. `rows` is the number of rows displayed. */
  loadMore?(rows?: number): unknown;
}

export const isRefetching = ({isRevalidating}: LoadingState): boolean =>
  Boolean(typeof isRevalidating === 'function' ? isRevalidating() : isRevalidating);

export const isFetching = (loading: LoadingState): boolean =>
  loading.isLoading || isRefetching(loading);

export const hasNextPage = ({hasMoreResults, loadMore}: LoadingState): boolean =>
  Boolean(hasMoreResults && loadMore);

/** Returns why there is no content to show. */
export function getFallbackType(
  loading: LoadingState,
): 'placeholder' | 'failed' | 'gone' | 'idle' | 'empty' {
  if (isFetching(loading)) return 'placeholder';
  if (loading.error) return loading.error === GONE_ERROR ? 'gone' : 'failed';
  return loading.status === null ? 'idle' : 'empty';
}

/** Refetches at the player's request, so cached data isn't enough. */
export const refetch = (loading: LoadingState): void => void loading.revalidate({force: true});

/** Refetches without showing progress or errors, because the player didn't request this. */
export const refetchInBackground = (loading: LoadingState): void =>
  void loading.revalidate({force: true, isBackground: true});

/** For data that may not exist. A 404 then counts as an empty result, as a retry won't help. */
export const treatNotFoundAsEmpty = (loading: LoadingState): LoadingState =>
  isNotFound(loading.error) ? {...loading, error: undefined} : loading;

const GONE_ERROR = new Error('The record does not exist or was deleted');

/**
 * If a service responds with one of these statuses in its own error format, the player can't open
 * the page, and a retry won't help.
 */
const FINAL_STATUSES: unknown[] = [400, 403, 410];
const isFinalRefusal = (error: unknown) =>
  Boolean(getServerError(error)) &&
  FINAL_STATUSES.includes(getHttpStatus(error)) &&
  !isInvalidTokenError(error);

/**
 * For the main record of a page, which no longer exists if the response is a 404. For other data, a
 * 404 may mean that there is none yet. A realtime event can also remove a loaded record.
 */
export function treatNotFoundAsGone(loading: LoadingState & {data?: unknown}): LoadingState {
  const {error, status} = loading;
  const isDeleted = status === RequestStatus.Loaded && 'data' in loading && !loading.data;
  return isDeleted || isNotFound(error) || isFinalRefusal(error)
    ? {...loading, error: GONE_ERROR}
    : loading;
}

/** Combines the requests of a view that needs all of them. If one fails, the view has failed. */
export const combineLoading = (...loadingStates: LoadingState[]): LoadingState => ({
  isLoading: loadingStates.some(loading => loading.isLoading),
  isRevalidating: loadingStates.some(isFetching),
  error: loadingStates.find(loading => loading.error)?.error,
  revalidate(options) {
    for (const loading of loadingStates) loading.revalidate(options);
  },
});
