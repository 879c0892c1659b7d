import {handleEnterKey} from './enterKey.web';

test.each([
  ['sends', {}, {isSent: true, addsLine: false}],
  ['adds a line with Shift', {shiftKey: true}, {isSent: false, addsLine: true}],
  ['only finishes a composed word', {isComposing: true}, {isSent: false, addsLine: true}],
  ['only finishes a composed word in Safari', {keyCode: 229}, {isSent: false, addsLine: true}],
  ['does nothing while it is held', {repeat: true}, {isSent: false, addsLine: false}],
  ['is another key', {key: 'a'}, {isSent: false, addsLine: true}],
])('%s', (_, keys, expected) => {
  const result = {isSent: false, addsLine: true};
  const event = {
    nativeEvent: {key: 'Enter', keyCode: 13, ...keys},
    preventDefault: () => (result.addsLine = false),
  };
  handleEnterKey(event, () => {
    result.isSent = true;
  });
  expect(result).toEqual(expected);
});
