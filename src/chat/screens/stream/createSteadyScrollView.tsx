import {type Ref, useImperativeHandle, useRef} from 'react';
import {Platform, ScrollView, type ScrollViewProps} from 'react-native';

interface ListPosition {
  isAtEnd: () => boolean;
  /** The last scroll offset that the list has noticed, which might be outdated. */
  getLastOffset: () => number;
}

/**
 * Creates a scroll view that prevents jumps in browsers. When rows above the visible ones change,
 * the list adds the change in height to its last known offset, and scrolls there. If the user has
 * scrolled since then, the list would jump back. This scroll view therefore adds the change to the
 * current offset. On phones, the native scroll view keeps its position by itself.
 */
export function createSteadyScrollView({isAtEnd, getLastOffset}: ListPosition) {
  if (Platform.OS !== 'web') return undefined;
  return function SteadyScrollView({ref, ...props}: ScrollViewProps & {ref?: Ref<unknown>}) {
    const scrollViewRef = useRef<ScrollView>(null);
    useImperativeHandle(ref, () => {
      const getScrollableNode = () => scrollViewRef.current?.getScrollableNode();
      const scrollToEnd = () => scrollViewRef.current?.scrollToEnd({animated: false});
      const scrollTo = ({y = 0}) =>
        isAtEnd() ? scrollToEnd() : getScrollableNode()?.scrollBy(0, y - getLastOffset());
      return {getScrollableNode, scrollToEnd, scrollTo};
    });
    // Set a throttle, because browsers otherwise report only the start and the end of scrolling.
    return <ScrollView ref={scrollViewRef} scrollEventThrottle={1} {...props} />;
  };
}
