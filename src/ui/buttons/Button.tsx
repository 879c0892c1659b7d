import type {ComponentProps, ReactNode} from 'react';
import {type GestureResponderEvent, Platform, StyleSheet, TouchableHighlight} from 'react-native';
import Animated from 'react-native-reanimated';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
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
  getOutlineColor,
} from './buttonColors';

const VARIANTS = ['text', 'filled', 'outline'] as const;
export type ButtonVariant = (typeof VARIANTS)[number];

type Props = {
  variant?: ButtonVariant;
  color?: ButtonColor;
  disabled?: boolean;
  /** Whether to show a spinner instead of the label and to ignore presses. */
  isLoading?: boolean;
  onPress?: (event: GestureResponderEvent) => void;
  /** Whether the Tab key reaches the button. */
  focusable?: boolean;
  /** The style of the outermost view. Animated styles are supported. */
  style?: ComponentProps<typeof Animated.View>['style'];
  /** The label. In a button with an `icon`, the children are rendered on top of the icon. */
  children?: ReactNode;
  testID?: string;
  startSlot?: ReactNode;
  endSlot?: ReactNode;
  leftIcon?: AssetImage;
  rightIcon?: AssetImage;
  iconSize?: keyof typeof ICON_SIZES;
  /** Whether to mirror the icons in right-to-left languages. */
  isRTLAware?: boolean;
} & (
  | {icon?: undefined; iconVariant?: undefined; accessibilityLabel?: string}
  | {
      /** Shown instead of a label, so `accessibilityLabel` must describe what the button does. */
      icon: AssetImage;
      iconVariant?: 'round' | 'square';
      accessibilityLabel: string;
    }
);

const ICON_SIZES = {small: sizing(4), medium: sizing(5), large: sizing(6)};
const HEIGHT = sizing(10);
const ICON_BUTTON_SIZE = sizing(8);
const BORDER = 1;

/** Android draws text black if its color is "transparent". */
const INVISIBLE_TEXT_COLOR = '#ffffff00';

const TouchArea = Animated.createAnimatedComponent(TouchableHighlight);

/**
 * This row must not have `flex-grow`, because phones would then stretch buttons with large text to
 * the height of the screen. `position: static` lets the loading overlay cover the whole button
 * instead of only this row. Without `collapsable: false`, Android can crash if the press closes the
 * screen, because the row's opacity changes at that moment.
 */
const Row = styled.View.attrs({collapsable: false})`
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

/** The app's standard button, which has either a label or only an icon. */
export default function Button({
  variant = 'text',
  color = 'primary',
  disabled: isDisabled = false,
  isLoading = false,
  onPress,
  focusable,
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
  const disabled = isLoading || isDisabled;
  const isFilled = variant === 'filled';
  const colorProps = {...themeProps, color, disabled};
  const underlay = isFilled ? filledUnderlay(colorProps) : defaultUnderlay(colorProps);
  const getLabelColor = isFilled ? filledTextColor : defaultTextColor;
  const iconColor = isFilled
    ? filledTextColor(colorProps)
    : defaultTextColor({...colorProps, isIcon: true});
  const renderIcon = (source: AssetImage | undefined) =>
    source && (
      <Icon source={source} size={ICON_SIZES[iconSize]} color={iconColor} isRTLAware={isRTLAware} />
    );
  const overlay = isLoading && (
    <Overlay style={{backgroundColor: underlay}}>
      <ProgressIndicator color={getLabelColor({...colorProps, disabled: false})} />
    </Overlay>
  );
  // Android keeps an earlier label until it is replaced. With an empty label, TalkBack reads the
  // button's text. While loading, Android already replaces the label with "busy".
  const noLabel = Platform.OS === 'android' && !isLoading ? '' : undefined;
  const touchProps = {
    ...getAccessibilityProps('button', {disabled, busy: isLoading}),
    accessibilityLabel: accessibilityLabel ?? noLabel,
    underlayColor: underlay,
    disabled,
    focusable,
    onPress,
    testID,
  } as const;

  if (icon) {
    const borderRadius = iconVariant === 'round' ? ICON_BUTTON_SIZE / 2 : sizing(1);
    return (
      <Animated.View
        style={[styles.iconBox, {borderRadius}, getBackgroundStyle(variant, colorProps), style]}
      >
        <TouchArea
          {...touchProps}
          hitSlop={getHitSlop(ICON_BUTTON_SIZE - 2 * BORDER)}
          style={[StyleSheet.absoluteFill, styles.centered, {borderRadius}]}
        >
          <Row>
            {startSlot}
            {renderIcon(icon)}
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
      {...touchProps}
      hitSlop={getHitSlop(HEIGHT)}
      style={[
        styles.labelled,
        styles.centered,
        getBackgroundStyle(variant, {...colorProps, isLoading}),
        style,
      ]}
    >
      <Row>
        {startSlot && <StartSlot>{startSlot}</StartSlot>}
        <Content $isText={variant === 'text'}>
          {renderIcon(leftIcon)}
          <Label style={{color: isLoading ? INVISIBLE_TEXT_COLOR : getLabelColor(colorProps)}}>
            {children}
          </Label>
          {renderIcon(rightIcon)}
        </Content>
        {endSlot && <EndSlot>{endSlot}</EndSlot>}
        {overlay}
      </Row>
    </TouchArea>
  );
}

function getBackgroundStyle(
  variant: ButtonVariant,
  colorProps: Parameters<typeof filledBackground>[0],
) {
  if (variant === 'filled') return {backgroundColor: filledBackground(colorProps)};
  return {
    ...(variant === 'outline' && {borderWidth: BORDER, borderColor: getOutlineColor(colorProps)}),
    ...(colorProps.isLoading && {backgroundColor: defaultUnderlay(colorProps)}),
  };
}

const styles = StyleSheet.create({
  centered: {alignItems: 'center', justifyContent: 'center'},
  // This is a minimum height, because the button must grow with the system's text size.
  labelled: {minHeight: HEIGHT, borderRadius: sizing(1), alignSelf: 'center'},
  iconBox: {width: ICON_BUTTON_SIZE, height: ICON_BUTTON_SIZE},
});
