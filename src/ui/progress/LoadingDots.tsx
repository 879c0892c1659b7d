import {useEffect} from 'react';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

const PULSE_MS = 600;

const Row = styled.View`
  flex-direction: row;
  gap: ${space.s};
`;
const Circle = styled(Animated.View)`
  width: ${space.s};
  height: ${space.s};
  border-radius: ${space.xs};
  background-color: ${white.full};
`;

function Dot({delay}: {delay: number}) {
  const opacity = useSharedValue(0.25);
  useEffect(() => {
    opacity.set(withDelay(delay, withRepeat(withTiming(1, {duration: PULSE_MS}), -1, true)));
    return () => cancelAnimation(opacity);
  }, [opacity, delay]);
  const pulseStyle = useAnimatedStyle(() => ({opacity: opacity.value}));
  return <Circle style={pulseStyle} />;
}

/** Three pulsing dots, e.g. while the platform prepares a match. */
export const LoadingDots = () => (
  <Row accessibilityRole="progressbar">
    {[0, 1, 2].map(dot => (
      <Dot key={dot} delay={(dot * PULSE_MS) / 3} />
    ))}
  </Row>
);
