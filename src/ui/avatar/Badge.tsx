import type {ReactNode} from 'react';
import {type FlexStyle, type StyleProp, View, type ViewStyle} from 'react-native';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import BadgeText from '#/ui/text/BadgeText';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, black, premium, primary, secondary, sizing, space, white} from '#/ui/theme/tokens';

const TYPE_COLORS = {
  alert: {bubble: alert.enabled, text: white.full},
  online: {bubble: black.highEmphasis, text: premium.enabled},
  secondary: {bubble: secondary.enabled, text: white.full},
  primary: {bubble: primary.enabled, text: white.full},
};
const TRANSPARENT = {bubble: () => 'transparent', text: () => 'transparent'};

export type BadgeType = keyof typeof TYPE_COLORS;
/** The corner at which a badge is attached to its children. */
export type Anchor = {horizontal: 'left' | 'right'; vertical: 'top' | 'bottom'};

const Box = styled.View`
  align-self: center;
  align-items: center;
  justify-content: center;
`;
const Count = styled(BadgeText)`
  padding: 0 ${space.s};
`;

const ROUND = {borderRadius: 9999};
const DOT = {width: sizing(3), height: sizing(3), borderRadius: sizing(1.5)};
const COUNTER = {...ROUND, minHeight: sizing(4), justifyContent: 'center'} as const;

type Props = {
  type?: BadgeType;
  count?: number;
  /** A higher count is shown as the maximum with a plus sign, e.g. "99+". */
  maxCount?: number;
  showZero?: boolean;
  /** Whether screen readers skip the count, because the label of `children` contains it. */
  isCountInLabel?: boolean;
  /** Shown instead of a count. */
  badgeContent?: ReactNode;
  anchorOrigin?: Anchor;
  /** Moves the badge outwards from its corner, in px. */
  anchorOffset?: {x: number; y: number};
  children?: ReactNode;
  flexDirection?: FlexStyle['flexDirection'];
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Adds a count, a dot or an icon to its children. */
export function Badge({
  type = 'alert',
  count,
  maxCount = 99,
  showZero = false,
  isCountInLabel = false,
  badgeContent,
  anchorOrigin,
  anchorOffset = {x: 0, y: 0},
  children,
  flexDirection = 'column',
  style,
  testID,
}: Props) {
  if (count === 0 && !showZero) return children;
  const colors = TYPE_COLORS[type] ?? TRANSPARENT;
  const shape = count === undefined ? DOT : COUNTER;
  const horizontalSide =
    anchorOrigin?.horizontal === 'left' ? 'insetInlineStart' : 'insetInlineEnd';
  const positionStyle = anchorOrigin && {
    position: 'absolute' as const,
    // The badge can cover the corner of a button. Presses on this corner must reach the button.
    pointerEvents: 'none' as const,
    [horizontalSide]: -anchorOffset.x,
    [anchorOrigin.vertical]: -anchorOffset.y,
  };
  return (
    <Box style={[{flexDirection}, style]} testID={testID}>
      {children}
      <View
        {...getHiddenProps(isCountInLabel)}
        style={[
          badgeContent ? ROUND : [shape, {backgroundColor: colors.bubble(themeProps)}],
          positionStyle,
        ]}
      >
        {badgeContent ??
          (count !== undefined && (
            // Don't enlarge the text of a badge at a corner. The badge would cover the icon below.
            // Android ignores the maximum for the line height, so also turn off the scaling.
            <Count
              maxFontSizeMultiplier={anchorOrigin && 1}
              allowFontScaling={!anchorOrigin}
              style={{color: colors.text(themeProps)}}
            >
              {count > maxCount ? `${maxCount}+` : count}
            </Count>
          ))}
      </View>
    </Box>
  );
}
