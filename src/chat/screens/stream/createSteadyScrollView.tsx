import {type Ref, useImperativeHandle, useRef} from 'react';
import {Platform, ScrollView, type ScrollViewProps} from 'react-native';

interface ListPosition {
  isAtEnd: () => boolean;
  /** How far the list believes that it is scrolled. */
  getLastOffset: () => number;
}

/**
 * When rows above the reader change, a list makes up for it. In a browser it does so by scrolling
 * from the last place that it has heard of, which throws back whoever has moved on since. This
 * scroll view takes only the distance from it. Phones have an anchor of their own, and need none.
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
    // Without a throttle a browser tells only of the start and the end of a scroll.
    return <ScrollView ref={scrollViewRef} scrollEventThrottle={1} {...props} />;
  };
}
