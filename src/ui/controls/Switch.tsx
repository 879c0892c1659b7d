/*
 * Wraps React Native's switch and colors it from the theme, with one set of colors for Android and
 * another for the other platforms.
 */
import {Platform, Switch as PlatformSwitch, type SwitchProps} from 'react-native';
import {themeProps} from '#/ui/theme/styled';
import {primary, secondary, theme, white} from '#/ui/theme/tokens';

/**
 * These colors are computed once, when the module loads, and not on each render.
 */
const COLORS = Platform.select({
  android: {
    track: {true: primary.highEmphasis(themeProps), false: white.lowEmphasis(themeProps)},
    thumb: {true: primary.enabled(themeProps), false: theme.alt1(themeProps)},
  },
  default: {
    track: {true: primary.enabled(themeProps), false: secondary.highEmphasis(themeProps)},
    thumb: {true: white.full(themeProps), false: white.full(themeProps)},
  },
});

/**
 * In browsers, `thumbColor` only applies to a switch that is off. `activeThumbColor` is the color
 * for a switch that is on.
 */
const webProps = Platform.select({web: {activeThumbColor: COLORS.thumb.true}, default: {}});

type Props = Pick<
  SwitchProps,
  'value' | 'disabled' | 'onValueChange' | 'style' | 'accessibilityLabel' | 'testID'
>;

export default function Switch({value = false, ...props}: Props) {
  // `trackColor` takes the colors for both states, but `thumbColor` takes a single one, so it must
  // be chosen by `value` on each render.
  return (
    <PlatformSwitch
      {...props}
      {...webProps}
      value={value}
      trackColor={COLORS.track}
      thumbColor={value ? COLORS.thumb.true : COLORS.thumb.false}
    />
  );
}
