import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {getHttpStatus, getServerError, isInvalidTokenError, isNotFound} from '#/core/rest/errors';

/** How the loading of something stands. The result of any request binding fits as it is. */
export interface LoadingState {
  isLoading: boolean;
  isRevalidating?: boolean | (() => boolean);
  error?: unknown;
  /** Null while nothing is asked for, as in a search without a word. */
  status?: RequestStatus | null;
  revalidate(options?: RequestOptions): unknown;
  hasMoreResults?: boolean;
  /** Asks for what follows the `rows` that are shown, or again for a page that has failed. */
  loadMore?(rows?: number): unknown;
}

export const isRefetching = ({isRevalidating}: LoadingState): boolean =>
  Boolean(typeof isRevalidating === 'function' ? isRevalidating() : isRevalidating);

export const isFetching = (loading: LoadingState): boolean =>
  loading.isLoading || isRefetching(loading);

export const hasNextPage = ({hasMoreResults, loadMore}: LoadingState): boolean =>
  Boolean(hasMoreResults && loadMore);

/** Why there is nothing to show. Only an answer can say that something is empty. */
export function getFallbackType(
  loading: LoadingState,
): 'placeholder' | 'failed' | 'gone' | 'idle' | 'empty' {
  if (isFetching(loading)) return 'placeholder';
  if (loading.error) return loading.error === GONE_ERROR ? 'gone' : 'failed';
  return loading.status === null ? 'idle' : 'empty';
}

/** A player who asks again wants the service's answer, not the one that is held. */
export const refetch = (loading: LoadingState): void => void loading.revalidate({force: true});

/** Nobody has pressed anything, so nothing shows but the answer. */
export const refetchInBackground = (loading: LoadingState): void =>
  void loading.revalidate({force: true, isBackground: true});

/** For what may not exist: a service that says so has answered, and asking again won't help. */
export const treatNotFoundAsEmpty = (loading: LoadingState): LoadingState =>
  isNotFound(loading.error) ? {...loading, error: undefined} : loading;

const GONE_ERROR = new Error('This is not there, or no longer');

/** With these, in its own words, a service says for good that it has no such page for this player. */
const FINAL_STATUSES: unknown[] = [400, 403, 410];
const isFinalRefusal = (error: unknown) =>
  Boolean(getServerError(error)) &&
  FINAL_STATUSES.includes(getHttpStatus(error)) &&
  !isInvalidTokenError(error);

/**
 * For the record that a page is about. Of anything else a 404 may say that it hasn't begun, or has
 * none. One that was there may have gone by a push.
 */
export function treatNotFoundAsGone(loading: LoadingState & {data?: unknown}): LoadingState {
  const {error, status} = loading;
  const isGone = status === RequestStatus.Loaded && 'data' in loading && !loading.data;
  return isGone || isNotFound(error) || isFinalRefusal(error)
    ? {...loading, error: GONE_ERROR}
    : loading;
}

/** For a view that needs several answers: it waits for all, and fails with any. */
export const combineLoading = (...loadingStates: LoadingState[]): LoadingState => ({
  isLoading: loadingStates.some(loading => loading.isLoading),
  isRevalidating: loadingStates.some(isFetching),
  error: loadingStates.find(loading => loading.error)?.error,
  revalidate(options) {
    for (const loading of loadingStates) loading.revalidate(options);
  },
});
