/*
 * Shows the text inputs in their variants: with slots, multiline, with an error, disabled, as a
 * password field and as a search field. Some fields are controlled through their own state, and
 * the multiline samples without a `value` keep their text themselves. The keyboard-aware view
 * encloses the scroll view with all the fields.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import InputField from '#/ui/inputs/InputField';
import SearchInput from '#/ui/inputs/SearchInput';
import TextInput from '#/ui/inputs/TextInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {inputIcons} from '#/ui/media/systemIcons';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

/**
 * Long enough to show how a field treats a placeholder that may not fit on one line.
 */
const placeholder = 'The quick brown fox jumps over the lazy dog';

export default function TextInputs() {
  // Shared by the autofocus field and the disabled one. The disabled field can't be edited, so
  // typing in the first is the way to see its value change.
  const [first, setFirst] = useState('');
  // The end slot's press handler resets this state, and because the field is controlled, that also
  // clears the visible text.
  const [second, setSecond] = useState('');
  // Starts with text, so the error style is seen on real content and not on a placeholder.
  const [third, setThird] = useState('Sample text with an error');
  const [secret, setSecret] = useState('');
  // Mirrors the search text in the section's caption: typing "abc" changes it to "Search: abc".
  // The search field gets no `value`, so this state follows the field but can't change it, and
  // clearing needs its own handler to reset the caption.
  const [found, setFound] = useState('');
  return (
    <KeyboardAwareView>
      <ScrollView>
        <Section caption="">
          <Text>
            The fields take their height from the height of their content as the platform reports
            it, because Android has no dependable line height. Fields with several lines behave a
            little differently there.
          </Text>
        </Section>
        <Section caption="Input with autofocus">
          <TextInput autoFocus placeholder={placeholder} value={first} onChangeText={setFirst} />
        </Section>
        <Section caption="Input with slots">
          <TextInput
            placeholder={placeholder}
            value={second}
            onChangeText={setSecond}
            startSlotIcon={inputIcons.search}
            endSlotIcon={inputIcons.clear}
            endSlotLabel="Clear"
            onEndSlotPress={() => setSecond('')}
          />
        </Section>
        <Section caption="Multiline Input ">
          <TextInput multiline placeholder={placeholder} />
        </Section>
        <Section caption="Multiline Input with slots">
          <TextInput multiline placeholder={placeholder} startSlotIcon={inputIcons.search} />
        </Section>
        <Section caption="Error state">
          <TextInput
            error
            multiline
            placeholder={placeholder}
            value={third}
            onChangeText={setThird}
          />
        </Section>
        <Section caption="Multiline Input (3 min lines)">
          <TextInput multiline numberOfLines={3} placeholder={placeholder} />
        </Section>
        <Section caption="Multiline Input (3 max lines). Not on android though, because line height doesn't exist there">
          <TextInput multiline maxLines={3} placeholder={placeholder} />
        </Section>
        <Section caption="Disabled Input (type in single line input to update value)">
          <TextInput editable={false} placeholder="This field is disabled" value={first} />
        </Section>
        <Section caption="Field of a form">
          <InputField placeholder="Password" secureInput value={secret} onChangeText={setSecret} />
        </Section>
        <Section caption={`Search${found && `: ${found}`}`}>
          <SearchInput onChangeText={setFound} onClearText={() => setFound('')} />
        </Section>
      </ScrollView>
    </KeyboardAwareView>
  );
}
