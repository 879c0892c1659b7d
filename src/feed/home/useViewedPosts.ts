import {useIsFocused} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {selectIsShown} from '#/feed/data/selectors';
import {trackingOf} from '#/feed/post/tracking';

const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 1000};

type Row = {item: string; index: number | null};

/** Follows which posts of one feed are in view, and tells of each when it is first seen. */
export function useViewedPosts(feedId: string) {
  const store = useStore<RootState>();
  const [rows, setRows] = useState<readonly Row[]>([]);
  // A list can't take another handler.
  const [listProps] = useState(() => ({
    viewabilityConfig,
    onViewableItemsChanged: (change: {viewableItems: Row[]}) => setRows(change.viewableItems),
  }));

  // A list reports its rows also in a tab that nobody looks at.
  const isFocused = useIsFocused();
  const isWatched = useDebouncedProp(isFocused, viewabilityConfig.minimumViewTime) && isFocused;

  const viewed = useRef(new Set<string>());
  useEffect(() => {
    if (!isWatched) return;
    const state = store.getState();
    for (const {item: id, index} of rows) {
      if (viewed.current.has(id) || !selectIsShown(state, {postId: id, feedId})) continue;
      viewed.current.add(id);
      trackingOf(state, {id, feedId, position: index ?? 0}).trackPostViewed();
    }
  }, [rows, isWatched, feedId, store]);

  return {viewable: isFocused ? rows.map(({item}) => item) : [], listProps};
}
