/*
 * Renders the text components with the app's theme and compares the resolved native styles with
 * the values of the design. `getTextStyle` condenses the style of one text into a string, which
 * the tables of expected values contain in the same order. `renderIn` adds a language, whose theme
 * can change line height, letter spacing and the capital "i". The remaining tests check how nested
 * texts and text blocks pass on or keep their styles.
 */
import {screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {StyleSheet} from 'react-native';
import type {Locale} from '#/l10n/catalogs';
import {MessageProvider} from '#/l10n/MessageProvider';
import {render} from '#/ui/testing/render';
import {LocaleThemeProvider} from '#/ui/theme/LocaleThemeProvider';
import ButtonText from './ButtonText';
import Heading from './Heading';
import {InlineText} from './InlineText';
import Overline from './Overline';
import Text from './Text';
import TextBlock, {Subtitle} from './TextBlock';

/**
 * Returns size, line height, weight, letter spacing and color, e.g. "14 20 normal 0.02 #ffffff". A
 * "-" means that the style sets no letter spacing. `getByText` throws if several elements match,
 * so each text must occur only once in the view.
 */
const getTextStyle = (text: string) => {
  const {fontSize, lineHeight, fontWeight, letterSpacing, color} = StyleSheet.flatten(
    screen.getByText(text).props.style,
  );
  return [fontSize, Math.round(lineHeight), fontWeight, letterSpacing ?? '-', color].join(' ');
};

test.each<[string, ReactElement, string]>([
  ['normal', <Text>x</Text>, '14 20 normal 0.02 #ffffff'],
  ['bold', <Text weight="bold">x</Text>, '14 20 bold 0.02 #ffffff'],
  [
    'small has no bold',
    <Text size="small" weight="bold">
      x
    </Text>,
    '12 16 normal 0.02 #ffffff',
  ],
  ['large', <Text size="large">x</Text>, '16 24 normal 0.0025 #ffffff'],
  ['heading 1', <Heading size={1}>x</Heading>, '68 80 bold -0.015 #ffffff'],
  ['heading 6', <Heading size={6}>x</Heading>, '16 20 bold - #ffffff'],
  ['overline', <Overline>x</Overline>, '10 16 normal 1.12 rgba(255, 255, 255, 0.6)'],
  [
    'large overline',
    <Overline size="large">x</Overline>,
    '14 16 bold 1.12 rgba(255, 255, 255, 0.6)',
  ],
  ['subtitle', <Subtitle>x</Subtitle>, '14 20 normal 0.02 rgba(255, 255, 255, 0.6)'],
])('uses the text style of the design: %s', (_, view, expected) => {
  render(view);
  expect(getTextStyle('x')).toBe(expected);
});

/**
 * `MessageProvider` must be outside, because `LocaleThemeProvider` reads the locale with
 * `useIntl`.
 */
const renderIn = (locale: Locale, view: ReactElement) =>
  render(
    <MessageProvider locale={locale}>
      <LocaleThemeProvider>{view}</LocaleThemeProvider>
    </MessageProvider>,
  );

// Both languages need lines of at least 1.5 times the font size: 14 px text gets 21 instead of 20,
// but the overline keeps 16, because 15 would be less. Arabic also loses its letter spacing.
test.each<[Locale, ReactElement, string]>([
  ['th', <Heading size={6}>x</Heading>, '16 24 bold - #ffffff'],
  ['th', <Text>x</Text>, '14 21 normal 0.02 #ffffff'],
  ['ar', <Text size="large">x</Text>, '16 24 normal - #ffffff'],
  ['ar', <Overline>x</Overline>, '10 16 normal - rgba(255, 255, 255, 0.6)'],
])('adapts line height and letter spacing to %s', (locale, view, expected) => {
  renderIn(locale, view);
  expect(getTextStyle('x')).toBe(expected);
});

// In Turkish, each "i" that will be shown as a capital must already be "İ" in the text. "bitti"
// stays as it is because it's outside of the uppercase button text, while "iyi" is uppercase
// through its own style.
test.each<[Locale, string]>([
  ['tr', 'Gİrİş İzle gİt, bitti, İyİ'],
  ['en', 'Giriş izle git, bitti, iyi'],
])('writes the capital of "i" correctly in the language %s', (locale, expected) => {
  // The parent sees only an element here, not the string inside it, so `InlineText` has to replace
  // the "i" itself.
  const TextFromComponent = () => <InlineText>izle</InlineText>;
  renderIn(
    locale,
    <Text testID="all">
      <ButtonText>
        Giriş <TextFromComponent /> <Text>git</Text>
      </ButtonText>
      , bitti, <Text style={{textTransform: 'uppercase'}}>iyi</Text>
    </Text>,
  );
  expect(screen.getByTestId('all')).toHaveTextContent(expected);
});

test('styles the texts of a text block but not its elements', () => {
  render(
    <TextBlock
      overline="Cup"
      title="Title"
      titleDetail={<Text weight="bold">Mine</Text>}
      subtitle="Subtitle"
    />,
  );
  expect(getTextStyle('Title')).toBe('14 20 bold 0.02 #ffffff');
  expect(getTextStyle('Mine')).toBe('14 20 bold 0.02 #ffffff');
  expect(getTextStyle('Subtitle')).toBe('12 16 normal 0.02 rgba(255, 255, 255, 0.6)');
  // The large size raises both texts by one step: the title from 14 to 16 px and the subtitle from
  // 12 to 14 px.
  screen.rerender(<TextBlock size="large" title="Title" subtitle="Subtitle" />);
  expect(getTextStyle('Title')).toBe('16 24 bold 0.0025 #ffffff');
  expect(getTextStyle('Subtitle')).toBe('14 20 normal 0.02 rgba(255, 255, 255, 0.6)');
});
