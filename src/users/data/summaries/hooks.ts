import {useEffect, useEffectEvent} from 'react';
import {selectIsOnline} from '#/core/device/connectivity';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeDecayer} from '#/core/time/backoff';
import {getMissingUserSummaries} from './missing';
import {getUserSummaries, getUserSummariesV2} from './requests';
import type {UserSummary, UserSummaryV2} from './types';

const summaries = createSelectEntityListByRequest<UserSummary>();
const summariesV2 = createSelectEntityListByRequest<UserSummaryV2>();

export const useGetUserSummaries = createUseRequestHook(getUserSummaries, summaries);
export const useGetUserSummariesV2 = createUseRequestHook(getUserSummariesV2, summariesV2);
export const useGetNormalizedUserSummaries = createUseRequestHook(
  getUserSummaries,
  (slice, record) => summaries(slice, record)?.map(({id, ...summary}) => ({...summary, guid: id})),
);
export const useDispatchableGetUserSummaries = createUseDispatchableRequestHook(
  getUserSummaries,
  summaries,
);
export const useDispatchableGetUserSummariesV2 = createUseDispatchableRequestHook(
  getUserSummariesV2,
  summariesV2,
);

const pauseBeforeAsking = makeDecayer({size: 2000, decay: 2, maxSize: 600_000});

/**
 * Sees to it that the store holds a summary of each of these users; rows read their own. What fails
 * is asked for again after a growing pause, and when the network returns.
 */
export function useGetChunkedUserSummaries(userIds?: readonly string[]): void {
  const dispatch = useAppDispatch();
  const isOnline = useAppSelector(selectIsOnline);
  const fetchMissing = useEffectEvent(() => dispatch(getMissingUserSummaries(userIds ?? [])));
  const listed = userIds?.join();

  useEffect(() => {
    if (!listed || !isOnline) return;
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    async function ask(attempt: number) {
      const isComplete = await fetchMissing();
      if (isComplete || !isWanted) return;
      timer = setTimeout(() => ask(attempt + 1), pauseBeforeAsking(attempt));
    }
    void ask(0);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [listed, isOnline]);
}
