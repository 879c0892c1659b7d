import type {FlashListRef} from '@shopify/flash-list';
import {useEffect, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import type {MessageStreamItem} from './messageStream';
import {makeSteadyScrollView} from './steadyScrollView';

/** Whoever is this near the newest message still follows the conversation. */
const NEAR_END = sizing(10);
/** The page before is asked for this many rows ahead, so that it is there before the reader. */
const ROWS_AHEAD = 20;
/**
 * A page in front moves every row to another index, and the list knows heights by index. The row
 * that it holds still must remain among those that are drawn and measured, or it slips.
 */
const DRAW_DISTANCE = 700;
/** A list that has got a page needs a few frames to find its place again. */
const SETTLING_MS = 150;

interface Paging {
  canLoad: boolean;
  /** Says that the reader is about to need the page before; once or often is the same. */
  loadOlder: () => void;
}

/** Keeps a list at its newest message until the reader scrolls up, and then loads ahead of them. */
export function useChatScroll({canLoad, loadOlder}: Paging) {
  const ref = useRef<FlashListRef<MessageStreamItem>>(null);
  const place = useRef({isFollowing: true, offset: 0});
  const [renderScrollComponent] = useState(() =>
    makeSteadyScrollView({
      isAtEnd: () => place.current.isFollowing,
      lastOffset: () => ref.current?.getAbsoluteLastScrollOffset() ?? 0,
    }),
  );

  const loadAhead = () => {
    if (!canLoad || !ref.current || ref.current.getFirstVisibleIndex() > ROWS_AHEAD) return;
    loadOlder();
  };

  // A page may leave the list unfilled, or the reader still near its top.
  useEffect(() => {
    const timer = setTimeout(loadAhead, SETTLING_MS);
    return () => clearTimeout(timer);
  });

  const follow = () => {
    if (place.current.isFollowing)
      ref.current?.getNativeScrollRef()?.scrollToEnd({animated: false});
  };

  return {
    ref,
    showNewest() {
      place.current.isFollowing = true;
      follow();
    },
    listProps: {
      renderScrollComponent,
      drawDistance: DRAW_DISTANCE,
      onScroll({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
        const {contentOffset, contentSize, layoutMeasurement} = nativeEvent;
        const offset = contentOffset.y;
        const isNearEnd = contentSize.height - layoutMeasurement.height - offset < NEAR_END;
        // An end that moves away is no reader who leaves it.
        const hasStayed = place.current.isFollowing && offset >= place.current.offset;
        place.current = {isFollowing: isNearEnd || hasStayed, offset};
        if (!place.current.isFollowing) loadAhead();
      },
      // A message, a link's card, a keyboard and the line of who types all move the end.
      onContentSizeChange: follow,
      onLayout: follow,
    },
  };
}
