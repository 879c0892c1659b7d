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

const inOneTurn = {duration: 750, easing: Easing.linear, reduceMotion: ReduceMotion.Never};
const FOR_EVER = -1;

/** A small arc that turns and breathes while something is under way. */
export default function ProgressIndicator({color = white.full(themeProps)}: {color?: string}) {
  const degrees = useSharedValue(0);
  const gap = useSharedValue(0.15);
  useEffect(() => {
    degrees.value = withRepeat(
      withTiming(360, inOneTurn),
      FOR_EVER,
      false,
      undefined,
      ReduceMotion.Never,
    );
    gap.value = withRepeat(
      withTiming(0.65, inOneTurn),
      FOR_EVER,
      true,
      undefined,
      ReduceMotion.Never,
    );
  }, [degrees, gap]);
  const turned = useAnimatedStyle(() => ({transform: [{rotate: `${degrees.value}deg`}]}));
  const arc = useAnimatedProps(() => ({strokeDashoffset: gap.value * CIRCUMFERENCE}));
  return (
    <Animated.View
      accessible
      accessibilityRole="progressbar"
      style={[{alignSelf: 'center', width: SIZE, height: SIZE}, turned]}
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
          animatedProps={arc}
        />
      </Svg>
    </Animated.View>
  );
}
