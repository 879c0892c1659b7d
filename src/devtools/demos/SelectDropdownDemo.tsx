/*
 * Shows three dropdowns: a short one, a disabled one and a long one. The first two share one
 * state, so a choice in the first also appears in the disabled one, while the long one keeps its
 * own.
 */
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
/**
 * Adds "Test 3" to "Test 6" to the short list, which makes eight items.
 */
const LONG_LIST = [
  ...SHORT_LIST,
  ...[3, 4, 5, 6].map(n => ({label: `Test ${n}`, value: `test${n}`})),
];

export default function SelectDropdownDemo() {
  const [value, setValue] = useState('apple');
  const [longValue, setLongValue] = useState('apple');
  const short = {items: SHORT_LIST, value, setValue};
  const long = {items: LONG_LIST, value: longValue, setValue: setLongValue};
  // An open dropdown must cover the sections below it, so the first section has the highest
  // `zIndex`.
  const sections = [
    {caption: 'Select Dropdown', sectionZIndex: 300, dropdown: {...short, zIndex: 200}},
    {caption: 'Disabled Dropdown', sectionZIndex: 200, dropdown: {...short, disabled: true}},
    {caption: 'Long Select Dropdown', sectionZIndex: 200, dropdown: {...long, zIndex: 100}},
  ];
  // React Native orders `zIndex` among siblings, so it has to be on the outer view of a section;
  // the one on the dropdown can't lift it above other sections.
  return (
    <ScrollView contentContainerStyle={{flexGrow: 1}}>
      {sections.map(({caption, sectionZIndex, dropdown}) => (
        <View key={caption} style={{zIndex: sectionZIndex}}>
          <Section caption={caption}>
            <SelectDropdown accessibilityLabel={caption} {...dropdown} />
          </Section>
        </View>
      ))}
    </ScrollView>
  );
}
