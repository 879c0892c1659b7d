import {useEffect, useEffectEvent, useState} from 'react';
import {
  DispatchableHookRequestStatus,
  useAwaitableDispatch,
} from '#/core/requests/createUseDispatchableRequestHook';
import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {ChronologicalOffsetComparisonOperator} from '#/core/rest/client';
import {useAppSelector} from '#/core/store/hooks';
import {getRecipientId} from './activitiesSlice';
import {useGetActivityList} from './hooks';
import {makeSelectActivitiesByRecipientId} from './selectors';
import type {Activity, ActivityListArgs} from './types';

const {Greater, Lesser} = ChronologicalOffsetComparisonOperator;

const getTimes = (activities: readonly Activity[]): number[] =>
  activities.flatMap(activity => activity.created_at ?? []);

/**
 * Returns a recipient's activities, newest first, and functions that load older and newer ones.
 * Without arguments, the hook doesn't send any request.
 */
export function useGetChronologicalActivities(args?: Omit<ActivityListArgs, 'offset'>) {
  const [selectActivities] = useState(makeSelectActivitiesByRecipientId);
  const recipientId = args && getRecipientId(args);
  const data = useAppSelector(state =>
    recipientId === undefined ? undefined : selectActivities(state, {recipientId}),
  );
  const [hasMoreResults, setHasMoreResults] = useState(true);
  /** How many background requests have failed in a row. */
  const [failureCount, setFailureCount] = useState(0);
  const {dispatchRequest, isLoading, status} = useAwaitableDispatch(useGetActivityList());

  /** Returns undefined if the request fails. Callers don't need to report the error. */
  const loadPage = async (offset?: string, options?: RequestOptions) => {
    if (!args) return undefined;
    const page = await dispatchRequest({...args, ...(offset && {offset})}, options).catch(
      () => undefined,
    );
    setFailureCount(count => (options?.isBackground && !page ? count + 1 : 0));
    return page && {times: getTimes(page), isFull: page.length >= args.limit};
  };

  /** Loads the first page or an older one. A page that isn't full is the last one. */
  const loadOlderPage = async (offset?: string, options?: RequestOptions) => {
    const page = await loadPage(offset, options);
    if (page) setHasMoreResults(page.isFull);
  };

  const loadMore = async () => {
    const oldest = getTimes(data ?? []).at(-1);
    if (hasMoreResults && !isLoading && oldest) await loadOlderPage(`${Lesser}${oldest}`);
  };

  const revalidate = async (options?: RequestOptions) => {
    const newestKnown = getTimes(data ?? [])[0];
    if (!newestKnown) return loadOlderPage(undefined, options);
    let page = await loadPage(`${Greater}${newestKnown}`, options);
    // If the page is full, there might be more new activities. Load older pages until they reach
    // the activities that are already in the list.
    let previousOldest = Number.POSITIVE_INFINITY;
    while (page?.isFull) {
      const oldest = page.times.at(-1);
      if (!oldest || oldest <= newestKnown) return;
      // Stop if this page isn't older than the previous one. Otherwise, a server that always sends
      // the same page would cause an endless loop.
      if (oldest >= previousOldest) return;
      previousOldest = oldest;
      page = await loadPage(`${Lesser}${oldest}`, options);
    }
  };

  const loadInitialActivities = useEffectEvent(() => {
    if (data?.length === 0) void loadOlderPage();
    // Refetch even if the unread count hasn't changed, because new activities might already have
    // been read on another device.
    else if (data) void revalidate({isBackground: true});
  });
  useEffect(() => {
    if (recipientId) loadInitialActivities();
  }, [recipientId]);

  return {
    data,
    hasMoreResults,
    loadMore,
    revalidate,
    failureCount,
    hasFailed: status === RequestStatus.Failed,
    isLoading: isLoading || (!data?.length && status === DispatchableHookRequestStatus.Waiting),
  };
}
