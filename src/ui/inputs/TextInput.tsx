import {type ReactNode, type Ref, useLayoutEffect, useState} from 'react';
import {
  type NativeSyntheticEvent,
  Platform,
  TextInput as PlatformTextInput,
  type StyleProp,
  type TextInputContentSizeChangeEventData,
  type TextInputProps,
  TouchableOpacity,
  type ViewStyle,
} from 'react-native';
import {measureTextHeight} from '#/platform/textHeight';
import {useTextScale} from '#/platform/textScale';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import {getTypographyCss, INPUT_TEXT_ALIGN} from '#/ui/text/typographyCss';
import styled, {theme as defaultTheme, themeProps} from '#/ui/theme/styled';
import {inset, sizing, space, spaceWithoutUnits, type ThemeProps, white} from '#/ui/theme/tokens';
import {noFocusRing} from './noFocusRing';
import {PressableFieldBox, useInnerFieldRef} from './PressableFieldBox';
import {useSubmitProps} from './submitOnEnter';

const LINE_HEIGHT = defaultTheme.typography.largeText.lineHeight;
const ICON_BOX = sizing(10);
const MAX_PLACEHOLDER_LENGTH = 35;

const Field = styled.View`
  flex: 1;
  padding: ${space.s} 0;
`;
const getTextCss = ({theme: {typography}}: ThemeProps) =>
  getTypographyCss({...typography.largeText, lineHeight: typography.h6.lineHeight});
const Input = styled(PlatformTextInput)`
  ${getTextCss}
  text-align: ${INPUT_TEXT_ALIGN};
  padding: 0;
  margin: 0;
  ${noFocusRing}
  color: ${({editable, ...props}) => (editable ? white.highEmphasis : white.mediumEmphasis)(props)};
`;
/** Replaces the native placeholder, which would wrap and be cut off in a field with one line. */
const OneLinePlaceholder = styled.Text.attrs({numberOfLines: 1, 'aria-hidden': true})`
  ${getTextCss}
  position: absolute;
  top: ${space.s};
  right: 0;
  left: 0;
  pointer-events: none;
`;
/** As high as a one-line field, so that the icon is level with the first line of text. */
const IconBox = styled.View`
  align-items: center;
  justify-content: center;
  padding: ${inset.s};
`;

