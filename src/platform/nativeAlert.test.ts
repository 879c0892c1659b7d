/*
 * Replaces `window` with a stub that has only `confirm`, and compares the whole text that it
 * receives.
 */
import {showNativeConfirm} from './nativeAlert';

// "OK" is explained unless `isClearQuestion` is set, "Cancel" only with `isAnswerRequired`. With
// neither line, no blank lines may trail.
test.each([
  ['a message with a link', {confirmLabel: 'Learn more'}, 'Title\n\nText\n\nOK: Learn more'],
  ['a confirmation', {confirmLabel: 'Leave', isClearQuestion: true}, 'Title\n\nText'],
  [
    'a question with two answers',
    {confirmLabel: 'Yes', isAnswerRequired: true},
    'Title\n\nText\n\nOK: Yes\nCancel: No',
  ],
])('in browsers, the text explains the buttons if it has to: %s', async (_, options, message) => {
  const confirm = jest.fn((_message: string) => true);
  Object.assign(globalThis, {window: {confirm}});
  const question = {title: 'Title', text: 'Text', cancelLabel: 'No', ...options};
  expect(await showNativeConfirm(question)).toBe(true);
  expect(confirm.mock.calls).toEqual([[message]]);
});
