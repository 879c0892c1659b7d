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

// A table that is wider than the screen, and whose rows are those of the page's own list. A scroll
// view around them would keep the list from drawing only what is seen, so they share an offset.

const FORWARDS = I18nManager.isRTL || layoutDirection.isMirroredByHand ? 1 : -1;
const SLOP = sizing(3);

type Props = {offset: SharedValue<number>; width: number};

export function SidewaysRow({
  offset,
  width,
  children,
}: Props & {children(isDragged: boolean): ReactNode}) {
  const [isDragged, setIsDragged] = useState(false);
  // A mouse ends its drag with a click, which must not count.
  const letGo = () => setTimeout(() => setIsDragged(false));
  const hidden = Math.max(0, width - useWindowDimensions().width);
  const pan = Gesture.Pan()
    .activeOffsetX([-SLOP, SLOP])
    .failOffsetY([-SLOP, SLOP])
    .onStart(() => scheduleOnRN(setIsDragged, true))
    .onFinalize(() => scheduleOnRN(letGo))
    .onChange(({changeX}) => offset.set(clamp(offset.get() + FORWARDS * changeX, 0, hidden)))
    .onEnd(({velocityX}) =>
      offset.set(withDecay({velocity: FORWARDS * velocityX, clamp: [0, hidden]})),
    );
  const shifted = useAnimatedStyle(() => ({
    transform: [{translateX: FORWARDS * Math.min(offset.get(), hidden)}],
  }));
  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View collapsable={false} style={{overflow: 'hidden'}}>
        <Animated.View style={[{minWidth: width}, shifted]}>{children(isDragged)}</Animated.View>
      </View>
    </GestureDetector>
  );
}

/** Tells that there is more to the side, and how much. */
export function SidewaysIndicator({offset, width}: Props) {
  const window = useWindowDimensions().width;
  const share = window / width;
  const shifted = useAnimatedStyle(() => ({
    transform: [{translateX: -FORWARDS * offset.get() * share}],
  }));
  if (share >= 1) return null;
  const bar = {width: window * share, height: 2, backgroundColor: white.lowEmphasis(themeProps)};
  return <Animated.View style={[bar, shifted]} />;
}
