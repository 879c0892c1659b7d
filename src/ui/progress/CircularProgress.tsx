/*
 * Draws a ring from up to three circles with the same geometry: an optional background, the
 * inactive ring and the arc on top. The arc follows a shared value through animated props, so
 * progress can change without rendering the component again.
 */
import type {ReactNode} from 'react';
import {type StyleProp, View, type ViewStyle} from 'react-native';
import Animated, {type SharedValue, useAnimatedProps} from 'react-native-reanimated';
import Svg, {Circle} from 'react-native-svg';
import styled, {themeProps} from '../theme/styled';
import {primary, sizing} from '../theme/tokens';

const Arc = Animated.createAnimatedComponent(Circle);

const Middle = styled.View`
  position: absolute;
  inset: 0;
  align-items: center;
  justify-content: center;
`;

type Props = {
  /** From 0 to 1. */
  progress: SharedValue<number>;
  radius?: number;
  strokeWidth?: number;
  color?: string;
  inactiveColor?: string;
  backgroundColor?: string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A progress ring that fills clockwise from the top. */
export function CircularProgress({
  progress,
  radius = sizing(4),
  strokeWidth = 1,
  color = primary.enabled(themeProps),
  inactiveColor = 'transparent',
  backgroundColor,
  style,
  children,
}: Props) {
  const circumference = 2 * Math.PI * radius;
  // The only dash is as long as the circle, and the offset hides the rest of it. With a radius of
  // 10, the circumference is about 62.8, so a progress of 0.25 gives an offset of 47.1 and shows
  // 15.7.
  const arcProps = useAnimatedProps(() => ({
    strokeDashoffset: circumference * (1 - progress.get()),
  }));
  const size = 2 * radius;
  // Half of the stroke lies outside of the radius, so the view box is larger by that much on each
  // side. Otherwise, the edges would be cut off.
  const viewBox = [-strokeWidth / 2, -strokeWidth / 2, size + strokeWidth, size + strokeWidth];
  const circleProps = {cx: radius, cy: radius, r: radius, strokeWidth, fill: 'none'};

  return (
    <View style={[{width: size, height: size}, style]}>
      <Svg width={size} height={size} viewBox={viewBox.join(' ')}>
        {backgroundColor && <Circle {...circleProps} fill={backgroundColor} />}
        <Circle {...circleProps} stroke={inactiveColor} />
        <Arc
          {...circleProps}
          stroke={color}
          strokeDasharray={circumference}
          animatedProps={arcProps}
          transform={`rotate(-90 ${radius} ${radius})`}
        />
      </Svg>
      {children && <Middle>{children}</Middle>}
    </View>
  );
}
