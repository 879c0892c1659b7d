import type {ComponentProps} from 'react';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {EmojiButton} from '#/ui/emoji/EmojiButton';
import TextInput from '#/ui/inputs/TextInput';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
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
  const {close: closeEmoji} = useEmojiKeyboard();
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
        closeEmoji();
      }}
      endSlotComponent={
        <LastLineSlot {...keepFocusProps}>
          <EmojiButton inputRef={inputRef} />
        </LastLineSlot>
      }
    />
  );
}
