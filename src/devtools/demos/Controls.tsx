/*
 * Shows the basic input controls and waiting indicators, each group in its own section. `Controls`
 * holds one boolean that the check boxes and switches share, so pressing an enabled one changes
 * them all, including the disabled ones. The radio buttons share a separate number.
 * `SheetWithFooter` keeps its own state: an action in the sheet changes the text that it passes to
 * `Footer`, while `Footer` itself remembers its switch.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import Checkbox from '#/ui/controls/Checkbox';
import Radio from '#/ui/controls/Radio';
import Switch from '#/ui/controls/Switch';
import {useToggle} from '#/ui/hooks/useToggle';
import LoadingSpinner from '#/ui/progress/LoadingSpinner';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import ListContent from '#/ui/surfaces/ListContent';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {Section} from '../Section';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${sizing(4)}px;
`;

/** Stores the value of the switch, to test that a new label doesn't reset this value. */
function Footer({label}: {label: string}) {
  // React keeps this state as long as `Footer` stays mounted in the same place with the same key.
  // Giving it a key made from `label` would remount it at each choice and lose the value.
  const [isOn, toggle] = useToggle();
  return (
    <ListContent
      style={{paddingHorizontal: SCREEN_PADDING}}
      middleSlot={label}
      rightSlot={<Switch accessibilityLabel="Remember" value={isOn} onValueChange={toggle} />}
    />
  );
}

function SheetWithFooter() {
  // The second item, the toggle, is skipped because the button and the sheet use the separate open
  // and close callbacks.
  const [isOpen, , open, close] = useToggle();
  // Pressing the first action changes the footer from "Remember my choice" to "Remember Action 1".
  // The press handler itself doesn't close the sheet.
  const [chosen, choose] = useState('my choice');
  return (
    <>
      <Button onPress={open}>Open sheet</Button>
      <ActionSheet
        isVisible={isOpen}
        onClose={close}
        title="Choose"
        footer={<Footer label={`Remember ${chosen}`} />}
      >
        {['Action 1', 'Action 2'].map(text => (
          <Action key={text} text={text} onPress={() => choose(text)} />
        ))}
      </ActionSheet>
    </>
  );
}

export default function Controls() {
  const [isOn, toggle] = useToggle(true);
  // Each of the three enabled radio buttons compares its number with this one, so exactly one of
  // them is selected. It starts with option 0.
  const [choice, setChoice] = useState(0);
  return (
    <ScrollView>
      <Section caption="Check boxes">
        <Row>
          <Checkbox selected={isOn} onPress={toggle} accessibilityLabel="Normal" />
          <Checkbox selected={isOn} onPress={toggle} size="large" accessibilityLabel="Large" />
          <Checkbox selected={isOn} disabled size="large" accessibilityLabel="Disabled" />
        </Row>
      </Section>
      <Section caption="Radio buttons">
        <Row>
          {[0, 1, 2].map(option => (
            <Radio
              key={option}
              selected={option === choice}
              onPress={() => setChoice(option)}
              accessibilityLabel={`Option ${option}`}
            />
          ))}
          <Radio selected disabled accessibilityLabel="Disabled" />
        </Row>
      </Section>
      <Section caption="Switches">
        <Row>
          <Switch value={isOn} onValueChange={toggle} accessibilityLabel="Switch" />
          <Switch value={isOn} disabled accessibilityLabel="Disabled" />
        </Row>
      </Section>
      <Section caption="A switch below a choice">
        <SheetWithFooter />
      </Section>
      <Section caption="Waiting">
        <Row>
          <ProgressIndicator />
          <LoadingSpinner />
        </Row>
      </Section>
    </ScrollView>
  );
}
