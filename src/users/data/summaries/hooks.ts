/*
 * Connects components to the requests for user summaries. Most hooks pair a request with a
 * selector that returns its list of summaries. The last hook returns nothing: it fills the store
 * in the background and repeats `getMissingUserSummaries` until nothing is missing, the list
 * changes, the connection drops or the component unmounts.
 */
import {useEffect, useEffectEvent} from 'react';
import {selectIsOnline} from '#/core/device/connectivity';
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeDecayer} from '#/core/time/backoff';
import {getMissingUserSummaries} from './getMissingUserSummaries';
import {getUserSummaries, getUserSummariesV2} from './requests';
import type {UserSummary, UserSummaryV2} from './types';

const selectSummaries = createSelectEntityListByRequest<UserSummary>();
const selectSummariesV2 = createSelectEntityListByRequest<UserSummaryV2>();

export const useGetUserSummaries = createUseRequestHook(getUserSummaries, selectSummaries);
export const useGetUserSummariesV2 = createUseRequestHook(getUserSummariesV2, selectSummariesV2);
/**
 * Sends the same request as `useGetUserSummaries`, but renames the `id` of each summary to `guid`.
 */
export const useGetNormalizedUserSummaries = createUseRequestHook(
  getUserSummaries,
  (slice, record) =>
    selectSummaries(slice, record)?.map(({id, ...summary}) => ({...summary, guid: id})),
);
export const useDispatchableGetUserSummaries = createUseDispatchableRequestHook(
  getUserSummaries,
  selectSummaries,
);
export const useDispatchableGetUserSummariesV2 = createUseDispatchableRequestHook(
  getUserSummariesV2,
  selectSummariesV2,
);

/** Returns a delay in milliseconds: 2 seconds at first, then doubled up to 10 minutes. */
const getRetryDelay = makeDecayer({size: 2000, decay: 2, maxSize: 600_000});

/**
 * Makes sure that the store contains the summaries of these users, so that list rows can select
 * them. Retries failed requests with a growing delay, and after a reconnect.
 */
export function useGetChunkedUserSummaries(userIds?: readonly string[]): void {
  const dispatch = useAppDispatch();
  const isOnline = useAppSelector(selectIsOnline);
  const fetchMissing = useEffectEvent(() => dispatch(getMissingUserSummaries(userIds ?? [])));
  // Callers may pass a new array on every render. The joined string changes only if the IDs or
  // their order do, so equal lists don't restart the retries.
  const userIdsKey = userIds?.join();

  useEffect(() => {
    if (!userIdsKey || !isOnline) return;
    let isActive = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    async function fetchWithRetries(attempt: number) {
      // This also resolves to false, without a request of its own, while another view is still
      // fetching the same users. A later attempt then finds them stored.
      const isComplete = await fetchMissing();
      // The cleanup can run while a request is in flight, when there is no timer to clear. Without
      // this check, a new timer would start after the unmount.
      if (isComplete || !isActive) return;
      timer = setTimeout(() => fetchWithRetries(attempt + 1), getRetryDelay(attempt));
    }
    void fetchWithRetries(0);
    return () => {
      isActive = false;
      clearTimeout(timer);
    };
  }, [userIdsKey, isOnline]);
}
