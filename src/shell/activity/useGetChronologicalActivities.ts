import {useEffect, useEffectEvent, useState} from 'react';
import {
  DispatchableHookRequestStatus,
  useAwaitableDispatch,
} from '#/core/requests/createUseDispatchableRequestHook';
import {type RequestOptions, RequestStatus} from '#/core/requests/types';
import {ChronologicalOffsetComparisonOperator} from '#/core/rest/client';
import {useAppSelector} from '#/core/store/hooks';
import {recipientIdOf} from './activitiesSlice';
import {useGetActivityList} from './hooks';
import {makeSelectActivitiesByRecipientId} from './selectors';
import type {Activity, ActivityListArgs} from './types';

const {Greater, Lesser} = ChronologicalOffsetComparisonOperator;

const timesOf = (activities: readonly Activity[]): number[] =>
  activities.flatMap(activity => activity.created_at ?? []);

/**
 * Somebody's activities, the newest first, and ways to load older and newer ones. Without
 * arguments, while nobody knows whose, it waits.
 */
export function useGetChronologicalActivities(args?: Omit<ActivityListArgs, 'offset'>) {
  const [selectActivities] = useState(makeSelectActivitiesByRecipientId);
  const recipientId = args && recipientIdOf(args);
  const data = useAppSelector(state =>
    recipientId === undefined ? undefined : selectActivities(state, {recipientId}),
  );
  const [hasMoreResults, setHasMoreResults] = useState(true);
  /** How often in a row what no player has asked for could not be had. */
  const [failureCount, setFailures] = useState(0);
  const {dispatchRequest, isLoading, status} = useAwaitableDispatch(useGetActivityList());

  /** A page, or nothing when it can't be had. The request layer has reported why. */
  const load = async (offset?: string, options?: RequestOptions) => {
    if (!args) return undefined;
    const page = await dispatchRequest({...args, ...(offset && {offset})}, options).catch(
      () => undefined,
    );
    setFailures(count => (options?.isBackground && !page ? count + 1 : 0));
    return page && {times: timesOf(page), isFull: page.length >= args.limit};
  };

  /** Only a page that goes down to the end of the feed can tell whether there is more. */
  const loadDownwards = async (offset?: string, options?: RequestOptions) => {
    const page = await load(offset, options);
    if (page) setHasMoreResults(page.isFull);
  };

  const loadMore = async () => {
    const oldest = timesOf(data ?? []).at(-1);
    if (hasMoreResults && !isLoading && oldest) await loadDownwards(`${Lesser}${oldest}`);
  };

  const revalidate = async (options?: RequestOptions) => {
    const newest = timesOf(data ?? [])[0];
    if (!newest) return loadDownwards(undefined, options);
    let page = await load(`${Greater}${newest}`, options);
    // More has happened than one page holds: what lies between it and the known ones follows.
    let bottom = Number.POSITIVE_INFINITY;
    while (page?.isFull) {
      const oldest = page.times.at(-1);
      if (!oldest || oldest <= newest || oldest >= bottom) return;
      bottom = oldest;
      page = await load(`${Lesser}${oldest}`, options);
    }
  };

  const loadFirst = useEffectEvent(() => {
    if (data?.length === 0) void loadDownwards();
    // Something new may have been read elsewhere, so that no count speaks of it.
    else if (data) void revalidate({isBackground: true});
  });
  useEffect(() => {
    if (recipientId) loadFirst();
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
