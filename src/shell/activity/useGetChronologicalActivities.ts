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
 * Somebody's activities, the newest first, and ways to load older and newer ones. Without
 * arguments, while nobody knows whose, it waits.
 */
export function useGetChronologicalActivities(args?: Omit<ActivityListArgs, 'offset'>) {
  const [selectActivities] = useState(makeSelectActivitiesByRecipientId);
  const recipientId = args && getRecipientId(args);
  const data = useAppSelector(state =>
    recipientId === undefined ? undefined : selectActivities(state, {recipientId}),
  );
  const [hasMoreResults, setHasMoreResults] = useState(true);
  /** How often in a row what no player has asked for could not be had. */
  const [failureCount, setFailureCount] = useState(0);
  const {dispatchRequest, isLoading, status} = useAwaitableDispatch(useGetActivityList());

  /** A page, or nothing when it can't be had. The request layer has reported why. */
  const loadPage = async (offset?: string, options?: RequestOptions) => {
    if (!args) return undefined;
    const page = await dispatchRequest({...args, ...(offset && {offset})}, options).catch(
      () => undefined,
    );
    setFailureCount(count => (options?.isBackground && !page ? count + 1 : 0));
    return page && {times: getTimes(page), isFull: page.length >= args.limit};
  };

  /** Only a page that goes down to the end of the feed can tell whether there is more. */
  const loadPageToEnd = async (offset?: string, options?: RequestOptions) => {
    const page = await loadPage(offset, options);
    if (page) setHasMoreResults(page.isFull);
  };

  const loadMore = async () => {
    const oldest = getTimes(data ?? []).at(-1);
    if (hasMoreResults && !isLoading && oldest) await loadPageToEnd(`${Lesser}${oldest}`);
  };

  const revalidate = async (options?: RequestOptions) => {
    const newest = getTimes(data ?? [])[0];
    if (!newest) return loadPageToEnd(undefined, options);
    let page = await loadPage(`${Greater}${newest}`, options);
    // More has happened than one page holds: what lies between it and the known ones follows.
    let oldestLoaded = Number.POSITIVE_INFINITY;
    while (page?.isFull) {
      const oldest = page.times.at(-1);
      if (!oldest || oldest <= newest || oldest >= oldestLoaded) return;
      oldestLoaded = oldest;
      page = await loadPage(`${Lesser}${oldest}`, options);
    }
  };

  const loadInitialActivities = useEffectEvent(() => {
    if (data?.length === 0) void loadPageToEnd();
    // Something new may have been read elsewhere, so that no count speaks of it.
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
