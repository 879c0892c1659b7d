import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native';
import type {MessageStreamItem} from './messageStream';
import {afterMove, type ScrollPosition} from './readersPlace';
import {makeSteadyScrollView} from './steadyScrollView';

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
  place: RefObject<ScrollPosition>;
  canLoadOlder: boolean;
  heldLines: number;
  /** Says that the reader is about to need the page before; once or often is the same. */
  loadOlder: () => void;
}

/** Keeps a list at its newest message until the reader scrolls up, and then loads ahead of them. */
export function useChatScroll({place, canLoadOlder, heldLines, loadOlder}: Paging) {
  const ref = useRef<FlashListRef<MessageStreamItem>>(null);
  const [renderScrollComponent] = useState(() =>
    makeSteadyScrollView({
      isAtEnd: () => place.current.isFollowing,
      lastOffset: () => ref.current?.getAbsoluteLastScrollOffset() ?? 0,
    }),
  );

  const loadAhead = () => {
    const rowsAhead = (ref.current?.getFirstVisibleIndex() ?? Infinity) - heldLines;
    if (canLoadOlder && rowsAhead <= ROWS_AHEAD) loadOlder();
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
        place.current = afterMove(place.current, nativeEvent);
        if (!place.current.isFollowing) loadAhead();
      },
      // A message, a link's card, a keyboard and the line of who types all move the end.
      onContentSizeChange: follow,
      onLayout: follow,
    },
  };
}
