/*
 * Covers the header at three levels: the opacity functions and the transform helper are called as
 * plain functions, while the back button is pressed inside real nested navigators.
 */
import {NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {fireEvent, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {useSharedValue} from 'react-native-reanimated';
import {render} from '#/ui/testing/render';
import EntityHeader, {getButtonOpacity, getTitleOpacity} from './EntityHeader';
import {makeAnimatedTransform} from './makeAnimatedTransform';

test('fades out the buttons and fades in the title as the page scrolls', () => {
  // The buttons fade between 30 and 120, so 75 is halfway and gives 0.5. The title only starts at
  // 60, so 75 gives 15 / 60 = 0.25. Offsets outside these ranges are clamped.
  const offsets = [-50, 0, 30, 75, 120, 500];
  expect(offsets.map(getButtonOpacity)).toEqual([1, 1, 1, 0.5, 0, 0]);
  expect(offsets.map(getTitleOpacity)).toEqual([0, 0, 0, 0.25, 1, 1]);
});

test.each([
  [{startHeight: 16, endY: -16, extrapolate: 'clamp'}, [{scale: 1}, {translateY: -16}]],
  [
    {startHeight: 48, startWidth: 48, endX: 8, endY: 8, scaleTo: 0.66},
    [{scale: 0.66}, {translateY: expect.closeTo(-0.16)}, {translateX: expect.closeTo(-0.16)}],
  ],
  [{scaleTo: 0.5}, [{scale: 0.5}]],
] as const)('calculates the final transform for %j', (options, transform) => {
  // With the progress at 1, each result is the end value. In the second row, shrinking 48 to 66%
  // moves each edge by 0.34 * 48 / 2 = 8.16, which leaves 8 - 8.16 = -0.16. An axis without a
  // start size gets no translation.
  expect(makeAnimatedTransform({animatedValue: 1, ...options}).transform).toEqual(transform);
});

test('returns to the tabs if there is no previous screen', () => {
  // `Link` and `Team` are each alone in their navigator, so going back replaces the outermost
  // route with `App`.
  const Root = createNativeStackNavigator();
  const Inner = createNativeStackNavigator();
  function Team() {
    return <EntityHeader scrollAnimatedValue={useSharedValue(0)} title="Astralis" />;
  }
  const Link = () => (
    <Inner.Navigator>
      <Inner.Screen name="Team" component={Team} />
    </Inner.Navigator>
  );
  render(
    <NavigationContainer>
      <Root.Navigator>
        <Root.Screen name="Link" component={Link} />
        <Root.Screen name="App">{() => <Text>The tabs</Text>}</Root.Screen>
      </Root.Navigator>
    </NavigationContainer>,
  );
  fireEvent.press(screen.getByRole('button', {name: 'Back'}));
  expect(screen.getByText('The tabs')).toBeTruthy();
});
