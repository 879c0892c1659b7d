/*
 * Shows a search field that reports its text after a pause in typing. With `debounce`, the field
 * keeps the typed text in its own state, and each change restarts the delay before a callback
 * runs. Without it, the parent owns the text and hears of each change at once. Submitting and the
 * clear button don't wait for the delay.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import type {TextInput} from 'react-native';
import {useDebounce} from '#/core/hooks/useDebounce';
import {sharedMessages} from '#/l10n/sharedMessages';
import {isDesktop} from '#/platform/desktop';
import {focusOnTyping} from '#/platform/focusOnTyping';
import {useTextScale} from '#/platform/textScale';
import {keepDesktopFocusProps} from '#/ui/controls/keepFocusProps';
import {Icon} from '#/ui/media/Icon';
import {inputIcons} from '#/ui/media/systemIcons';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import InputField from './InputField';
import {useAutoFocus} from './useAutoFocus';

/**
 * Shared by both icons and the clear button, so that the two ends of the field match.
 */
const ICON_SIZE = sizing(6);

const Touch = styled.TouchableOpacity.attrs({hitSlop: getHitSlop(ICON_SIZE)})`
  justify-content: center;
  width: ${ICON_SIZE}px;
  height: ${ICON_SIZE}px;
`;

type Props = {
  /**
   * With `debounce`, this is just the initial text, and later changes to it aren't shown. Without
   * `debounce`, the parent must update it after each change.
   */
  value?: string;
  /** Called after `delayTimeout` ms without typing, and immediately on submit. */
  onChangeText?: (text: string) => void;
  /**
   * Called instead of `onChangeText` when the delayed text is empty, and immediately when the
   * clear button is pressed.
   */
  onClearText?: () => void;
  delayTimeout?: number;
  debounce?: boolean;
  placeholder?: string;
  autoFocus?: boolean;
  autoCorrect?: boolean;
};

export default function SearchInput({
  value,
  onChangeText,
  onClearText,
  delayTimeout = 300,
  debounce = true,
  placeholder,
  autoFocus = false,
  autoCorrect,
}: Props) {
  const intl = useIntl();
  const textScale = useTextScale();
  const [typedText, setTypedText] = useState(value);
  const [isFocused, setIsFocused] = useState(autoFocus);
  // Falls back to an empty string, so that the native field always gets a `value` and stays
  // controlled.
  const text = (debounce ? typedText : value) ?? '';

  const notifyDebounced = useDebounce((newText: string) => {
    if (newText) onChangeText?.(newText);
    else onClearText?.();
  }, delayTimeout);
  const handleTyping = (newText: string) => {
    setTypedText(newText);
    notifyDebounced(newText);
  };
  // An effect event, so that the effect below can read the props without listing them and run just
  // on mount. An initial "ada" is reported after the delay, an initial empty string goes to
  // `onClearText`, and undefined reports nothing.
  const reportInitialValue = useEffectEvent(() => {
    if (debounce && value !== undefined) notifyDebounced(value);
  });
  useEffect(() => reportInitialValue(), []);

  const field = useRef<TextInput>(null);
  // Passes a function, so that the ref is read when the field is needed and not when the effect
  // runs.
  useEffect(() => focusOnTyping(() => field.current), []);

  // Clearing typed text calls `onClearText` now and again after the delay, so the callback must
  // tolerate repeats. Without `debounce`, the parent has to empty `value` itself.
  const clear = () => {
    if (debounce && text) handleTyping('');
    onClearText?.();
  };
  const color = white.mediumEmphasis(themeProps);
  return (
    <InputField
      ref={field}
      style={{flexGrow: 1, flexShrink: 1, maxHeight: sizing(10) * textScale}}
      multiline={false}
      returnKeyType="search"
      value={text}
      onChangeText={debounce ? handleTyping : onChangeText}
      onSubmitEditing={() => {
        // Replaces the submit action of a surrounding form, because `InputField` spreads its props
        // after the form's. Submitting an empty field does nothing.
        if (text) onChangeText?.(text);
      }}
      placeholder={placeholder ?? intl.formatMessage(sharedMessages.search)}
      autoFocus={useAutoFocus(field, autoFocus)}
      // Browsers on a desktop would underline the names of players as spelling mistakes.
      autoCorrect={isDesktop ? false : autoCorrect}
      onFocus={() => setIsFocused(true)}
      onBlur={() => setIsFocused(false)}
      leftSlot={<Icon source={inputIcons.search} size={ICON_SIZE} color={color} />}
      rightSlot={
        (text !== '' || isFocused) && (
          <Touch
            {...keepDesktopFocusProps}
            accessibilityRole="button"
            accessibilityLabel={intl.formatMessage(sharedMessages.clear)}
            onPress={clear}
          >
            <Icon source={inputIcons.clear} size={ICON_SIZE} color={color} />
          </Touch>
        )
      }
    />
  );
}
