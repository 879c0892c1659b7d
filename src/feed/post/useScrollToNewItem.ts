import {useIsFocused} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectLastWrittenId} from '#/feed/data/selectors';

/**
 * Scrolls to what the player has just written once it stands in the list, unless they have scrolled
 * on since: a slow answer would take them away from what they read.
 */
export function useScrollToNewItem(
  listRef: RefObject<FlashListRef<string> | null>,
  rows: readonly string[] | undefined,
) {
  const newItemId = useAppSelector(selectLastWrittenId);
  const handledItemId = useRef(newItemId);
  const hasUserScrolled = useRef(false);
  const isFocused = useIsFocused();
  // A post is written on another screen.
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
    /** To call when the player writes on the list's own screen. */
    enable() {
      hasUserScrolled.current = false;
    },
    onScrollBeginDrag() {
      hasUserScrolled.current = true;
    },
  };
}
