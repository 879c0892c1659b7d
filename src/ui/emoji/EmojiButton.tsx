import type {RefObject} from 'react';
import {useIntl} from 'react-intl';
import type {TextInput} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {isDesktop} from '#/platform/desktop';
import Button from '#/ui/buttons/Button';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {inputIcons} from '#/ui/media/systemIcons';

type Props = {inputRef: RefObject<TextInput | null>; disabled?: boolean};

/**
 * Opens and closes the emoji keyboard. Must be inside a view with `keepFocusProps`, so that a mouse
 * leaves the focus in the text field.
 */
export function EmojiButton({inputRef, disabled}: Props) {
  const {formatMessage} = useIntl();
  const {isOpen, toggle} = useEmojiKeyboard();
  return (
    <Button
      icon={inputIcons.smiley}
      iconVariant="square"
      iconSize="large"
      color={isOpen ? 'primary' : 'alternative'}
      accessibilityLabel={formatMessage(sharedMessages.emoji)}
      disabled={disabled}
      onPress={() => {
        // On phones, the emoji keyboard replaces the system's keyboard.
        if (!isDesktop) inputRef.current?.blur();
        toggle();
      }}
    />
  );
}
