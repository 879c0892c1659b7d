import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native';
import {createSteadyScrollView} from './createSteadyScrollView';
import type {MessageStreamItem} from './messageStream';
import {getNextScrollPosition, type ScrollPosition} from './scrollPosition';

/** The page before is asked for this many rows ahead, so that it is there before the reader. */
const PRELOAD_ROWS = 20;
/**
 * A page in front moves every row to another index, and the list knows heights by index. The row
 * that it holds still must remain among those that are drawn and measured, or it slips.
 */
const DRAW_DISTANCE = 700;
/** A list that has got a page needs a few frames to find its place again. */
const LAYOUT_SETTLE_MS = 150;

interface ChatScrollOptions {
  scrollPosition: RefObject<ScrollPosition>;
  canLoadOlder: boolean;
  staleItemCount: number;
  /** Says that the reader is about to need the page before; once or often is the same. */
  loadOlder: () => void;
}

/** Keeps a list at its newest message until the reader scrolls up, and then loads ahead of them. */
export function useChatScroll({
  scrollPosition,
  canLoadOlder,
  staleItemCount,
  loadOlder,
}: ChatScrollOptions) {
  const listRef = useRef<FlashListRef<MessageStreamItem>>(null);
  const [renderScrollComponent] = useState(() =>
    createSteadyScrollView({
      isAtEnd: () => scrollPosition.current.isFollowingNewest,
      getLastOffset: () => listRef.current?.getAbsoluteLastScrollOffset() ?? 0,
    }),
  );

  const loadOlderNearTop = () => {
    const rowsAhead = (listRef.current?.getFirstVisibleIndex() ?? Infinity) - staleItemCount;
    if (canLoadOlder && rowsAhead <= PRELOAD_ROWS) loadOlder();
  };

  // A page may leave the list unfilled, or the reader still near its top.
  useEffect(() => {
    const timer = setTimeout(loadOlderNearTop, LAYOUT_SETTLE_MS);
    return () => clearTimeout(timer);
  });

  const scrollToEndIfFollowing = () => {
    if (scrollPosition.current.isFollowingNewest)
      listRef.current?.getNativeScrollRef()?.scrollToEnd({animated: false});
  };

  return {
    listRef,
    scrollToNewest() {
      scrollPosition.current.isFollowingNewest = true;
      scrollToEndIfFollowing();
    },
    listProps: {
      renderScrollComponent,
      drawDistance: DRAW_DISTANCE,
      onScroll({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
        scrollPosition.current = getNextScrollPosition(scrollPosition.current, nativeEvent);
        if (!scrollPosition.current.isFollowingNewest) loadOlderNearTop();
      },
      // A message, a link's card, a keyboard and the line of who types all move the end.
      onContentSizeChange: scrollToEndIfFollowing,
      onLayout: scrollToEndIfFollowing,
    },
  };
}
