import {type ReactNode, useState} from 'react';
import {I18nManager, View} from 'react-native';
import {Gesture, GestureDetector} from 'react-native-gesture-handler';
import Animated, {
  clamp,
  type SharedValue,
  useAnimatedStyle,
  withDecay,
} from 'react-native-reanimated';
import {scheduleOnRN} from 'react-native-worklets';
import {isDesktop} from '#/platform/desktop';
import {layoutDirection} from '#/platform/layoutDirection';
import {useListWidth} from '#/ui/hooks/useListWidth';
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
  const {listWidth, onLayout} = useListWidth();
  const maxOffset = Math.max(0, width - listWidth);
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
      <View collapsable={false} onLayout={onLayout} style={{overflow: 'hidden'}}>
        <Animated.View style={[{minWidth: width}, animatedStyle]}>
          {children(isDragged)}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/** A horizontal scroll bar, which shows that the table has more columns. A mouse can drag it. */
export function HorizontalScrollIndicator({offset, width}: Props) {
  const {listWidth, onLayout} = useListWidth();
  const visibleShare = listWidth / width;
  const drag = Gesture.Pan().onChange(({changeX}) =>
    offset.set(
      clamp(offset.get() - (DIRECTION_SIGN * changeX) / visibleShare, 0, width - listWidth),
    ),
  );
  const animatedStyle = useAnimatedStyle(() => ({
    transform: [{translateX: -DIRECTION_SIGN * offset.get() * visibleShare}],
  }));
  if (visibleShare >= 1) return null;
  const barStyle = {
    width: listWidth * visibleShare,
    backgroundColor: white.lowEmphasis(themeProps),
    ...(isDesktop ? {height: sizing(2), borderRadius: sizing(1)} : {height: 2}),
  };
  const bar = <Animated.View style={[barStyle, animatedStyle]} />;
  return (
    <View onLayout={onLayout}>
      {isDesktop ? <GestureDetector gesture={drag}>{bar}</GestureDetector> : bar}
    </View>
  );
}
