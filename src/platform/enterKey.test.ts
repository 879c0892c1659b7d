/*
 * Passes fake key events to the web handler and compares two outcomes: whether the message was
 * sent, and whether the browser would still add a line.
 */
import {handleEnterKey} from './enterKey.web';

test.each([
  ['Enter sends the message', {}, {isSent: true, addsLine: false}],
  ['Shift+Enter adds a line', {shiftKey: true}, {isSent: false, addsLine: true}],
  [
    'Enter only finishes a word that is being composed',
    {isComposing: true},
    {isSent: false, addsLine: true},
  ],
  [
    'Enter only finishes such a word in Safari, too',
    {keyCode: 229},
    {isSent: false, addsLine: true},
  ],
  ['a held Enter key does nothing', {repeat: true}, {isSent: false, addsLine: false}],
  ['other keys keep their function', {key: 'a'}, {isSent: false, addsLine: true}],
])('%s', (_, keys, expected) => {
  // The browser adds a line by default, so only a call of `preventDefault` clears `addsLine`.
  const result = {isSent: false, addsLine: true};
  // A case overrides these defaults. With `{keyCode: 229}`, `key` is still "Enter", so the code
  // alone stops the handler.
  const event = {
    nativeEvent: {key: 'Enter', keyCode: 13, ...keys},
    preventDefault: () => (result.addsLine = false),
  };
  handleEnterKey(event, () => {
    result.isSent = true;
  });
  expect(result).toEqual(expected);
});
