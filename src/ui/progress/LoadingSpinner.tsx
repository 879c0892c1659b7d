import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import Animated from 'react-native-reanimated';
import {isSettingEnabled} from '#/core/config/settings';
import {themeProps} from '#/ui/theme/styled';
import {blue, white} from '#/ui/theme/tokens';
import {rotation} from './rotation';

const BORDER = 2;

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
  // Tests wait until all animations have ended, so an endless animation would block them.
  const turns = isSettingEnabled('__IS_TEST_ENV__') ? 1 : 'infinite';
  return (
    <View style={[styles.center, {width: size - 2 * BORDER, height: size - 2 * BORDER}]}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          {
            borderRadius: size / 2,
            borderWidth: BORDER,
            borderBottomColor: activeColor,
            borderLeftColor: activeColor,
            borderTopColor: inactiveColor,
            borderRightColor: inactiveColor,
          },
          rotation,
          {animationIterationCount: turns},
        ]}
      />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({center: {alignItems: 'center', justifyContent: 'center'}});
