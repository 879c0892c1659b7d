import {useIsFocused} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {selectHasContent} from '#/feed/data/selectors';
import {trackingOf} from '#/feed/post/tracking';

const VIEW_MS = 1000;

/** The list's own wait would forgive a post that leaves and comes back in the meantime. */
const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 0};

type Change = {viewableItems: {index: number | null}[]};

/** Follows which posts of one feed are in view, and tells of each when it is first seen. */
export function useViewedPosts(feedId: string, rows: readonly string[]) {
  const store = useStore<RootState>();
  // A list reports its rows also in a tab that nobody looks at.
  const isFocused = useIsFocused();
  const [viewable, setViewable] = useState<readonly string[]>([]);
  // By place: a list says nothing when other posts take the places that are in view.
  const places = useRef<readonly number[]>([]);
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());
  const viewed = useRef(new Set<string>());

  const view = useLatestCallback((id: string) => {
    setViewable(earlier => [...earlier, id]);
    const state = store.getState();
    if (viewed.current.has(id) || !selectHasContent(state, {postId: id, feedId})) return;
    viewed.current.add(id);
    trackingOf(state, {id, feedId, position: rows.indexOf(id)}).trackPostViewed();
  });

  const follow = useLatestCallback(() => {
    const inView = isFocused ? places.current.flatMap(place => rows[place] ?? []) : [];
    for (const [id, timer] of timers.current) {
      if (inView.includes(id)) continue;
      clearTimeout(timer);
      timers.current.delete(id);
      setViewable(earlier =>
        earlier.includes(id) ? earlier.filter(other => other !== id) : earlier,
      );
    }
    for (const id of inView) {
      if (!timers.current.has(id))
        timers.current.set(
          id,
          setTimeout(() => view(id), VIEW_MS),
        );
    }
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: these change what is in view
  useEffect(follow, [rows, isFocused]);
  useEffect(() => {
    const waiting = timers.current;
    return () => {
      for (const timer of waiting.values()) clearTimeout(timer);
      waiting.clear();
    };
  }, []);

  // A list can't take another handler.
  const [listProps] = useState(() => ({
    viewabilityConfig,
    onViewableItemsChanged({viewableItems}: Change) {
      places.current = viewableItems.flatMap(({index}) => index ?? []);
      follow();
    },
  }));
  return {viewable, listProps};
}
