/*
 * Shows the emoji by section, above a composer that can switch between the system keyboard and the
 * emoji keyboard. `useComposerInput` supplies the text, its handlers and the ref. The text field
 * and `EmojiKeyboardLayout` share that ref, and the layout also gets `insertWord` to put words
 * into the same text.
 */
import {ScrollView} from 'react-native';
import Button from '#/ui/buttons/Button';
import {useComposerInput} from '#/ui/composer/useComposerInput';
import {Emoji, EmojiSize} from '#/ui/emoji/Emoji';
import {EmojiKeyboardLayout} from '#/ui/emoji/EmojiKeyboardLayout';
import {EMOJI_SECTIONS} from '#/ui/emoji/emojiSets';
import TextInput from '#/ui/inputs/TextInput';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {Section} from '../Section';

const Row = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  gap: ${space.s};
`;

export default function Emojis() {
  const {inputRef, autocompleteState, onChangeText, onSelectionChange, insertWord} =
    useComposerInput();
  const {toggle, close} = useEmojiKeyboard();
  const switchKeyboards = () => {
    // Taking the focus away first dismisses the system keyboard, so that it doesn't compete with
    // the emoji keyboard for space. The ref is null while the field isn't mounted, hence the `?.`.
    inputRef.current?.blur();
    // The way back is the field's `onFocus`, which closes the emoji keyboard.
    toggle();
  };
  return (
    <>
      <ScrollView>
        {EMOJI_SECTIONS.map(({title, emoji}) => (
          <Section key={title} caption={title}>
            <Row>
              {emoji.map(({text, src}) => (
                <Emoji key={text} src={src} label={text} height={EmojiSize.ZelvanEmojiSize} />
              ))}
            </Row>
          </Section>
        ))}
      </ScrollView>
      <EmojiKeyboardLayout inputRef={inputRef} insertWord={insertWord}>
        <Section caption="A composer">
          <TextInput
            ref={inputRef}
            placeholder="Message"
            value={autocompleteState.value}
            onChangeText={onChangeText}
            onSelectionChange={onSelectionChange}
            onFocus={close}
          />
          <Button onPress={switchKeyboards}>Emoji keyboard</Button>
        </Section>
      </EmojiKeyboardLayout>
    </>
  );
}
