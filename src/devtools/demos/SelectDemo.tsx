/*
 * Shows a controlled Select with two items: the choice is kept in local state and handed back as
 * `value`, and a text follows directly below the field.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import Select from '#/ui/controls/Select';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

export default function SelectDemo() {
  const [value, setValue] = useState('');
  return (
    <ScrollView>
      <Section caption="Select">
        <Select
          accessibilityLabel="Select"
          items={['test', 'test 2']}
          value={value}
          onValueChange={setValue}
        />
        <Text>Title under select</Text>
      </Section>
    </ScrollView>
  );
}
