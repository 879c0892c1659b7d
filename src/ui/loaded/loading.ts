import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {isNotFound, isTokenRefusal, serviceError, statusOf} from '#/core/rest/errors';

/** How the loading of something stands. The result of any request binding fits as it is. */
export interface Loading {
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

export const isReadAgain = ({isRevalidating}: Loading): boolean =>
  Boolean(typeof isRevalidating === 'function' ? isRevalidating() : isRevalidating);

export const isBusy = (loading: Loading): boolean => loading.isLoading || isReadAgain(loading);

export const hasNextPage = ({hasMoreResults, loadMore}: Loading): boolean =>
  Boolean(hasMoreResults && loadMore);

/** Why there is nothing to show. Only an answer can say that something is empty. */
export function chooseAbsence(
  loading: Loading,
): 'placeholder' | 'failed' | 'gone' | 'idle' | 'empty' {
  if (isBusy(loading)) return 'placeholder';
  if (loading.error) return loading.error === GONE ? 'gone' : 'failed';
  return loading.status === null ? 'idle' : 'empty';
}

/** A player who asks again wants the service's answer, not the one that is held. */
export const reload = (loading: Loading): void => void loading.revalidate({force: true});

/** Nobody has pressed anything, so nothing shows but the answer. */
export const reloadQuietly = (loading: Loading): void =>
  void loading.revalidate({force: true, quiet: true});

/** For what may not exist: a service that says so has answered, and asking again won't help. */
export const noneIfNotFound = (loading: Loading): Loading =>
  isNotFound(loading.error) ? {...loading, error: undefined} : loading;

const GONE = new Error('This is not there, or no longer');

/** With these, in its own words, a service says for good that it has no such page for this player. */
const VERDICTS: unknown[] = [400, 403, 410];
const isVerdict = (error: unknown) =>
  Boolean(serviceError(error)) && VERDICTS.includes(statusOf(error)) && !isTokenRefusal(error);

/**
 * For the record that a page is about. Of anything else a 404 may say that it hasn't begun, or has
 * none. One that was there may have gone by a push.
 */
export function goneIfNotFound(loading: Loading & {data?: unknown}): Loading {
  const {error, status} = loading;
  const hasGone = status === RequestStatus.Loaded && 'data' in loading && !loading.data;
  return hasGone || isNotFound(error) || isVerdict(error) ? {...loading, error: GONE} : loading;
}

/** For a view that needs several answers: it waits for all, and fails with any. */
export const loadingAll = (...parts: Loading[]): Loading => ({
  isLoading: parts.some(part => part.isLoading),
  isRevalidating: parts.some(isBusy),
  error: parts.find(part => part.error)?.error,
  revalidate(options) {
    for (const part of parts) part.revalidate(options);
  },
});