type Props = Omit<TextInputProps, 'style'> & {
  ref?: Ref<PlatformTextInput>;
  error?: boolean;
  /** The maximum number of lines. `numberOfLines` is the minimum. */
  maxLines?: number;
  startSlotIcon?: AssetImage;
  endSlotIcon?: AssetImage;
  onStartSlotPress?: () => void;
  onEndSlotPress?: () => void;
  /** Tells screen reader users what happens when they press the icon. */
  startSlotLabel?: string;
  endSlotLabel?: string;
  /** Shown instead of `startSlotIcon`. */
  startSlotComponent?: ReactNode;
  /** Shown instead of `endSlotIcon`. */
  endSlotComponent?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** A text field that grows with its text, up to `maxLines`. */
export default function TextInput({
  error = false,
  editable = true,
  autoFocus = false,
  placeholder = '',
  multiline = false,
  numberOfLines,
  maxLines,
  textAlignVertical,
  onFocus,
  onBlur,
  onChangeText,
  onContentSizeChange,
  startSlotIcon,
  endSlotIcon,
  onStartSlotPress,
  onEndSlotPress,
  startSlotLabel,
  endSlotLabel,
  startSlotComponent,
  endSlotComponent,
  style,
  ref,
  ...props
}: Props) {
  const [isFocused, setIsFocused] = useState(autoFocus);
  const [contentHeight, setContentHeight] = useState(0);
  const [typedText, setTypedText] = useState(props.defaultValue);
  const text = props.value ?? typedText ?? '';
  const isEmpty = !text;
  const startsWithOneLine = multiline && !numberOfLines;
  const placeholderColor = (editable ? white.mediumEmphasis : white.disabled)(themeProps);
  const textScale = useTextScale();
  const field = useInnerFieldRef(ref);
  const heightOptions: FieldHeightOptions = {
    lineHeight: LINE_HEIGHT * textScale,
    multiline,
    numberOfLines,
    maxLines: isEmpty ? 1 : maxLines,
  };
  const handleContentSizeChange = (
    event: NativeSyntheticEvent<TextInputContentSizeChangeEventData>,
  ) => {
    setContentHeight(event.nativeEvent.contentSize.height);
    onContentSizeChange?.(event);
  };
  useLayoutEffect(() => {
    // Browsers only report the height of typed text, not of restored text, and never a smaller one.
    const height = multiline && field.current && measureTextHeight(field.current, text);
    if (height) setContentHeight(height);
  }, [multiline, field, text]);
  return (
    <PressableFieldBox
      field={field}
      hasError={error}
      isFocused={isFocused}
      isDark={editable && isFocused}
      style={[
        {minHeight: sizing(10.5)},
        !startSlotIcon && !onStartSlotPress && {paddingStart: sizing(2)},
        !endSlotIcon && !onEndSlotPress && {paddingEnd: sizing(2)},
        style,
      ]}
    >
      {startSlotComponent ??
        (startSlotIcon && (
          <SlotIcon source={startSlotIcon} label={startSlotLabel} onPress={onStartSlotPress} />
        ))}
      <Field>
        <Input
          ref={field}
          accessibilityLabel={placeholder}
          {...useSubmitProps()}
          {...props}
          editable={editable}
          autoFocus={autoFocus}
          multiline={multiline}
          placeholder={truncatePlaceholder(placeholder)}
          placeholderTextColor={startsWithOneLine ? 'transparent' : placeholderColor}
          textAlignVertical={multiline && Platform.OS === 'android' ? 'top' : textAlignVertical}
          onFocus={event => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={event => {
            setIsFocused(false);
            onBlur?.(event);
          }}
          onChangeText={text => {
            setTypedText(text);
            onChangeText?.(text);
          }}
          onContentSizeChange={handleContentSizeChange}
          style={
            Platform.OS === 'web'
              ? {height: getFieldHeight({...heightOptions, contentHeight})}
              : getFieldHeightLimits(heightOptions)
          }
        />
        {startsWithOneLine && isEmpty && (
          <OneLinePlaceholder style={{color: placeholderColor}}>
            {truncatePlaceholder(placeholder)}
          </OneLinePlaceholder>
        )}
      </Field>
      {endSlotComponent ??
        (endSlotIcon && (
          <SlotIcon source={endSlotIcon} label={endSlotLabel} onPress={onEndSlotPress} />
        ))}
    </PressableFieldBox>
  );
}

type SlotIconProps = {source: AssetImage; label?: string; onPress?: () => void};

function SlotIcon({source, label, onPress}: SlotIconProps) {
  const height = LINE_HEIGHT * useTextScale() + 2 * spaceWithoutUnits.s;
  const icon = (
    <IconBox style={{height}}>
      <Icon source={source} size={sizing(6)} color={white.mediumEmphasis(themeProps)} />
    </IconBox>
  );
  if (!onPress) return icon;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={getHitSlop(ICON_BOX)}
      onPress={onPress}
    >
      {icon}
    </TouchableOpacity>
  );
}

/**
 * Shortens a long placeholder, which would otherwise wrap and make an empty field two lines high.
 */
const truncatePlaceholder = (placeholder: string) =>
  placeholder.length > MAX_PLACEHOLDER_LENGTH
    ? `${placeholder.slice(0, MAX_PLACEHOLDER_LENGTH)}...`
    : placeholder;

type FieldHeightOptions = {
  lineHeight: number;
  multiline: boolean;
  numberOfLines?: number;
  maxLines?: number;
};

/**
 * Returns styles for phones, where a text field grows with its text. A calculated `height` wouldn't
 * work there, because iOS doesn't report the height of the text if the field has a fixed height.
 */
function getFieldHeightLimits({
  lineHeight,
  multiline,
  numberOfLines = 0,
  maxLines,
}: FieldHeightOptions) {
  if (!multiline) return {height: lineHeight};
  const minLines = Math.max(1, numberOfLines);
  return {
    minHeight: minLines * lineHeight,
    maxHeight: maxLines ? Math.max(minLines, maxLines) * lineHeight : undefined,
  };
}

/** Returns the height for browsers, where a text field doesn't grow with its text. */
export function getFieldHeight({
  lineHeight,
  contentHeight,
  multiline,
  numberOfLines = 0,
  maxLines,
}: FieldHeightOptions & {contentHeight: number}): number {
  if (!multiline) return lineHeight;
  const lines = Math.ceil(contentHeight / lineHeight);
  return Math.max(1, numberOfLines, Math.min(lines, maxLines || lines)) * lineHeight;
}
