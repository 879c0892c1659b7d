import type {ReactNode} from 'react';
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import {sizing} from '#/ui/theme/tokens';

const BAR_HEIGHT = sizing(16);

type Props = {
  scroll: ScrollAnimatedValue;
  /** The vertical position of the column titles in the list. */
  columnsOffset: SharedValue<number>;
  children: ReactNode;
};

/** Shows a copy of the column titles once the list's own titles are hidden by the header bar. */
export function PinnedColumns({scroll, columnsOffset, children}: Props) {
  const top = useSafeAreaInsets().top + BAR_HEIGHT;
  const opacityStyle = useAnimatedStyle(() => ({
    opacity: scroll.get() + top >= columnsOffset.get() ? 1 : 0,
  }));

  return (
    <Animated.View
      aria-hidden
      pointerEvents="none"
      style={[{position: 'absolute', top, left: 0, right: 0}, opacityStyle]}
    >
      {children}
    </Animated.View>
  );
}
