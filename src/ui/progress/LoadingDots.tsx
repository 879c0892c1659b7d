/*
 * Shows a row of dots that share one endless opacity animation and differ only in their delay.
 */
import Animated, {css, useReducedMotion} from 'react-native-reanimated';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

const PULSE_MS = 600;

const pulse = {
  animationName: css.keyframes({from: {opacity: 0.25}, to: {opacity: 1}}),
  animationDuration: PULSE_MS,
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as const;

const Row = styled.View`
  flex-direction: row;
  gap: ${space.s};
`;
/**
 * The opacity equals the first keyframe, so a dot doesn't jump when its delay ends. It is also the
 * permanent look if motion is reduced.
 */
const Dot = styled(Animated.View)`
  width: ${space.s};
  height: ${space.s};
  border-radius: ${space.xs};
  background-color: ${white.full};
  opacity: 0.25;
`;

/** Three pulsing dots, e.g. while the platform prepares a match. */
export function LoadingDots() {
  // The delays are 0, 200 and 400 ms, which makes the pulse travel along the row.
  const isMotionReduced = useReducedMotion();
  return (
    <Row accessibilityRole="progressbar">
      {[0, 1, 2].map(dot => (
        <Dot
          key={dot}
          style={!isMotionReduced && [pulse, {animationDelay: (dot * PULSE_MS) / 3}]}
        />
      ))}
    </Row>
  );
}
