/*
 * Draws the round status icons as SVG. Each exported icon passes its fill color and symbol to
 * `Mark`, which stacks a full circle in the border color, a smaller circle in the fill color and
 * then the symbol. Symbols use the coordinates of the 20 × 20 view box, so they scale with `size`,
 * while the border keeps its width in px.
 */
import type {ReactNode} from 'react';
import Svg, {Circle, Path} from 'react-native-svg';
import {themeProps} from '#/ui/theme/styled';
import {blue, common, premium, primary, ruby, white} from '#/ui/theme/tokens';

export type MarkProps = {
  /** Width and height in pixels. */
  size: number;
  borderColor: string;
  borderWidth?: number;
};

/**
 * Computed once when the module loads, so it doesn't follow later theme changes.
 */
const WHITE = white.full(themeProps);

/** A round icon. `borderWidth` is in px and is converted to the units of the 20 × 20 view box. */
function Mark({
  size,
  borderColor,
  borderWidth = 2,
  color,
  children,
}: MarkProps & {color: string; children: ReactNode}) {
  // For example, 3 px at size 16 become 3.75 units, which leaves an inner radius of 6.25. A size
  // of 0 would divide by zero, so it gets no border.
  const scaledBorderWidth = size ? (borderWidth * 20) / size : 0;
  return (
    <Svg width={size} height={size} viewBox="0 0 20 20">
      <Circle cx={10} cy={10} r={10} fill={borderColor} />
      <Circle cx={10} cy={10} r={10 - scaledBorderWidth} fill={color} />
      {children}
    </Svg>
  );
}

/**
 * Open paths need `fill: 'none'`, because SVG otherwise fills them with black. Props written after
 * the spread override these, such as the thinner stroke in `StreamingMark`.
 */
const line = {
  stroke: WHITE,
  strokeWidth: 1.8,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
  fill: 'none',
} as const;

export const PlayingMark = (props: MarkProps) => (
  <Mark {...props} color={blue[50](themeProps)}>
    <Path d="M8 6.300L13.700 10L8 13.700Z" fill={WHITE} />
  </Mark>
);

export const StreamingMark = (props: MarkProps) => (
  <Mark {...props} color={ruby[50](themeProps)}>
    <Circle cx={10} cy={10} r={1.7} fill={WHITE} />
    <Path
      d="M7.300 7.300A3.800 3.800 0 0 0 7.300 12.700M12.700 7.300A3.800 3.800 0 0 1 12.700 12.700"
      {...line}
      strokeWidth={1.4}
    />
  </Mark>
);

export const PremiumMark = (props: MarkProps) => (
  <Mark {...props} color={premium.enabled(themeProps)}>
    <Path
      d="M10 5L11.500 8.200L15 8.600L12.400 10.900L13.100 14.400L10 12.600L6.900 14.400L7.600 10.900L5 8.600L8.500 8.200Z"
      fill={WHITE}
    />
  </Mark>
);

export const StaffMark = (props: MarkProps) => (
  <Mark {...props} color={primary.enabled(themeProps)}>
    <Path
      d="M6 6.500H14L10.800 9.700H8.500L9.800 8.300H7.300ZM14 13.500H6L9.200 10.300H11.500L10.200 11.700H12.700Z"
      fill={WHITE}
    />
  </Mark>
);

export const ReadyMark = (props: MarkProps) => (
  <Mark {...props} color={common.success(themeProps)}>
    <Path d="M6.500 10.300L9 12.700L13.500 7.600" {...line} />
  </Mark>
);

/**
 * The dark `stroke` must come after the spread, or the white one would win.
 */
export const NotReadyIcon = (props: MarkProps) => (
  <Mark {...props} color={common.caution(themeProps)}>
    <Path d="M10 6.300V10.200L12.700 11.800" {...line} stroke="#161616" />
  </Mark>
);
