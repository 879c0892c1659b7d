import {useState} from 'react';
import {type LayoutChangeEvent, useWindowDimensions} from 'react-native';
import {isDesktop} from '#/platform/desktop';

/**
 * Returns the width of a list that is as wide as its page. Pass the returned `onLayout` to a view
 * of that width. On a desktop, the page's scrollbar makes the list narrower than the window. Phones
 * need no measurement, which would be outdated while the phone is rotated.
 */
export function useListWidth() {
  const windowWidth = useWindowDimensions().width;
  const [measuredWidth, setMeasuredWidth] = useState<number>();
  const measure = ({nativeEvent}: LayoutChangeEvent) => setMeasuredWidth(nativeEvent.layout.width);
  return {listWidth: measuredWidth ?? windowWidth, onLayout: isDesktop ? measure : undefined};
}
