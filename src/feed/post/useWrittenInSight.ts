import {useIsFocused} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {type RefObject, useEffect, useEffectEvent, useRef} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {selectLastWrittenId} from '#/feed/data/selectors';

/**
 * Scrolls to what the player has just written once it stands in the list, unless they have scrolled
 * on since: a slow answer would take them away from what they read.
 */
export function useWrittenInSight(
  list: RefObject<FlashListRef<string> | null>,
  rows: readonly string[] | undefined,
) {
  const writtenId = useAppSelector(selectLastWrittenId);
  const shownId = useRef(writtenId);
  const hasScrolledOn = useRef(false);
  const isFocused = useIsFocused();
  // A post is written on another screen.
  useEffect(() => {
    if (isFocused) hasScrolledOn.current = false;
  }, [isFocused]);

  const show = useEffectEvent((id: string | undefined) => {
    if (!id || id === shownId.current) return;
    shownId.current = id;
    const index = rows?.indexOf(id) ?? -1;
    if (index < 0 || hasScrolledOn.current) return;
    void list.current?.scrollToIndex({index, animated: true});
  });
  useEffect(() => show(writtenId), [writtenId]);

  return {
    /** To call when the player writes on the list's own screen. */
    expect() {
      hasScrolledOn.current = false;
    },
    onScrollBeginDrag() {
      hasScrolledOn.current = true;
    },
  };
}
