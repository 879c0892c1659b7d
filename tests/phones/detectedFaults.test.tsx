import {DateTime} from 'luxon';
import {type ReactNode, useEffect} from 'react';
import {Platform, Pressable, Text, View} from 'react-native';
import Animated, {useAnimatedStyle, useSharedValue} from 'react-native-reanimated';
import styled from '#/ui/theme/styled';
import {findRouteFaults} from './app';

const half = (value: number) => value / 2;
const maths = {half};
const NONE: number[] = [];
const InEm = styled.View`
  margin-top: 2em;
`;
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

function ConsoleWarning() {
  useEffect(() => console.warn('Planted'), []);
  return null;
}

const BUTTON_TEXT = <Text>Go</Text>;
const createButton = (props: object, children?: ReactNode) => () => (
  <Pressable accessibilityRole="button" {...props}>
    {children}
  </Pressable>
);

const mockPlanted: Record<string, [view: () => unknown, found: string]> = {
  'a bare text': [() => <View>Hello</View>, '"Hello" stands in a View'],
  'a bare 0': [() => <View>{NONE.length && <Text>Some</Text>}</View>, '"0" stands in a View'],
  'a style of browsers': [createStyledView({whiteSpace: 'nowrap'}), 'whiteSpace'],
  'a value of browsers': [createStyledView({position: 'fixed'}), 'position'],
  'a unit of browsers': [() => <InEm />, 'marginTop'],
  'no number': [createStyledView({width: Number.NaN}), 'width'],
  'no colour': [createStyledView({backgroundColor: 'currentColor'}), 'backgroundColor'],
  'a turn without a unit': [createStyledView({transform: [{rotate: 90}]}), 'transform'],
  'a button without a name': [createButton({}, <View />), 'has no name'],
  'a button that is not called one': [
    createButton({accessibilityRole: undefined}, BUTTON_TEXT),
    '"Go" can be pressed and has no role',
  ],
  'a button in a button': [
    createButton({accessibilityLabel: 'Row'}, createButton({}, BUTTON_TEXT)()),
    '"Go" can be pressed and stands in',
  ],
  'a plain function in a worklet': [PlainFunctionInWorklet, 'plain function half'],
  'a plain method in a worklet': [PlainMethodInWorklet, 'plain function maths.half'],
  'a warning': [ConsoleWarning, 'Planted'],
  'a method that the engine lacks': [() => Reflect.get(NONE, 'toSorted').call(NONE), 'TypeError'],
  ...(Platform.OS === 'ios' && {
    'a zone that is cut': [
      () => <Text>{DateTime.now().toFormat('HH:mm ZZZZ')}</Text>,
      'the wrong zone',
    ],
    'a unit that it lacks': [() => DAYS.format(1), 'no unit "day"'],
  }),
  'a part of Intl that it lacks': [() => new Intl.ListFormat().format([]), 'ListFormat'],
};

jest.mock('#/devtools/storybookDemos', () => ({
  storybookDemos: Object.fromEntries(
    Object.entries(mockPlanted).map(([name, [view]]) => [name, view]),
  ),
}));

test.each(Object.entries(mockPlanted))('the check finds %s', async (screen, [, found]) => {
  const faults = await findRouteFaults('Storybook', {params: () => ({screen})});
  expect(faults.join()).toContain(found);
});
