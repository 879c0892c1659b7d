import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native';
import {createSteadyScrollView} from './createSteadyScrollView';
import type {MessageStreamItem} from './messageStream';
import {getNextScrollPosition, type ScrollPosition} from './scrollPosition';

/** Load the next page of older messages when only this many rows remain above the visible ones. */
const PRELOAD_ROWS = 20;
/**
 * Rows outside the visible area are rendered up to this distance in pixels. With a shorter
 * distance, the list could jump when older messages are added at the top.
 */
const DRAW_DISTANCE = 700;
/** After a new page, the list needs a few frames to restore its scroll position. */
const LAYOUT_SETTLE_MS = 150;

interface ChatScrollOptions {
  scrollPosition: RefObject<ScrollPosition>;
  canLoadOlder: boolean;
  staleRowCount: number;
  /** Called when the user comes near the oldest message, possibly several times. */
  loadOlder: () => void;
}

/** Keeps the list at the newest message until the user scrolls up. Then preloads older messages. */
export function useChatScroll({
  scrollPosition,
  canLoadOlder,
  staleRowCount,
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
    const rowsAhead = (listRef.current?.getFirstVisibleIndex() ?? Infinity) - staleRowCount;
    if (canLoadOlder && rowsAhead <= PRELOAD_ROWS) loadOlder();
  };

  // Check again after each update, because the user might still be near the top after a short page.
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
      // Stay at the end of the list when the end moves, for example because of a new message or the
      // keyboard.
      onContentSizeChange: scrollToEndIfFollowing,
      onLayout: scrollToEndIfFollowing,
    },
  };
}
