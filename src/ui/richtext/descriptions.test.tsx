/*
 * Renders tournament descriptions and hub rules to native views and checks their texts, margins,
 * indentation and writing direction. The shared source puts a heading, text and list items into
 * one paragraph, so the tests cover how it is split into blocks.
 */
import {screen} from '@testing-library/react-native';
import {StyleSheet, View} from 'react-native';
import {render} from '#/ui/testing/render';
import {makeDescriptionParser, makeHubRulesParser} from './descriptions';

const SOURCE = `# Rules
Be **fair**
and kind.
* No cheats
* No __smurfs__

-----
###### Prizes
5 * 3 cups`;

const styleOf = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style);

test('renders headings, list items and dividers as separate blocks', () => {
  render(<View>{makeDescriptionParser({})({}, SOURCE)}</View>);
  for (const title of ['Rules', 'Prizes']) {
    expect(styleOf(title)).toMatchObject({fontSize: 16, marginTop: 12, marginBottom: 2});
  }
  // `splitIntoBlocks` drops the line breaks after the heading and before the list, so this text
  // starts at "Be".
  expect(screen.getByText('Be fair\nand kind.')).toBeTruthy();
  expect(styleOf('fair').fontWeight).toBe('bold');
  expect(screen.getByText('• No cheats')).toBeTruthy();
  expect(screen.getByText('• No smurfs')).toBeTruthy();
  // A list item in the middle of a line isn't moved to a line of its own.
  expect(screen.getByText('5 • 3 cups')).toBeTruthy();
});

test('the rules of a hub have space around paragraphs and indented list items', () => {
  render(<View>{makeHubRulesParser({})({}, 'Text\n* Item')}</View>);
  expect(screen.toJSON()).toMatchObject({
    children: [
      {
        props: {style: {marginTop: 8, marginBottom: 8}},
        children: [{children: ['Text']}, {props: {style: {marginStart: 16}}}],
      },
    ],
  });
});

test('Arabic text runs from right to left on iOS', () => {
  // iOS only gets `rtl` if the child is a plain string. So the digit and punctuation must merge
  // with the letters into one text node, which `renderBlocks` takes out of its array.
  render(<View>{makeDescriptionParser({})({}, 'مرحبا (1), بك')}</View>);
  expect(styleOf(/مرحبا/).writingDirection).toBe('rtl');
});
