/*
 * Chooses the colors of a button from its color name and state. The exported functions check the
 * state first and then look up a family, whose entries are functions that get the theme from the
 * props. Filled buttons have their own functions for background, text and underlay, while text and
 * outline buttons share the default ones.
 */
import {
  alert,
  black,
  interaction,
  premium,
  primary,
  secondary,
  type ThemeProps,
  theme,
  white,
} from '#/ui/theme/tokens';

export type ButtonColor = 'primary' | 'premium' | 'alert' | 'alternative' | 'hint' | 'colorless';

type GetColor = (props: ThemeProps) => string;
type ColorFamily = {
  background: GetColor;
  filledUnderlay: GetColor;
  filledText: GetColor;
  border: GetColor;
  text: GetColor;
  /**
   * If omitted, icons get the `text` color.
   */
  icon?: GetColor;
  disabledText: GetColor;
  underlay: GetColor;
};

const TRANSPARENT: GetColor = () => 'transparent';

/**
 * The `Record` type makes the compiler demand a family for every `ButtonColor`, so a new color
 * needs an entry here.
 */
const COLOR_FAMILIES: Record<ButtonColor, ColorFamily> = {
  primary: {
    background: primary.enabled,
    filledUnderlay: primary.pressed,
    filledText: white.full,
    border: primary.enabled,
    text: primary.enabled,
    disabledText: primary.lowEmphasis,
    underlay: primary.highEmphasis,
  },
  premium: {
    background: premium.enabled,
    filledUnderlay: premium.pressed,
    filledText: black.full,
    border: premium.enabled,
    text: premium.enabled,
    disabledText: premium.lowEmphasis,
    underlay: premium.highEmphasis,
  },
  alert: {
    background: alert.enabled,
    filledUnderlay: alert.pressed,
    filledText: black.full,
    border: alert.enabled,
    text: alert.enabled,
    disabledText: alert.lowEmphasis,
    underlay: alert.highEmphasis,
  },
  alternative: {
    background: theme.alt2,
    filledUnderlay: secondary.pressed,
    filledText: white.full,
    border: theme.alt2,
    text: white.mediumEmphasis,
    icon: white.lowEmphasis,
    disabledText: white.disabled,
    underlay: secondary.highEmphasis,
  },
  hint: {
    background: interaction.hint,
    filledUnderlay: interaction.pressed,
    filledText: white.mediumEmphasis,
    border: white.mediumEmphasis,
    text: white.lowEmphasis,
    disabledText: white.disabled,
    underlay: interaction.pressed,
  },
  colorless: {
    background: TRANSPARENT,
    filledUnderlay: TRANSPARENT,
    filledText: TRANSPARENT,
    border: white.mediumEmphasis,
    text: white.full,
    disabledText: white.disabled,
    underlay: interaction.pressed,
  },
};

/**
 * Used if a color outside `ButtonColor` arrives at run time. Lookups then give "transparent"
 * instead of throwing.
 */
const NO_FAMILY: ColorFamily = {
  background: TRANSPARENT,
  filledUnderlay: TRANSPARENT,
  filledText: TRANSPARENT,
  border: TRANSPARENT,
  text: TRANSPARENT,
  disabledText: TRANSPARENT,
  underlay: TRANSPARENT,
};

const getColorFamily = ({color}: {color: ButtonColor}) => COLOR_FAMILIES[color] ?? NO_FAMILY;

/**
 * While `isLoading` is true, `disabled` must be true too, because a loading button can't be
 * pressed.
 */
type Props = ThemeProps & {color: ButtonColor; disabled?: boolean; isLoading?: boolean};

/**
 * Returns the background that a button with the variant "filled" has while it is pressed or
 * loading.
 */
export const filledUnderlay = (props: Props) => getColorFamily(props).filledUnderlay(props);

/** Like `filledUnderlay`, but for buttons whose variant isn't "filled". */
export const defaultUnderlay = (props: Props) => getColorFamily(props).underlay(props);

export function filledBackground(props: Props): string {
  // This check must come first. A loading button is also disabled and would otherwise turn gray
  // instead of keeping its family's color.
  if (props.isLoading) return filledUnderlay(props);
  return props.disabled ? secondary.highEmphasis(props) : getColorFamily(props).background(props);
}

/**
 * The disabled color is the same for all families, even for those with black text such as
 * "premium".
 */
export const filledTextColor = (props: Props) =>
  props.disabled ? white.disabled(props) : getColorFamily(props).filledText(props);

/**
 * A loading button keeps its normal border although it is disabled. Among disabled buttons that
 * aren't loading, only "colorless" keeps a visible one.
 */
export function getOutlineColor(props: Props): string {
  if (!props.disabled || props.isLoading) return getColorFamily(props).border(props);
  return props.color === 'colorless' ? white.disabled(props) : 'transparent';
}

/**
 * `isIcon` only matters while the button is enabled, because icons and labels share
 * `disabledText`. For example, an enabled "alternative" button has a fainter icon than label, but
 * both look the same once it is disabled.
 */
export function defaultTextColor({isIcon, ...props}: Props & {isIcon?: boolean}): string {
  const {text, icon = text, disabledText} = getColorFamily(props);
  if (props.disabled) return disabledText(props);
  return isIcon ? icon(props) : text(props);
}
