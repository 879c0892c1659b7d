import {useState} from 'react';
import {ScrollView, View} from 'react-native';
import SelectDropdown from '#/ui/controls/SelectDropdown';
import {Section} from '../Section';

const SHORT_LIST = [
  {label: 'Apple', value: 'apple'},
  {label: 'Banana', value: 'banana'},
  {label: 'Test', value: 'test'},
  {label: 'Test 2', value: 'test2'},
];
const LONG_LIST = [
  ...SHORT_LIST,
  ...[3, 4, 5, 6].map(n => ({label: `Test ${n}`, value: `test${n}`})),
];

const above = {zIndex: 300};
const below = {zIndex: 200};

export default function SelectDropdownDemo() {
  const [value, setValue] = useState('apple');
  const [longValue, setLongValue] = useState('apple');
  return (
    <ScrollView contentContainerStyle={{flexGrow: 1}}>
      <View style={above}>
        <Section caption="Select Dropdown">
          <SelectDropdown
            accessibilityLabel="Select Dropdown"
            items={SHORT_LIST}
            value={value}
            setValue={setValue}
            zIndex={200}
          />
        </Section>
      </View>
      <View style={below}>
        <Section caption="Disabled Dropdown">
          <SelectDropdown
            accessibilityLabel="Disabled Dropdown"
            items={SHORT_LIST}
            value={value}
            setValue={setValue}
            disabled
          />
        </Section>
      </View>
      <View style={below}>
        <Section caption="Long Select Dropdown">
          <SelectDropdown
            accessibilityLabel="Long Select Dropdown"
            items={LONG_LIST}
            value={longValue}
            setValue={setLongValue}
            zIndex={100}
          />
        </Section>
      </View>
    </ScrollView>
  );
}
