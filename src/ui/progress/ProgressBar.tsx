/*
 * Draws a horizontal bar as a bordered track with a fill on top, and optionally a lock icon over
 * both. The value is converted to a percentage once, which sets the width of the fill and is also
 * what screen readers announce. The colors depend only on the style options, not on the value.
 */
import type {StyleProp, ViewStyle} from 'react-native';
import {Icon} from '#/ui/media/Icon';
import {actionIcons} from '#/ui/media/systemIcons';
import styled, {themeProps} from '#/ui/theme/styled';
import {premium, primary, sizing, space, theme, white} from '#/ui/theme/tokens';

const Bar = styled.View`
  flex: 1;
  height: ${sizing(3)}px;
`;
const Track = styled.View`
  position: absolute;
  inset: 0;
  border-width: 1px;
  border-radius: 2px;
`;
/**
 * Anchored at the inline start, so the bar fills from the right in right-to-left layouts.
 */
const Fill = styled.View`
  position: absolute;
  inset-inline-start: 0;
  top: 0;
  bottom: 0;
  border-radius: 2px;
`;
const Lock = styled.View`
  position: absolute;
  left: 0;
  right: 0;
  bottom: -${space.xs};
  align-items: center;
`;

/**
 * If several options are set, `inactive` takes precedence over `locked`, and `locked` over
 * `variant`.
 */
type StyleOptions = {variant?: 'primary' | 'secondary'; inactive?: boolean; locked?: boolean};

type Props = StyleOptions & {
  maxValue: number;
  value: number;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
};

export default function ProgressBar({
  maxValue,
  value,
  style,
  accessibilityLabel,
  ...styleOptions
}: Props) {
  const percent = getPercent(value, maxValue);
  const {background, border, fill} = chooseColors(styleOptions);
  return (
    <Bar
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={accessibilityLabel}
      accessibilityValue={{min: 0, max: 100, now: Math.round(percent)}}
      style={style}
    >
      <Track style={{backgroundColor: background, borderColor: border}} />
      <Fill style={{width: `${percent}%`, backgroundColor: fill}} />
      {styleOptions.locked && (
        <Lock>
          <Icon
            source={actionIcons.icon_lock}
            size={sizing(6)}
            color={premium.enabled(themeProps)}
          />
        </Lock>
      )}
    </Bar>
  );
}

/** Returns 0 if `maxValue` isn't positive, because the division would give an invalid width. */
function getPercent(value: number, maxValue: number): number {
  // For example, 30 of 40 gives 75. The limits keep the fill inside the track, so 50 of 40 gives
  // 100 and a negative value gives 0.
  return maxValue > 0 ? Math.min(Math.max(value / maxValue, 0), 1) * 100 : 0;
}

function chooseColors({variant = 'primary', inactive, locked}: StyleOptions) {
  const baseColors = {background: undefined, border: theme.alt1(themeProps)};
  // Checked first, so a bar that is both inactive and locked gets the inactive colors. It still
  // shows the lock, because the component checks `locked` separately.
  if (inactive) return {...baseColors, fill: white.disabled(themeProps)};
  if (locked) {
    const faintColor = premium.lowEmphasis(themeProps);
    return {background: undefined, border: faintColor, fill: faintColor};
  }
  if (variant === 'primary') {
    const faintColor = primary.lowEmphasis(themeProps);
    return {background: faintColor, border: faintColor, fill: primary.enabled(themeProps)};
  }
  // The default variant has already returned, so this is the secondary look. The transparent fill
  // only applies to a value outside of the type.
  return {
    ...baseColors,
    fill: variant === 'secondary' ? white.mediumEmphasis(themeProps) : 'transparent',
  };
}
