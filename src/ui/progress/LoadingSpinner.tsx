import {type ReactNode, useEffect} from 'react';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import {isSettingEnabled} from '#/core/config/settings';
import {themeProps} from '#/ui/theme/styled';
import {blue, white} from '#/ui/theme/tokens';

const BORDER = 2;
const ROTATION = {duration: 1000, easing: Easing.linear, reduceMotion: ReduceMotion.Never};
const INFINITE = -1;

type Props = {
  size?: number;
  /** The color of the lower left half of the ring. */
  activeColor?: string;
  /** The color of the upper right half of the ring. */
  inactiveColor?: string;
  /** Shown in the center of the ring, without rotating. */
  children?: ReactNode;
};

/** A ring that rotates once per second. */
export default function LoadingSpinner({
  size = 28,
  activeColor = white.full(themeProps),
  inactiveColor = blue[50](themeProps),
  children,
}: Props) {
  const degrees = useSharedValue(0);
  useEffect(() => {
    // Tests wait until all animations have ended, so an endless animation would block them.
    const turns = isSettingEnabled('__IS_TEST_ENV__') ? 1 : INFINITE;
    degrees.value = withRepeat(
      withTiming(360, ROTATION),
      turns,
      false,
      undefined,
      ReduceMotion.Never,
    );
  }, [degrees]);
  const rotationStyle = useAnimatedStyle(() => ({transform: [{rotate: `${degrees.value}deg`}]}));
  const counterRotationStyle = useAnimatedStyle(() => ({
    transform: [{rotate: `${-degrees.value}deg`}],
  }));
  return (
    <Animated.View
      style={[
        {
          width: size - 2 * BORDER,
          height: size - 2 * BORDER,
          borderRadius: size / 2,
          borderWidth: BORDER,
          borderBottomColor: activeColor,
          borderLeftColor: activeColor,
          borderTopColor: inactiveColor,
          borderRightColor: inactiveColor,
        },
        rotationStyle,
      ]}
    >
      <Animated.View
        style={[{flex: 1, alignItems: 'center', justifyContent: 'center'}, counterRotationStyle]}
      >
        {children}
      </Animated.View>
    </Animated.View>
  );
}
