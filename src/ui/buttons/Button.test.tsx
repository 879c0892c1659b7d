/*
 * Tests the button's presses, loading state and accessible name through the rendered component,
 * and its colors by calling the color functions directly. The expected colors are exact strings
 * from the theme, so a changed token also changes these expectations.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {navigationIcons} from '#/ui/media/systemIcons';
import {render} from '#/ui/testing/render';
import {themeProps} from '#/ui/theme/styled';
import Button from './Button';
import {
  type ButtonColor,
  defaultTextColor,
  filledBackground,
  filledTextColor,
  getOutlineColor,
} from './buttonColors';

const getGray = (opacity: number) => `rgba(72, 72, 72, ${opacity})`;
const getWhite = (opacity: number) => `rgba(255, 255, 255, ${opacity})`;

test('ignores presses while a button is disabled or loading', () => {
  const onPress = jest.fn();
  render(<Button onPress={onPress}>Join</Button>);
  fireEvent.press(screen.getByRole('button', {name: 'Join'}));
  expect(onPress).toHaveBeenCalledTimes(1);

  // Either prop alone must block presses. `Button` also reports itself as disabled while loading,
  // so the same query finds it in both cases.
  for (const props of [{disabled: true}, {isLoading: true}]) {
    screen.rerender(
      <Button onPress={onPress} {...props}>
        Join
      </Button>,
    );
    fireEvent.press(screen.getByRole('button', {name: 'Join', disabled: true}));
  }
  // The count is still 1 from the first press, so neither later press got through.
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('shows a spinner over the invisible label while a button is loading', () => {
  render(
    <Button variant="filled" isLoading>
      Join
    </Button>,
  );
  // The label stays in the layout with a fully transparent color, so the button keeps its size
  // under the spinner.
  expect(StyleSheet.flatten(screen.getByText('Join').props.style).color).toBe('#ffffff00');
  expect(screen.getByRole('progressbar', {includeHiddenElements: true})).toBeTruthy();
});

test('uses the accessibility label of a button without text', () => {
  render(<Button icon={navigationIcons.menu} accessibilityLabel="Menu" />);
  expect(screen.getByRole('button', {name: 'Menu'})).toBeTruthy();
});

test('uses the right colors for each state of a button', () => {
  const off = {disabled: true};
  // The order is disabled filled background, filled text, disabled outline, text, icon and
  // disabled text. The expectations below rely on it.
  const getColors = (color: ButtonColor) => {
    const props = {...themeProps, color};
    return [
      filledBackground({...props, ...off}),
      filledTextColor(props),
      getOutlineColor({...props, ...off}),
      defaultTextColor(props),
      defaultTextColor({...props, isIcon: true}),
      defaultTextColor({...props, ...off}),
    ];
  };
  const none = 'transparent';
  expect(getColors('primary')).toEqual([
    ...[getGray(0.24), '#ffffff', none, '#ff5500', '#ff5500', 'rgba(255, 85, 0, 0.08)'],
  ]);
  // The slice keeps the filled text, the disabled outline and the normal text.
  expect(getColors('premium').slice(1, 4)).toEqual(['#000000', none, '#32d35a']);
  // This family has its own icon color, so the fourth and fifth values differ.
  expect(getColors('alternative')).toEqual([
    ...[getGray(0.24), '#ffffff', none, getWhite(0.6), getWhite(0.38), getWhite(0.2)],
  ]);
  // This is the color whose outline stays visible while disabled.
  expect(getColors('colorless')).toEqual([
    ...[getGray(0.24), none, getWhite(0.2), '#ffffff', '#ffffff', getWhite(0.2)],
  ]);
});
