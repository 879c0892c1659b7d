/*
 * Checks the fault finder itself by planting one known mistake per demo and expecting a matching
 * report. A table pairs each demo's view with a piece of the message that must appear. The mocked
 * storybook module gets the views under the same names, so the test can open a mistake by passing
 * its name as the `screen` parameter.
 */
import {DateTime} from 'luxon';
import {type ReactNode, useEffect} from 'react';
import {Platform, Pressable, Text, View} from 'react-native';
import Animated, {useAnimatedStyle, useSharedValue} from 'react-native-reanimated';
import styled from '#/ui/theme/styled';
import {findRouteFaults} from './app';

/**
 * Has no `'worklet'` directive, so calling it inside an animated style is the planted mistake.
 */
const half = (value: number) => value / 2;
const maths = {half};
/**
 * Serves two entries: its length makes `NONE.length && …` render the number 0, and it is the array
 * on which `toSorted` is called.
 */
const NONE: number[] = [];
const InEm = styled.View`
  margin-top: 2em;
`;
/**
 * Creating the formatter here is harmless even with the imitated iPhone `Intl`. That throws only
 * when `format` is read, which happens while the demo renders.
 */
const DAYS = new Intl.NumberFormat('en', {style: 'unit', unit: 'day'});
const createStyledView = (style: object) => () => <View style={style} />;

function PlainFunctionInWorklet() {
  const shown = useSharedValue(1);
  return <Animated.View style={useAnimatedStyle(() => ({opacity: half(shown.get())}))} />;
}

function PlainMethodInWorklet() {
  const shown = useSharedValue(1);
  return <Animated.View style={useAnimatedStyle(() => ({opacity: maths.half(shown.get())}))} />;
}

function GlobalObjectInWorklet() {
  const shown = useSharedValue(1);
  return (
    <Animated.View style={useAnimatedStyle(() => (process.env.CI ? {} : {opacity: shown.get()}))} />
  );
}

function ConsoleWarning() {
  // The effect runs after the first render, so the warning is logged once per mount, not on every
  // render.
  useEffect(() => console.warn('Planted'), []);
  return null;
}

const BUTTON_TEXT = <Text>Go</Text>;
/**
 * The props come after the default role, so passing `accessibilityRole: undefined` removes it. The
 * result is a component; the nested button calls it to get an element.
 */
const createButton = (props: object, children?: ReactNode) => () => (
  <Pressable accessibilityRole="button" {...props}>
    {children}
  </Pressable>
);

/**
 * The prefix `mock` is required, because Jest moves `jest.mock` to the top of the module and
 * rejects factories that use other outside variables. The mocked module must first load after this
 * table is filled. On Android, the iOS entries spread `false`, which adds nothing.
 */
const mockPlanted: Record<string, [view: () => unknown, found: string]> = {
  'a text outside a Text': [() => <View>Hello</View>, '"Hello" is inside a View'],
  'a 0 outside a Text': [
    () => <View>{NONE.length && <Text>Some</Text>}</View>,
    '"0" is inside a View',
  ],
  'a style that only browsers support': [createStyledView({whiteSpace: 'nowrap'}), 'whiteSpace'],
  'a style value that only browsers support': [createStyledView({position: 'fixed'}), 'position'],
  'a unit that only browsers support': [() => <InEm />, 'marginTop'],
  'a size that is not a number': [createStyledView({width: Number.NaN}), 'width'],
  'an invalid color': [createStyledView({backgroundColor: 'currentColor'}), 'backgroundColor'],
  'a rotation without a unit': [createStyledView({transform: [{rotate: 90}]}), 'transform'],
  'a button without a name': [createButton({}, <View />), 'has no name'],
  'a button without a role': [
    createButton({accessibilityRole: undefined}, BUTTON_TEXT),
    '"Go" has no role',
  ],
  'a button inside another button': [
    createButton({accessibilityLabel: 'Row'}, createButton({}, BUTTON_TEXT)()),
    '"Go" is inside the accessible view',
  ],
  'a label on a view that React Native removes': [
    () => <View accessibilityLabel="Ready" />,
    'announce the label "Ready"',
  ],
  'a call of a plain function in a worklet': [PlainFunctionInWorklet, 'plain function half'],
  'a call of a plain method in a worklet': [PlainMethodInWorklet, 'plain function maths.half'],
  'a global object in a worklet': [GlobalObjectInWorklet, 'copies the global object process'],
  'a warning in the log': [ConsoleWarning, 'Planted'],
  'a method that phones do not support': [
    () => Reflect.get(NONE, 'toSorted').call(NONE),
    'TypeError',
  ],
  ...(Platform.OS === 'ios' && {
    'a time zone that is cut short': [
      () => <Text>{DateTime.now().toFormat('HH:mm ZZZZ')}</Text>,
      'the wrong time zone',
    ],
    'a unit that iPhones do not support': [() => DAYS.format(1), 'the unit "day"'],
  }),
  'a part of Intl that phones do not support': [
    () => new Intl.ListFormat().format([]),
    'ListFormat',
  ],
};

jest.mock('#/devtools/storybookDemos', () => ({
  storybookDemos: Object.fromEntries(
    Object.entries(mockPlanted).map(([name, [view]]) => [name, view]),
  ),
}));

test.each(Object.entries(mockPlanted))('finds %s', async (screen, [, found]) => {
  const faults = await findRouteFaults('Storybook', {params: () => ({screen})});
  // Joins the faults because the expected text is only part of a message. Further faults don't
  // fail the test, but an empty list does.
  expect(faults.join()).toContain(found);
});
