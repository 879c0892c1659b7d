import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {getHttpStatus, getServerError, isInvalidTokenError, isNotFound} from '#/core/rest/errors';

/** The state of a request, as returned by all request hooks. */
export interface LoadingState {
  isLoading: boolean;
  isRevalidating?: boolean | (() => boolean);
  error?: unknown;
  /** Null if nothing has been requested, for example while a search field is empty. */
  status?: RequestStatus | null;
  revalidate(options?: RequestOptions): unknown;
  hasMoreResults?: boolean;
  /**
   * Requests the next page, or retries the last page if it failed. `rows` is the number of rows
   * displayed.
   */
  loadMore?(rows?: number): unknown;
}

export const isRefetching = ({isRevalidating}: LoadingState): boolean =>
  Boolean(typeof isRevalidating === 'function' ? isRevalidating() : isRevalidating);

export const isFetching = (request: LoadingState): boolean =>
  request.isLoading || isRefetching(request);

export const hasNextPage = ({hasMoreResults, loadMore}: LoadingState): boolean =>
  Boolean(hasMoreResults && loadMore);

/** Returns what to show in place of content. "idle" means that nothing has been requested yet. */
export function getFallbackType(
  request: LoadingState,
): 'placeholder' | 'failed' | 'gone' | 'idle' | 'empty' {
  if (isFetching(request)) return 'placeholder';
  if (request.error) return request.error === GONE_ERROR ? 'gone' : 'failed';
  return request.status === null ? 'idle' : 'empty';
}

/** Sends a request again, even if its data is cached, because the player asked for fresh data. */
export const refetch = (request: LoadingState): void => void request.revalidate({force: true});

/**
 * Like `refetch`, but without showing progress or errors. Use this if the player didn't ask for
 * fresh data.
 */
export const refetchInBackground = (request: LoadingState): void =>
  void request.revalidate({force: true, isBackground: true});

/** Treats a 404 as an empty result. Use this for data that might not exist yet. */
export const treatNotFoundAsEmpty = (request: LoadingState): LoadingState =>
  isNotFound(request.error) ? {...request, error: undefined} : request;

const GONE_ERROR = new Error('The record does not exist or was deleted');

/**
 * With these HTTP statuses, the server refuses to return a record, and a retry won't help. This
 * only applies if the response contains an error in the server's own format, because a proxy can
 * send the same statuses.
 */
const FINAL_STATUSES: unknown[] = [400, 403, 410];
const isFinalRefusal = (error: unknown) =>
  Boolean(getServerError(error)) &&
  FINAL_STATUSES.includes(getHttpStatus(error)) &&
  !isInvalidTokenError(error);

/**
 * Treats a record as gone if the response is a 404 or a final refusal, or if a realtime event has
 * removed the loaded record. Use this for the main record of a page. For other data, a 404 can also
 * mean that the data doesn't exist yet.
 */
export function treatNotFoundAsGone(request: LoadingState & {data?: unknown}): LoadingState {
  const {error, status} = request;
  const isDeleted = status === RequestStatus.Loaded && 'data' in request && !request.data;
  return isDeleted || isNotFound(error) || isFinalRefusal(error)
    ? {...request, error: GONE_ERROR}
    : request;
}

/**
 * Combines several requests for a view that needs the data of all of them. If one request fails,
 * the combined request counts as failed.
 */
export const combineRequests = (...requests: LoadingState[]): LoadingState => ({
  isLoading: requests.some(request => request.isLoading),
  isRevalidating: requests.some(isFetching),
  error: requests.find(request => request.error)?.error,
  revalidate(options) {
    for (const request of requests) request.revalidate(options);
  },
});
