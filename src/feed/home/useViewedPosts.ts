import {useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectIsShown} from '#/feed/data/selectors';
import {trackingOf} from '#/feed/post/tracking';

const viewabilityConfig = {itemVisiblePercentThreshold: 70, minimumViewTime: 1000};

type Change = {viewableItems: {item: string; index: number | null}[]};

/** Follows which posts of one feed are in view, and tells of each when it is first seen. */
export function useViewedPosts(feedId: string) {
  const store = useStore<RootState>();
  const [viewable, setViewable] = useState<readonly string[]>([]);
  // A list can't take another handler.
  const [listProps] = useState(() => {
    const viewed = new Set<string>();
    return {
      viewabilityConfig,
      onViewableItemsChanged({viewableItems}: Change) {
        setViewable(viewableItems.map(({item}) => item));
        const state = store.getState();
        for (const {item: id, index} of viewableItems) {
          if (viewed.has(id) || !selectIsShown(state, {postId: id, feedId})) continue;
          viewed.add(id);
          trackingOf(state, {id, feedId, position: index ?? 0}).trackPostViewed();
        }
      },
    };
  });
  return {viewable, listProps};
}
