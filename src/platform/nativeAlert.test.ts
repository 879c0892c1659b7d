import {showNativeConfirm} from './nativeAlert';

test.each([
  ['Learn more', false, 'Title\n\nText\n\nOK: Learn more'],
  ['Ok', false, 'Title\n\nText'],
  ['Yes', true, 'Title\n\nText\n\nOK: Yes\nCancel: No'],
])(
  'in browsers, the text explains what "OK" does: %s',
  async (confirmLabel, isAnswerRequired, message) => {
    const confirm = jest.fn((_message: string) => true);
    Object.assign(globalThis, {window: {confirm}});
    const labels = {cancelLabel: 'No', confirmLabel, isAnswerRequired};
    expect(await showNativeConfirm({title: 'Title', text: 'Text', ...labels})).toBe(true);
    expect(confirm.mock.calls).toEqual([[message]]);
  },
);
