import {useIsFocused} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectLastWrittenId} from '#/feed/data/selectors';

/**
 * Scrolls to the player's new post or comment as soon as it is in the list. Does nothing if the
 * player has scrolled since sending it, because a slow response would then interrupt their reading.
 */
export function useScrollToNewItem(
  listRef: RefObject<FlashListRef<string> | null>,
  rows: readonly string[] | undefined,
) {
  const newItemId = useAppSelector(selectLastWrittenId);
  const handledItemId = useRef(newItemId);
  const hasUserScrolled = useRef(false);
  const isFocused = useIsFocused();
  // Posts are written on another screen. When the player returns, the list may scroll again.
  useEffect(() => {
    if (isFocused) hasUserScrolled.current = false;
  }, [isFocused]);

  const scrollToItem = useEffectEvent((id: string | undefined) => {
    if (!id || id === handledItemId.current) return;
    handledItemId.current = id;
    const index = rows?.indexOf(id) ?? -1;
    if (index < 0 || hasUserScrolled.current) return;
    void listRef.current?.scrollToIndex({index, animated: true});
  });
  useEffect(() => scrollToItem(newItemId), [newItemId]);

  return {
    /**
     * Allows the next scroll, even if the user has scrolled before. Call this when a comment is
     * sent.
     */
    enable() {
      hasUserScrolled.current = false;
    },
    onScrollBeginDrag() {
      hasUserScrolled.current = true;
    },
  };
}
