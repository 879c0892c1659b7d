import type {ComponentProps} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import TextInput from '#/ui/inputs/TextInput';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {inputIcons} from '#/ui/media/systemIcons';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import type {usePostInput} from './usePostInput';

/** Aligns a button with the last line of a multiline input. */
export const LastLineSlot = styled.View`
  align-self: flex-end;
  justify-content: center;
  height: ${sizing(10)}px;
`;

type Props = ComponentProps<typeof TextInput> & {input: ReturnType<typeof usePostInput>};

/** The text input for a post or comment, with a button that opens the emoji keyboard. */
export function PostTextInput({input: {inputRef, ...input}, ...textInputProps}: Props) {
  const {formatMessage} = useIntl();
  const emojiKeyboard = useEmojiKeyboard();
  return (
    <TextInput
      {...textInputProps}
      ref={inputRef}
      value={input.autocompleteState.value}
      multiline
      keyboardAppearance="dark"
      onChangeText={input.onChangeText}
      onSelectionChange={input.onSelectionChange}
      onBlur={input.onBlur}
      onFocus={() => {
        input.onFocus();
        emojiKeyboard.close();
      }}
      endSlotComponent={
        <LastLineSlot>
          <Button
            icon={inputIcons.smiley}
            iconVariant="square"
            iconSize="large"
            color={emojiKeyboard.isOpen ? 'primary' : 'alternative'}
            accessibilityLabel={formatMessage(sharedMessages.emoji)}
            onPress={() => {
              inputRef.current?.blur();
              emojiKeyboard.toggle();
            }}
          />
        </LastLineSlot>
      }
    />
  );
}
