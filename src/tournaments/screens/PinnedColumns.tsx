import type {ReactNode} from 'react';
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import {sizing} from '#/ui/theme/tokens';

const BAR_HEIGHT = sizing(16);

type Props = {
  scroll: ScrollAnimatedValue;
  /** The list's header above the column titles. It is as wide as the titles. */
  headerSize: SharedValue<{width: number; height: number}>;
  children: ReactNode;
};

/** Shows a copy of the column titles once the list's own titles are hidden by the header bar. */
export function PinnedColumns({scroll, headerSize, children}: Props) {
  const top = useSafeAreaInsets().top + BAR_HEIGHT;
  const animatedStyle = useAnimatedStyle(() => {
    const {width, height} = headerSize.get();
    return {width, opacity: scroll.get() + top >= height ? 1 : 0};
  });

  return (
    <Animated.View
      aria-hidden
      pointerEvents="none"
      style={[{position: 'absolute', top, start: 0}, animatedStyle]}
    >
      {children}
    </Animated.View>
  );
}
