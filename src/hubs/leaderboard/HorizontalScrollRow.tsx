import {type ReactNode, useState} from 'react';
import {I18nManager, useWindowDimensions, View} from 'react-native';
import {Gesture, GestureDetector} from 'react-native-gesture-handler';
import Animated, {
  clamp,
  type SharedValue,
  useAnimatedStyle,
  withDecay,
} from 'react-native-reanimated';
import {scheduleOnRN} from 'react-native-worklets';
import {layoutDirection} from '#/platform/layoutDirection';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';

// The rows of a table that is wider than the screen. Each row moves by the same `offset`. Don't put
// the table into a horizontal scroll view. Otherwise, the page's list would render all rows at
// once.

/** Scrolling forward moves the rows to the left or, in right-to-left layouts, to the right. */
const DIRECTION_SIGN = I18nManager.isRTL || layoutDirection.needsManualMirroring ? 1 : -1;
const DRAG_THRESHOLD = sizing(3);

type Props = {offset: SharedValue<number>; width: number};

/** A row of a wide table. Dragging any row scrolls the whole table. */
export function HorizontalScrollRow({
  offset,
  width,
  children,
}: Props & {children(isDragged: boolean): ReactNode}) {
  const [isDragged, setIsDragged] = useState(false);
  // When a mouse drag ends, browsers send a click. Reset the flag only after that click, so that
  // the click doesn't open the row.
  const endDrag = () => setTimeout(() => setIsDragged(false));
  const maxOffset = Math.max(0, width - useWindowDimensions().width);
  const pan = Gesture.Pan()
    .activeOffsetX([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .failOffsetY([-DRAG_THRESHOLD, DRAG_THRESHOLD])
    .onStart(() => scheduleOnRN(setIsDragged, true))
    .onFinalize(() => scheduleOnRN(endDrag))
    .onChange(({changeX}) =>
      offset.set(clamp(offset.get() + DIRECTION_SIGN * changeX, 0, maxOffset)),
    )
    .onEnd(({velocityX}) =>
      offset.set(withDecay({velocity: DIRECTION_SIGN * velocityX, clamp: [0, maxOffset]})),
    );
  const animatedStyle = useAnimatedStyle(() => ({
    transform: [{translateX: DIRECTION_SIGN * Math.min(offset.get(), maxOffset)}],
  }));
  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View collapsable={false} style={{overflow: 'hidden'}}>
        <Animated.View style={[{minWidth: width}, animatedStyle]}>
          {children(isDragged)}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/** A horizontal scroll bar, which shows that the table has more columns. */
export function HorizontalScrollIndicator({offset, width}: Props) {
  const windowWidth = useWindowDimensions().width;
  const visibleShare = windowWidth / width;
  const animatedStyle = useAnimatedStyle(() => ({
    transform: [{translateX: -DIRECTION_SIGN * offset.get() * visibleShare}],
  }));
  if (visibleShare >= 1) return null;
  const barStyle = {
    width: windowWidth * visibleShare,
    height: 2,
    backgroundColor: white.lowEmphasis(themeProps),
  };
  return <Animated.View style={[barStyle, animatedStyle]} />;
}
