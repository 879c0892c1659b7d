import {useIsFocused} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {selectHasContent} from '#/feed/data/selectors';
import {getPostTracking} from '#/feed/post/useTracking';

const MIN_VIEW_MS = 1000;

/** The list's own wait would forgive a post that leaves and comes back in the meantime. */
const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 0};

type ViewableItemsChange = {viewableItems: {index: number | null}[]};

/** Follows which posts of one feed are in view, and tells of each when it is first seen. */
export function useViewedPosts(feedId: string, rows: readonly string[]) {
  const store = useStore<RootState>();
  // A list reports its rows also in a tab that nobody looks at.
  const isFocused = useIsFocused();
  const [viewableIds, setViewableIds] = useState<readonly string[]>([]);
  // By place: a list says nothing when other posts take the places that are in view.
  const visibleIndexes = useRef<readonly number[]>([]);
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());
  const viewedIds = useRef(new Set<string>());

  const markViewed = useLatestCallback((id: string) => {
    setViewableIds(previousIds => [...previousIds, id]);
    const state = store.getState();
    if (viewedIds.current.has(id) || !selectHasContent(state, {postId: id, feedId})) return;
    viewedIds.current.add(id);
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: these change what is in view
  useEffect(updateVisiblePosts, [rows, isFocused]);
  useEffect(() => {
    const pendingTimers = timers.current;
    return () => {
      for (const timer of pendingTimers.values()) clearTimeout(timer);
      pendingTimers.clear();
    };
  }, []);

  // A list can't take another handler.
  const [listProps] = useState(() => ({
    viewabilityConfig,
    onViewableItemsChanged({viewableItems}: ViewableItemsChange) {
      visibleIndexes.current = viewableItems.flatMap(({index}) => index ?? []);
      updateVisiblePosts();
    },
  }));
  return {viewableIds, listProps};
}
