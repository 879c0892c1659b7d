import {useState} from 'react';
import {ScrollView} from 'react-native';
import Checkbox from '#/ui/controls/Checkbox';
import Radio from '#/ui/controls/Radio';
import Switch from '#/ui/controls/Switch';
import {useToggle} from '#/ui/hooks/useToggle';
import LoadingSpinner from '#/ui/progress/LoadingSpinner';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {Section} from '../Section';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${sizing(4)}px;
`;

export default function Controls() {
  const [isOn, toggle] = useToggle(true);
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
      <Section caption="Waiting">
        <Row>
          <ProgressIndicator />
          <LoadingSpinner />
        </Row>
      </Section>
    </ScrollView>
  );
}
