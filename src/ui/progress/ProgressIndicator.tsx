import {View} from 'react-native';
import Animated, {css} from 'react-native-reanimated';
import Svg, {Circle} from 'react-native-svg';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import {rotation} from './rotation';

const SIZE = sizing(4);
const RADIUS = 6.5;
const STROKE = 3;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;
const TURN_MS = 750;

type ArcProps = {
  /** The position of the start, as a fraction of the circle. Zero is on the right. */
  start: number;
  /** The length, as a fraction of the circle. The arc continues clockwise. */
  length: number;
  color: string;
};

const Arc = ({start, length, color}: ArcProps) => (
  <Svg width={SIZE} height={SIZE}>
    <Circle
      cx={SIZE / 2}
      cy={SIZE / 2}
      r={RADIUS}
      stroke={color}
      strokeWidth={STROKE}
      strokeDasharray={[length * CIRCUMFERENCE, (1 - length) * CIRCUMFERENCE]}
      strokeDashoffset={-start * CIRCUMFERENCE}
      fill="none"
    />
  </Svg>
);

/**
 * A small loading spinner. Its arc grows and shrinks while it rotates. The arc consists of a fixed
 * part and of half a circle that rotates out of a clipped view. This needs much less power than
 * drawing an arc of a different length for each frame.
 */
export default function ProgressIndicator({color = white.full(themeProps)}: {color?: string}) {
  return (
    <Animated.View
      accessible
      accessibilityRole="progressbar"
      style={[styles.circle, rotation, {animationDuration: TURN_MS}]}
    >
      {/* The two arcs overlap slightly. Otherwise, a thin line would be visible between them. */}
      <Arc start={-0.35} length={0.355} color={color} />
      <View style={styles.clippedHalf}>
        <Animated.View style={styles.rotatingHalf}>
          <Arc start={0} length={0.5} color={color} />
        </Animated.View>
      </View>
    </Animated.View>
  );
}

const styles = css.create({
  circle: {alignSelf: 'center', width: SIZE, height: SIZE},
  clippedHalf: {
    position: 'absolute',
    top: SIZE / 2,
    width: SIZE,
    height: SIZE / 2,
    overflow: 'hidden',
  },
  rotatingHalf: {
    position: 'absolute',
    top: -SIZE / 2,
    animationName: {
      from: {transform: [{rotate: '0deg'}]},
      to: {transform: [{rotate: '-180deg'}]},
    },
    animationDuration: TURN_MS,
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
    animationDirection: 'alternate',
  },
});
