import {Platform, Switch as PlatformSwitch, type SwitchProps} from 'react-native';
import {themed} from '#/ui/theme/styled';
import {primary, secondary, theme, white} from '#/ui/theme/tokens';

const COLORS = Platform.select({
  android: {
    track: {true: primary.highEmphasis(themed), false: white.lowEmphasis(themed)},
    thumb: {true: primary.enabled(themed), false: theme.alt1(themed)},
  },
  default: {
    track: {true: primary.enabled(themed), false: secondary.highEmphasis(themed)},
    thumb: {true: white.full(themed), false: white.full(themed)},
  },
});

/** Browsers have a prop of their own for the thumb of a switch that is on. */
const browserOnly = Platform.select({web: {activeThumbColor: COLORS.thumb.true}, default: {}});

type Props = Pick<
  SwitchProps,
  'value' | 'disabled' | 'onValueChange' | 'style' | 'accessibilityLabel' | 'testID'
>;

/** Turns a setting on and off. */
export default function Switch({value = false, ...props}: Props) {
  return (
    <PlatformSwitch
      {...props}
      {...browserOnly}
      value={value}
      trackColor={COLORS.track}
      thumbColor={value ? COLORS.thumb.true : COLORS.thumb.false}
    />
  );
}
