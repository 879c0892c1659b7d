/*
 * Draws a text field whose height stays fixed while its text grows. The focus is kept in state
 * because the surrounding box, not the native field, shows it through its border and background.
 * One ref links the parts: the box uses it to focus the field when pressed, and callers reach the
 * same field through their own `ref`.
 */
import {type ReactNode, type Ref, useState} from 'react';
import {
  TextInput as PlatformTextInput,
  type StyleProp,
  type TextInputProps,
  type ViewStyle,
} from 'react-native';
import {useTextScale} from '#/platform/textScale';
import {getFontFamily, getScaledFontSize, INPUT_TEXT_ALIGN} from '#/ui/text/typographyCss';
import styled, {theme as defaultTheme, themeProps} from '#/ui/theme/styled';
import {inset, sizing, white} from '#/ui/theme/tokens';
import {noFocusRing} from './noFocusRing';
import {PressableFieldBox, useInnerFieldRef} from './PressableFieldBox';
import {useSubmitProps} from './submitOnEnter';

/**
 * Read once from the default theme when the module loads, so the font and size below are fixed
 * values and not functions of the current theme.
 */
const {font, size} = defaultTheme.typography.largeText;

const Input = styled(PlatformTextInput)`
  flex: 1;
  min-width: 0;
  padding: ${inset.xs};
  ${noFocusRing}
  font-family: ${getFontFamily(font)};
  font-size: ${getScaledFontSize(size)};
  text-align: ${INPUT_TEXT_ALIGN};
  color: ${white.full};
`;

/**
 * Props that the component doesn't destructure reach the native field unchanged.
 */
type Props = Pick<
  TextInputProps,
  | 'value'
  | 'onChangeText'
  | 'placeholder'
  | 'onSubmitEditing'
  | 'editable'
  | 'autoFocus'
  | 'keyboardType'
  | 'keyboardAppearance'
  | 'autoCorrect'
  | 'maxLength'
  | 'multiline'
  | 'onSelectionChange'
  | 'returnKeyType'
  | 'accessibilityLabel'
  | 'testID'
> & {
  ref?: Ref<PlatformTextInput>;
  /** Whether to hide the characters. Forces one line, because phones can't hide multiline text. */
  secureInput?: boolean;
  /**
   * Applies to the box, after the default height and padding, so it can override them.
   */
  style?: StyleProp<ViewStyle>;
  leftSlot?: ReactNode;
  rightSlot?: ReactNode;
  onFocus?: () => void;
  onBlur?: () => void;
  /**
   * Takes precedence over the focus color of the border, and darkens the background even without
   * focus.
   */
  hasError?: boolean;
};

/** A text field with the height of one line and optional slots at both ends. */
export default function InputField({
  secureInput = false,
  autoFocus = false,
  autoCorrect = true,
  multiline = true,
  placeholder,
  style,
  leftSlot,
  rightSlot,
  onFocus,
  onBlur,
  hasError = false,
  ref,
  ...props
}: Props) {
  // Starts as `autoFocus`, so that the box looks focused from the first render, before any focus
  // event.
  const [isFocused, setIsFocused] = useState(autoFocus);
  const textScale = useTextScale();
  const field = useInnerFieldRef(ref);
  // The order of the spreads matters. `props` comes after the placeholder label and the submit
  // props, so a caller's `accessibilityLabel` or `onSubmitEditing` wins over them.
  return (
    <PressableFieldBox
      field={field}
      hasError={hasError}
      isFocused={isFocused}
      isDark={hasError || isFocused}
      style={[
        {height: sizing(10) * textScale, alignItems: 'center', paddingHorizontal: sizing(2)},
        style,
      ]}
    >
      {leftSlot}
      <Input
        ref={field}
        accessibilityLabel={placeholder}
        {...useSubmitProps()}
        {...props}
        autoFocus={autoFocus}
        autoCapitalize="none"
        autoCorrect={autoCorrect && !secureInput}
        multiline={multiline && !secureInput}
        secureTextEntry={secureInput}
        placeholder={placeholder}
        placeholderTextColor={white.mediumEmphasis(themeProps)}
        onFocus={() => {
          // The field's own handlers update the box first and then call the caller's, which get no
          // event.
          setIsFocused(true);
          onFocus?.();
        }}
        onBlur={() => {
          setIsFocused(false);
          onBlur?.();
        }}
      />
      {rightSlot}
    </PressableFieldBox>
  );
}
