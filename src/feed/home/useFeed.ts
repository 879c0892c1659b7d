import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectIsLoggedIn} from '#/auth/tokens/selectors';
import {selectIsOnline} from '#/core/device/connectivity';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectIsFetching, selectRequest} from '#/core/legacyRequests/selectors';
import {ChronologicalOffsetComparisonOperator} from '#/core/rest/client';
import {useAppSelector} from '#/core/store/hooks';
import {makeFetchFeedRequestId} from '#/feed/data/ids';
import * as select from '#/feed/data/selectors';
import {fetchPosts} from '#/feed/data/socialActions';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import type {ProfileRef} from '#/feed/data/types';
import type {LoadingState} from '#/ui/async/loadingState';

const NO_IDS: string[] = [];

/** Loads the feed of a profile or, without a profile, the home feed. Newest posts come first. */
export function useFeed(profile: ProfileRef | undefined, shouldFetch: boolean) {
  const feedId = makeSocialProfileId(profile ?? {});
  const requestId = makeFetchFeedRequestId(feedId);
  const store = useStore<RootState>();
  const ids = useAppSelector(state => select.selectSortedFeedPostIds(state, {feedId}));
  const hasMore = useAppSelector(state => select.selectFeedHasMorePosts(state, {feedId}));
  const request = useAppSelector(state => selectRequest(state, requestId));
  const isOnline = useAppSelector(selectIsOnline);
  const canFetch = useAppSelector(selectIsLoggedIn) && shouldFetch;
  const isFocused = useIsFocused();
  const [isPaging, setIsPaging] = useState(false);
  /**
   * Whether the current request was sent automatically because the feed was empty. Its progress and
   * errors are hidden, because the screen should change only if there are new posts.
   */
  const [isBackgroundFetch, setIsBackgroundFetch] = useState(false);

  function fetchPage(offset?: string, isBackground = false): void {
    // If the user pulls to refresh during a background request, show the progress of that request.
    if (!isBackground) setIsBackgroundFetch(false);
    if (!canFetch || selectIsFetching(store.getState(), requestId)) return;
    setIsPaging(offset !== undefined);
    // Show the progress of a background request, too, if the feed was never loaded or if the screen
    // shows an error.
    if (isBackground)
      setIsBackgroundFetch(ids !== undefined && (isBackgroundFetch || !request?.error));
    const query = {profile_id: profile?.id, profile_type: profile?.type, offset};
    store.dispatch(withRequestId(fetchPosts.request)(requestId, query));
  }

  // The feed was never requested, or it was cleared, for example by a change of the content filter.
  const isNotLoaded = !request || (!ids && !request.isFetching && !request.error);
  const fetchFirstPage = useEffectEvent(() => fetchPage());
  useEffect(() => {
    if (isNotLoaded && canFetch) fetchFirstPage();
  }, [isNotLoaded, canFetch]);

  const refetchIfEmpty = useEffectEvent(() => {
    // Refetch an empty home feed, because it can receive posts at any time. Refetch the empty feed
    // of a profile only after an error.
    const isEmpty = !ids?.length;
    if (isEmpty && (!profile || request?.error)) fetchPage(undefined, true);
  });
  useEffect(() => {
    if (isFocused && isOnline) refetchIfEmpty();
  }, [isFocused, isOnline]);

  const isFetching =
    shouldFetch && (isNotLoaded || Boolean(!isBackgroundFetch && request?.isFetching));
  const isRefreshing = isFetching && !isPaging && Boolean(ids?.length);
  const feedRequest: LoadingState = {
    isLoading: isFetching && !isRefreshing,
    isRevalidating: isRefreshing,
    error: shouldFetch && !isBackgroundFetch ? request?.error : undefined,
    hasMoreResults: hasMore,
    revalidate: () => isOnline && fetchPage(),
    loadMore() {
      const lastPost = {postId: ids?.at(-1), feedId};
      const time = select.selectPostInteractionLastInteractedAt(store.getState(), lastPost);
      if (time) fetchPage(`${ChronologicalOffsetComparisonOperator.Lesser}${time}`);
    },
  };
  return {feedId, ids: (shouldFetch && ids) || NO_IDS, request: feedRequest, isOnline};
}
