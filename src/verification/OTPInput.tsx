import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {StyleSheet, TextInput, View} from 'react-native';
import logger from '#/core/log/logger';
import {toLatinDigits} from '#/core/toLatinDigits';
import {appState} from '#/platform/appState';
import {clipboard} from '#/platform/clipboard';
import {isDesktop} from '#/platform/desktop';
import {layoutDirection} from '#/platform/layoutDirection';
import {useSubmitProps} from '#/ui/inputs/submitOnEnter';
import Heading from '#/ui/text/Heading';
import {themeProps} from '#/ui/theme/styled';
import {sizing, theme, white} from '#/ui/theme/tokens';

interface Selection {
  start: number;
  end: number;
}

interface Props {
  code: string;
  setCode: (code: string) => void;
  maximumLength: number;
  /** Called after each change of the code. `isReady` says whether the code is complete. */
  setIsPinReady: (isReady: boolean) => void;
  disabled: boolean;
  /** The field's name for screen readers. */
  label: string;
}

/** Converts the digits of other scripts, and removes spaces from a code such as "123 456". */
const normalizeCode = (text: string) => toLatinDigits(text).replace(/\s/g, '');

/**
 * An input for a one-time password (OTP), with a box for each digit. An invisible text field on top
 * of the boxes receives the input.
 */
export function OTPInput({code, setCode, maximumLength, setIsPinReady, disabled, label}: Props) {
  const field = useRef<TextInput>(null);
  const [isHighlighted, setIsHighlighted] = useState(true);
  const [caret, setCaret] = useState<Selection>();

  const reportReady = useEffectEvent(() => {
    const isReady = code.length === maximumLength;
    setIsPinReady(isReady);
    // On a desktop, keep the focus, so that the player can type again if the code is rejected.
    if (isReady && !isDesktop) field.current?.blur();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run after each change
  useEffect(() => reportReady(), [code]);

  const fillIfCode = useEffectEvent((clipboardText: string) => {
    const text = normalizeCode(clipboardText);
    // Use the clipboard only if it contains a complete code, because other text isn't meant for
    // this field.
    if (!code && /^\d+$/.test(text) && text.length === maximumLength) setCode(text);
  });
  const isScreenFocused = useIsFocused();
  const fillFromClipboard = useEffectEvent(() => {
    // While another screen covers this one, the clipboard's numbers are probably meant for that
    // screen.
    if (!code && isScreenFocused) clipboard.getText().then(fillIfCode, logger.warn);
  });
  useEffect(() => {
    let wasInBackground = false;
    return appState.onChange(state => {
      // Read the clipboard only when the app returns from the background. The iOS dialog that asks
      // for permission to paste makes the app "inactive", but not "background". Reading the
      // clipboard after each "inactive" would open the dialog again and again.
      if (state === 'background') wasInBackground = true;
      if (state !== 'active' || !wasInBackground) return;
      wasInBackground = false;
      fillFromClipboard();
    });
  }, []);

  /** Moves the caret to the end after a touch, because the field and its caret are invisible. */
  const keepCaretAtEnd = ({end}: Selection) => {
    const codeEnd = code.length;
    if (end < codeEnd) setCaret({start: codeEnd, end: codeEnd});
  };
  const handleChangeText = (typedText: string) => {
    setCaret(undefined);
    const text = normalizeCode(typedText);
    // Text after a complete code can only be entered on a desktop, and begins a new code.
    const start = code.length === maximumLength && text.length > maximumLength ? maximumLength : 0;
    setCode(text.slice(start, start + maximumLength));
  };

  const nextIndex = Math.min(code.length, maximumLength - 1);
  return (
    <View style={styles.row}>
      {Array.from({length: maximumLength}, (_, i) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the boxes never change their order
          key={i}
          testID={`digit-${i}`}
          // Screen readers already read the digits in the text field.
          aria-hidden
          style={[
            styles.box,
            {
              borderColor:
                isHighlighted && i === nextIndex
                  ? white.highEmphasis(themeProps)
                  : theme.alt1(themeProps),
            },
          ]}
        >
          <Heading size={4} maxFontSizeMultiplier={1}>
            {code[i] ?? ''}
          </Heading>
        </View>
      ))}
      <TextInput
        {...useSubmitProps()}
        ref={field}
        autoFocus
        accessibilityLabel={label}
        value={code}
        onChangeText={handleChangeText}
        selection={caret}
        onSelectionChange={({nativeEvent}) => keepCaretAtEnd(nativeEvent.selection)}
        editable={!disabled}
        // The system shortens a pasted code to this length before the spaces are removed.
        maxLength={isDesktop || !code ? 2 * maximumLength : maximumLength}
        keyboardType="number-pad"
        textContentType="oneTimeCode"
        autoComplete="one-time-code"
        caretHidden
        onFocus={() => setIsHighlighted(true)}
        onBlur={() => setIsHighlighted(false)}
        style={styles.field}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    // Codes are read from left to right in every language.
    flexDirection: layoutDirection.isRightToLeft ? 'row-reverse' : 'row',
    justifyContent: 'space-evenly',
    gap: sizing(1.5),
    width: '90%',
    alignSelf: 'center',
    marginVertical: sizing(4),
  },
  box: {
    flex: 1,
    maxWidth: 50,
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: sizing(1),
  },
  // Practically invisible, but iOS ignores touches on views with an even lower opacity.
  field: {...StyleSheet.absoluteFill, opacity: 0.02},
});
