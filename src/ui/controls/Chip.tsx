/*
 * Turns a variant, a label and up to two icons into a pill. The pill and its trailing icon can
 * have separate press handlers, so `Chip` nests one `Wrapper` inside another. It first derives the
 * colors and the handlers from the variant and `disabled`, and these handlers then decide which
 * parts become buttons for touch and for screen readers.
 */
import type {ReactNode} from 'react';
import type {GestureResponderEvent, ImageURISource, StyleProp, ViewStyle} from 'react-native';
import {TouchableOpacity} from 'react-native';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, interaction, primary, ruby, sizing, space, white} from '#/ui/theme/tokens';
import {getAccessibilityProps} from './getAccessibilityProps';

/**
 * A chip without a variant uses `DEFAULT_COLORS`. Apart from choosing colors, `active` also marks
 * the chip as selected for screen readers.
 */
export type ChipVariant = 'active' | 'dragged' | 'error' | 'clear';

/**
 * These values are functions of the theme, not color strings. Call them with `themeProps` before
 * passing them to a style or an icon.
 */
const DEFAULT_COLORS = {background: black.highEmphasis, label: white.full, icon: white.lowEmphasis};
const VARIANT_COLORS = {
  active: {
    background: primary.highEmphasis,
    label: primary.enabled,
    icon: primary.enabled,
  },
  dragged: {...DEFAULT_COLORS, background: interaction.pressed},
  error: {...DEFAULT_COLORS, background: ruby[100], label: white.mediumEmphasis},
  clear: {...DEFAULT_COLORS, background: interaction.hint, label: white.mediumEmphasis},
};

const HEIGHT = sizing(6);
const ICON_SIZE = sizing(4);

const Pill = styled.View`
  flex: 0 1 auto;
  flex-direction: row;
  align-items: center;
  min-height: ${HEIGHT}px;
  padding: 0 ${space.xs};
  border-radius: ${sizing(3)}px;
`;
const Slot = styled.View`
  align-items: center;
  justify-content: center;
  min-height: ${HEIGHT}px;
  padding: 0 ${space.xs};
`;
const Label = styled(Text)`
  flex-shrink: 1;
  margin: 0 ${space.xs};
`;

type PressHandler = (event: GestureResponderEvent) => void;

type Props = {
  variant?: ChipVariant;
  label: string;
  disabled?: boolean;
  onPress?: PressHandler;
  style?: StyleProp<ViewStyle>;
  /** A decorative icon before the label. */
  nonInteractiveSlotIcon?: AssetImage | ImageURISource;
  /**
   * Passes no color to the icon, so it isn't dimmed either when the chip is disabled.
   */
  useOwnNonInteractiveIconColor?: boolean;
  forceRoundNonInteractiveSlot?: boolean;
  /** An icon button after the label, e.g. for removing the chip. */
  interactiveSlotIcon?: AssetImage | ImageURISource;
  onInteractiveSlotPress?: PressHandler;
  /**
   * Changes only the color of the icon button. It defaults to `variant`, so both icons match
   * unless this is set.
   */
  interactiveSlotVariant?: ChipVariant;
  /** The icon button's label for screen readers. */
  interactiveSlotLabel?: string;
  testID?: string;
};

/** A small pill, e.g. for a filter that can be switched on or removed. */
export default function Chip({
  variant,
  label,
  disabled = false,
  onPress,
  style,
  nonInteractiveSlotIcon,
  useOwnNonInteractiveIconColor = false,
  forceRoundNonInteractiveSlot = false,
  interactiveSlotIcon,
  onInteractiveSlotPress,
  interactiveSlotVariant = variant,
  interactiveSlotLabel = label,
  testID,
}: Props) {
  const colors = getColors(variant);
  // Disabling works by removing the handlers: `Wrapper` then returns its children without a
  // touchable around them.
  const handlePress = disabled ? undefined : onPress;
  const handleSlotPress = disabled ? undefined : onInteractiveSlotPress;
  // A trailing icon without a handler is only decoration and doesn't count as a button. If there
  // is an inner button and the chip itself can be pressed too, the label below takes the button
  // role that the outer wrapper gives up.
  const hasInnerButton = Boolean(interactiveSlotIcon && handleSlotPress);
  const getIconColor = (slotVariant: ChipVariant | undefined) =>
    (disabled ? white.disabled : getColors(slotVariant).icon)(themeProps);
  return (
    <Wrapper
      onPress={handlePress}
      label={label}
      isSelected={variant === 'active'}
      hasInnerButton={hasInnerButton}
      testID={testID}
    >
      <Pill style={[{backgroundColor: colors.background(themeProps)}, style]}>
        {nonInteractiveSlotIcon && (
          <Slot>
            <Icon
              source={nonInteractiveSlotIcon}
              size={ICON_SIZE}
              color={useOwnNonInteractiveIconColor ? undefined : getIconColor(variant)}
              style={forceRoundNonInteractiveSlot && {borderRadius: ICON_SIZE}}
            />
          </Slot>
        )}
        <Label
          weight="bold"
          accessibilityRole={hasInnerButton && handlePress ? 'button' : undefined}
          style={{color: (disabled ? white.disabled : colors.label)(themeProps)}}
        >
          {label}
        </Label>
        {interactiveSlotIcon && (
          <Wrapper onPress={handleSlotPress} label={interactiveSlotLabel}>
            <Slot>
              <Icon
                source={interactiveSlotIcon}
                size={ICON_SIZE}
                color={getIconColor(interactiveSlotVariant)}
              />
            </Slot>
          </Wrapper>
        )}
      </Pill>
    </Wrapper>
  );
}

/**
 * A missing variant makes the left side `undefined`, so `??` falls back to the default colors.
 * `Chip` can use this constant although it is defined further down, because the call happens only
 * during rendering.
 */
const getColors = (variant: ChipVariant | undefined) =>
  (variant && VARIANT_COLORS[variant]) ?? DEFAULT_COLORS;

type WrapperProps = {
  onPress?: PressHandler;
  label: string;
  isSelected?: boolean;
  /**
   * Must be true if the children contain a pressable `Wrapper`.
   */
  hasInnerButton?: boolean;
  testID?: string;
  children: ReactNode;
};

/**
 * Makes its children pressable if there is an `onPress`. Screen readers can't reach a button inside
 * another accessible button. Therefore, the wrapper isn't accessible if it contains a button.
 */
function Wrapper({onPress, label, isSelected, hasInnerButton, testID, children}: WrapperProps) {
  // Without its own touchable, a trailing icon is just a part of the pill, and pressing it
  // triggers the handler of the chip.
  if (!onPress) return children;
  const buttonProps = {
    ...getAccessibilityProps('button', {selected: isSelected}),
    accessibilityLabel: label,
  };
  // React Native doesn't shrink views by default. Without `flexShrink`, a long label would keep
  // the touchable at its full width in a narrow row.
  return (
    <TouchableOpacity
      {...(hasInnerButton ? {accessible: false, focusable: false} : buttonProps)}
      hitSlop={getHitSlop(HEIGHT)}
      style={{flexShrink: 1}}
      onPress={onPress}
      testID={testID}
    >
      {children}
    </TouchableOpacity>
  );
}
