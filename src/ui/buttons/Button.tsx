import type {ComponentProps, ReactNode} from 'react';
import {type GestureResponderEvent, StyleSheet, TouchableHighlight} from 'react-native';
import Animated from 'react-native-reanimated';
import {getAccessibilityProps} from '#/ui/controls/accessibilityProps';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import ButtonText from '#/ui/text/ButtonText';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, insetSquish, sizing, space} from '#/ui/theme/tokens';
import {
  type ButtonColor,
  defaultTextColor,
  defaultUnderlay,
  filledBackground,
  filledTextColor,
  filledUnderlay,
  outlineColor,
} from './buttonColors';

const VARIANTS = ['text', 'filled', 'outline'] as const;
export type ButtonVariant = (typeof VARIANTS)[number];

type Props = {
  variant?: ButtonVariant;
  color?: ButtonColor;
  disabled?: boolean;
  /** Shows the indicator in place of the label, and takes no presses. */
  isLoading?: boolean;
  onPress?: (event: GestureResponderEvent) => void;
  /** Of the outermost element; may be animated. */
  style?: ComponentProps<typeof Animated.View>['style'];
  /** The label; of a button with an `icon`, what is drawn above it. */
  children?: ReactNode;
  testID?: string;
  startSlot?: ReactNode;
  endSlot?: ReactNode;
  /** Beside the label. */
  leftIcon?: AssetImage;
  rightIcon?: AssetImage;
  iconSize?: keyof typeof ICON_SIZES;
  /** Turns the icons round where people write from right to left. */
  isRTLAware?: boolean;
} & (
  | {icon?: undefined; iconVariant?: undefined; accessibilityLabel?: string}
  | {
      /** Shown in place of a label, so say what it means in `accessibilityLabel`. */
      icon: AssetImage;
      iconVariant?: 'round' | 'square';
      accessibilityLabel: string;
    }
);

const ICON_SIZES = {small: sizing(4), medium: sizing(5), large: sizing(6)};
const HEIGHT = sizing(10);
const ICON_BOX = sizing(8);
const BORDER = 1;

const TouchArea = Animated.createAnimatedComponent(TouchableHighlight);

/**
 * Doesn't grow: where large texts make a button higher, phones would let it fill the screen. Static, so
 * that what lies over it while it loads covers the whole button.
 */
const Row = styled.View`
  position: static;
  align-self: stretch;
  flex-direction: row;
  align-items: center;
  justify-content: center;
`;
const StartSlot = styled.View`
  padding-start: ${space.s};
`;
const EndSlot = styled.View`
  padding-end: ${space.s};
`;
const Content = styled.View<{$isText: boolean}>`
  flex-shrink: 1;
  flex-direction: row;
  align-items: center;
  justify-content: center;
  gap: ${space.xs};
  padding: ${({$isText}) => ($isText ? inset.s : insetSquish.m)};
`;
const Label = styled(ButtonText)`
  flex-shrink: 1;
  text-align: center;
`;
const Overlay = styled.View`
  position: absolute;
  inset: 0;
  border-radius: ${space.xs};
  align-items: center;
  justify-content: center;
`;

/** The app's one button: a label, or an icon alone. */
export default function Button({
  variant = 'text',
  color = 'primary',
  disabled: isSwitchedOff = false,
  isLoading = false,
  onPress,
  style,
  children,
  testID,
  startSlot,
  endSlot,
  leftIcon,
  rightIcon,
  icon,
  iconVariant = 'round',
  iconSize = 'medium',
  isRTLAware = false,
  accessibilityLabel,
}: Props) {
  if (!VARIANTS.includes(variant)) return null;
  const disabled = isLoading || isSwitchedOff;
  const isFilled = variant === 'filled';
  const look = {...themeProps, color, disabled};
  const underlay = isFilled ? filledUnderlay(look) : defaultUnderlay(look);
  const labelColor = isFilled ? filledTextColor : defaultTextColor;
  const iconColor = isFilled ? filledTextColor(look) : defaultTextColor({...look, isIcon: true});
  const drawIcon = (source: AssetImage | undefined) =>
    source && (
      <Icon source={source} size={ICON_SIZES[iconSize]} color={iconColor} isRTLAware={isRTLAware} />
    );
  const overlay = isLoading && (
    <Overlay style={{backgroundColor: underlay}}>
      <ProgressIndicator color={labelColor({...look, disabled: false})} />
    </Overlay>
  );
  const touch = {
    ...getAccessibilityProps('button', {disabled, busy: isLoading}),
    accessibilityLabel,
    underlayColor: underlay,
    disabled,
    onPress,
    testID,
  } as const;

  if (icon) {
    const borderRadius = iconVariant === 'round' ? ICON_BOX / 2 : sizing(1);
    return (
      <Animated.View
        style={[styles.iconBox, {borderRadius}, getBackgroundStyle(variant, look), style]}
      >
        <TouchArea
          {...touch}
          hitSlop={getHitSlop(ICON_BOX - 2 * BORDER)}
          style={[StyleSheet.absoluteFill, styles.centered, {borderRadius}]}
        >
          <Row>
            {startSlot}
            {drawIcon(icon)}
            {endSlot}
            {overlay}
          </Row>
        </TouchArea>
        {children}
      </Animated.View>
    );
  }
  return (
    <TouchArea
      {...touch}
      hitSlop={getHitSlop(HEIGHT)}
      style={[
        styles.labelled,
        styles.centered,
        getBackgroundStyle(variant, {...look, isLoading}),
        style,
      ]}
    >
      <Row>
        {startSlot && <StartSlot>{startSlot}</StartSlot>}
        <Content $isText={variant === 'text'}>
          {drawIcon(leftIcon)}
          <Label style={{color: isLoading ? 'transparent' : labelColor(look)}}>{children}</Label>
          {drawIcon(rightIcon)}
        </Content>
        {endSlot && <EndSlot>{endSlot}</EndSlot>}
        {overlay}
      </Row>
    </TouchArea>
  );
}

/** What lies behind the button. */
function getBackgroundStyle(variant: ButtonVariant, look: Parameters<typeof filledBackground>[0]) {
  if (variant === 'filled') return {backgroundColor: filledBackground(look)};
  return {
    ...(variant === 'outline' && {borderWidth: BORDER, borderColor: outlineColor(look)}),
    ...(look.isLoading && {backgroundColor: defaultUnderlay(look)}),
  };
}

const styles = StyleSheet.create({
  centered: {alignItems: 'center', justifyContent: 'center'},
  // Taller where the system's text size asks for it.
  labelled: {minHeight: HEIGHT, borderRadius: sizing(1), alignSelf: 'center'},
  iconBox: {width: ICON_BOX, height: ICON_BOX},
});
