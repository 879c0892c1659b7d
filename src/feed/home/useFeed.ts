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

const NONE: string[] = [];

/** Loads a profile's feed, or without one the home feed: a page at a time, back in time. */
export function useFeed(profile: ProfileRef | undefined, shouldFetch: boolean) {
  const feedId = makeSocialProfileId(profile ?? {});
  const requestId = makeFetchFeedRequestId(feedId);
  const store = useStore<RootState>();
  const ids = useAppSelector(state => select.selectSortedFeedPostIds(state, {feedId}));
  const hasMore = useAppSelector(state => select.selectFeedHasMorePosts(state, {feedId}));
  const request = useAppSelector(state => selectRequest(state, requestId));
  const isOnline = useAppSelector(selectIsOnline);
  const mayFetch = useAppSelector(selectIsLoggedIn) && shouldFetch;
  const isFocused = useIsFocused();
  const [isPaging, setIsPaging] = useState(false);
  /** Nobody has asked for it, and the feed is known to be empty: only posts change what it shows. */
  const [isQuiet, setIsQuiet] = useState(false);

  function fetch(offset?: string, isUnasked = false): void {
    // A pull shows what is under way, too.
    if (!isUnasked) setIsQuiet(false);
    if (!mayFetch || selectIsFetching(store.getState(), requestId)) return;
    setIsPaging(offset !== undefined);
    if (isUnasked) setIsQuiet(ids !== undefined && (isQuiet || !request?.error));
    const query = {profile_id: profile?.id, profile_type: profile?.type, offset};
    store.dispatch(withRequestId(fetchPosts.request)(requestId, query));
  }

  // Never asked for, or emptied by a change of the filter.
  const isMissing = !request || (!ids && !request.isFetching && !request.error);
  const fetchFirst = useEffectEvent(() => fetch());
  useEffect(() => {
    if (isMissing && mayFetch) fetchFirst();
  }, [isMissing, mayFetch]);

  const fillAgain = useEffectEvent(() => {
    if (profile ? request?.error && !ids?.length : !ids?.length) fetch(undefined, true);
  });
  useEffect(() => {
    if (isFocused && isOnline) fillAgain();
  }, [isFocused, isOnline]);

  const isFetching = shouldFetch && (isMissing || Boolean(!isQuiet && request?.isFetching));
  const isRefreshing = isFetching && !isPaging && Boolean(ids?.length);
  const loading: LoadingState = {
    isLoading: isFetching && !isRefreshing,
    isRevalidating: isRefreshing,
    error: shouldFetch && !isQuiet ? request?.error : undefined,
    hasMoreResults: hasMore,
    revalidate: () => isOnline && fetch(),
    loadMore() {
      const last = {postId: ids?.at(-1), feedId};
      const time = select.selectPostInteractionLastInteractedAt(store.getState(), last);
      if (time) fetch(`${ChronologicalOffsetComparisonOperator.Lesser}${time}`);
    },
  };
  return {feedId, ids: (shouldFetch && ids) || NONE, loading, isOnline};
}
