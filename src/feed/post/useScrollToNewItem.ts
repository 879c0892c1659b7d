import {useIsFocused} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectLastWrittenId} from '#/feed/data/selectors';

/**
 * Scrolls to the player's new post or comment as soon as it is in the list. Doesn't scroll if the
 * player has scrolled since sending it, because the jump would interrupt their reading.
 */
export function useScrollToNewItem(
  listRef: RefObject<FlashListRef<string> | null>,
  rows: readonly string[] | undefined,
) {
  const newItemId = useAppSelector(selectLastWrittenId);
  const handledItemId = useRef(newItemId);
  const hasUserScrolled = useRef(false);
  const isFocused = useIsFocused();
  // Posts are written on another screen. When the player returns from there, let the list scroll to
  // the new post by itself, even if the player has scrolled before.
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
     * Lets the list scroll to the next new comment, even if the player has scrolled before. Call
     * this when a comment is sent.
     */
    enable() {
      hasUserScrolled.current = false;
    },
    onScrollBeginDrag() {
      hasUserScrolled.current = true;
    },
  };
}
