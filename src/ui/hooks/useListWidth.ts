import {useState} from 'react';
import {type LayoutChangeEvent, useWindowDimensions} from 'react-native';

/**
 * Returns the width of a list that is as wide as its page. Pass the returned `onLayout` to a view
 * of that width. On a desktop, the page's scrollbar makes the list narrower than the window.
 */
export function useListWidth() {
  const windowWidth = useWindowDimensions().width;
  const [scrollbarWidth, setScrollbarWidth] = useState(0);
  const onLayout = ({nativeEvent}: LayoutChangeEvent) =>
    setScrollbarWidth(Math.round(windowWidth - nativeEvent.layout.width));
  return {listWidth: windowWidth - scrollbarWidth, onLayout};
}
