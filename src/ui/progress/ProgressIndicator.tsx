import {useEffect} from 'react';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedProps,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, {Circle} from 'react-native-svg';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';

const SIZE = sizing(4);
const RADIUS = 6.5;
const STROKE = 3;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

const ROTATION = {duration: 750, easing: Easing.linear, reduceMotion: ReduceMotion.Never};
const INFINITE = -1;

/** A small loading spinner. Its arc grows and shrinks while it rotates. */
export default function ProgressIndicator({color = white.full(themeProps)}: {color?: string}) {
  const degrees = useSharedValue(0);
  const gapRatio = useSharedValue(0.15);
  useEffect(() => {
    degrees.value = withRepeat(
      withTiming(360, ROTATION),
      INFINITE,
      false,
      undefined,
      ReduceMotion.Never,
    );
    gapRatio.value = withRepeat(
      withTiming(0.65, ROTATION),
      INFINITE,
      true,
      undefined,
      ReduceMotion.Never,
    );
  }, [degrees, gapRatio]);
  const rotationStyle = useAnimatedStyle(() => ({transform: [{rotate: `${degrees.value}deg`}]}));
  const arcProps = useAnimatedProps(() => ({strokeDashoffset: gapRatio.value * CIRCUMFERENCE}));
  return (
    <Animated.View
      accessible
      accessibilityRole="progressbar"
      style={[{alignSelf: 'center', width: SIZE, height: SIZE}, rotationStyle]}
    >
      <Svg width={SIZE} height={SIZE}>
        <AnimatedCircle
          cx={SIZE / 2}
          cy={SIZE / 2}
          r={RADIUS}
          stroke={color}
          strokeWidth={STROKE}
          strokeDasharray={[CIRCUMFERENCE, CIRCUMFERENCE]}
          fill="none"
          animatedProps={arcProps}
        />
      </Svg>
    </Animated.View>
  );
}
