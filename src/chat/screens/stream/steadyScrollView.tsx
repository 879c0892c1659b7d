import {type Ref, useImperativeHandle, useRef} from 'react';
import {Platform, ScrollView, type ScrollViewProps} from 'react-native';

interface List {
  isAtEnd: () => boolean;
  /** How far the list believes that it is scrolled. */
  lastOffset: () => number;
}

/**
 * When rows above the reader change, a list makes up for it. In a browser it does so by scrolling
 * from the last place that it has heard of, which throws back whoever has moved on since. This
 * scroll view takes only the distance from it. Phones have an anchor of their own, and need none.
 */
export function makeSteadyScrollView({isAtEnd, lastOffset}: List) {
  if (Platform.OS !== 'web') return undefined;
  return function SteadyScrollView({ref, ...props}: ScrollViewProps & {ref?: Ref<unknown>}) {
    const view = useRef<ScrollView>(null);
    useImperativeHandle(ref, () => {
      const getScrollableNode = () => view.current?.getScrollableNode();
      const scrollToEnd = () => view.current?.scrollToEnd({animated: false});
      const scrollTo = ({y = 0}) =>
        isAtEnd() ? scrollToEnd() : getScrollableNode()?.scrollBy(0, y - lastOffset());
      return {getScrollableNode, scrollToEnd, scrollTo};
    });
    // Without a throttle a browser tells only of the start and the end of a scroll.
    return <ScrollView ref={view} scrollEventThrottle={1} {...props} />;
  };
}
