import {useIsFocused} from '@react-navigation/native';
import {useEffect, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {selectIsShown} from '#/feed/data/selectors';
import {trackingOf} from '#/feed/post/tracking';

const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 1000};

type Change = {viewableItems: {index: number | null}[]};

/** Follows which posts of one feed are in view, and tells of each when it is first seen. */
export function useViewedPosts(feedId: string, rows: readonly string[]) {
  const store = useStore<RootState>();
  // By place: a list says nothing when other posts take the places that are in view.
  const [places, setPlaces] = useState<readonly number[]>([]);
  // A list can't take another handler.
  const [listProps] = useState(() => ({
    viewabilityConfig,
    onViewableItemsChanged: ({viewableItems}: Change) =>
      setPlaces(viewableItems.flatMap(({index}) => index ?? [])),
  }));

  // A list reports its rows also in a tab that nobody looks at.
  const isFocused = useIsFocused();
  const isWatched = useDebouncedProp(isFocused, viewabilityConfig.minimumViewTime) && isFocused;

  const viewed = useRef(new Set<string>());
  useEffect(() => {
    if (!isWatched) return;
    const state = store.getState();
    for (const position of places) {
      const id = rows[position];
      if (!id || viewed.current.has(id) || !selectIsShown(state, {postId: id, feedId})) continue;
      viewed.current.add(id);
      trackingOf(state, {id, feedId, position}).trackPostViewed();
    }
  }, [places, rows, isWatched, feedId, store]);

  return {viewable: isFocused ? places.flatMap(place => rows[place] ?? []) : [], listProps};
}
