import {useIsFocused} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {selectHasContent} from '#/feed/data/selectors';
import {getPostTracking} from '#/feed/post/useTracking';

const MIN_VIEW_MS = 1000;

/**
 * `useViewedPosts` measures the time itself, because the list wouldn't restart its
 * `minimumViewTime` for a post that leaves the screen and returns.
 */
const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 0};

type ViewableItemsChange = {viewableItems: {index: number | null}[]};

/** Returns the posts that have been on screen for a second, and tracks the first view of each. */
export function useViewedPosts(feedId: string, rows: readonly string[]) {
  const store = useStore<RootState>();
  // Check the focus, because lists report visible rows even while another tab or screen covers
  // them.
  const isFocused = useIsFocused();
  const [viewableIds, setViewableIds] = useState<readonly string[]>([]);
  // Store indexes instead of IDs. The list reports which rows are visible, but not when another
  // post moves into one of these rows.
  const visibleIndexes = useRef<readonly number[]>([]);
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());
  const trackedIds = useRef(new Set<string>());

  const markViewed = useLatestCallback((id: string) => {
    setViewableIds(previousIds => [...previousIds, id]);
    const state = store.getState();
    if (trackedIds.current.has(id) || !selectHasContent(state, {postId: id, feedId})) return;
    trackedIds.current.add(id);
    getPostTracking(state, {id, feedId, position: rows.indexOf(id)}).trackPostViewed();
  });

  const updateVisiblePosts = useLatestCallback(() => {
    const visibleIds = isFocused ? visibleIndexes.current.flatMap(index => rows[index] ?? []) : [];
    for (const [id, timer] of timers.current) {
      if (visibleIds.includes(id)) continue;
      clearTimeout(timer);
      timers.current.delete(id);
      setViewableIds(previousIds =>
        previousIds.includes(id) ? previousIds.filter(otherId => otherId !== id) : previousIds,
      );
    }
    for (const id of visibleIds) {
      if (!timers.current.has(id))
        timers.current.set(
          id,
          setTimeout(() => markViewed(id), MIN_VIEW_MS),
        );
    }
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: both change which posts are visible
  useEffect(updateVisiblePosts, [rows, isFocused]);
  useEffect(() => {
    const pendingTimers = timers.current;
    return () => {
      for (const timer of pendingTimers.values()) clearTimeout(timer);
      pendingTimers.clear();
    };
  }, []);

  // These props are created only once, because the list doesn't support changing them later.
  const [listProps] = useState(() => ({
    viewabilityConfig,
    onViewableItemsChanged({viewableItems}: ViewableItemsChange) {
      visibleIndexes.current = viewableItems.flatMap(({index}) => index ?? []);
      updateVisiblePosts();
    },
  }));
  return {viewableIds, listProps};
}
