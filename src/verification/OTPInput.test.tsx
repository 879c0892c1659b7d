/*
 * Tests the code input through its invisible text field, and reads the result from the digit boxes
 * and the reported readiness. `Form` holds the code as a real parent would, so each change passes
 * through a full render. The clipboard tests replace the listener for the app state and the
 * clipboard, then play sequences of states to find out when the clipboard is read and whether its
 * text is used.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import {StyleSheet} from 'react-native';
import {appState} from '#/platform/appState';
import {clipboard} from '#/platform/clipboard';
import {render} from '#/ui/testing/render';
import {CoverableScreen, coverScreen, uncoverScreen} from '../../tests/CoverableScreen';
import {OTPInput} from './OTPInput';

/**
 * Each value that `Form` passes on from `setIsPinReady`, in order. It must be emptied before each
 * test, because the tests share it.
 */
let reports: boolean[];

/** The boxes are hidden from screen readers, because the text field already contains the code. */
const getDigit = (index: number) =>
  screen.getByTestId(`digit-${index}`, {includeHiddenElements: true});

function Form() {
  const [code, setCode] = useState('');
  return (
    <OTPInput
      label="Code"
      code={code}
      setCode={setCode}
      maximumLength={6}
      setIsPinReady={isReady => reports.push(isReady)}
      disabled={false}
    />
  );
}

/**
 * The input asks whether its screen is focused, so it is rendered inside a screen that a test can
 * cover.
 */
const renderScreen = () =>
  render(
    <CoverableScreen>
      <Form />
    </CoverableScreen>,
  );

beforeEach(() => {
  reports = [];
});
afterEach(() => jest.restoreAllMocks());

test('reports that a code is complete, and reports it again after a correction', () => {
  renderScreen();
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Code'), text);
  for (const text of ['12345', '123456', '12345', '123457']) type(text);
  // The first `false` comes from the initial render with an empty code. The four inputs then
  // report false, true, false and true.
  expect(reports).toEqual([false, false, true, false, true]);
  expect(getDigit(5)).toHaveTextContent('7');
});

test('accepts a pasted code that contains spaces', () => {
  renderScreen();
  const field = screen.getByLabelText('Code');
  // `fireEvent` ignores `maxLength`, so the test shortens the text as the system would. An empty
  // field allows 12 characters, which keeps all 8 of this text. A limit of 6 would leave " 123 4",
  // only four digits.
  fireEvent.changeText(field, ' 123 456'.slice(0, field.props.maxLength));
  expect(getDigit(0)).toHaveTextContent('1');
  expect(reports.at(-1)).toBe(true);
});

test('makes the text field visible enough to receive touches on iOS', () => {
  renderScreen();
  const {opacity} = StyleSheet.flatten(screen.getByLabelText('Code').props.style);
  // The style uses 0.02, just above this limit.
  const leastThatIsTouched = 0.01;
  expect(opacity).toBeGreaterThan(leastThatIsTouched);
});

test('moves the caret to the end after a touch', () => {
  renderScreen();
  const field = () => screen.getByLabelText('Code');
  const touch = (start: number, end = start) =>
    fireEvent(field(), 'selectionChange', {nativeEvent: {selection: {start, end}}});
  fireEvent.changeText(field(), '123');
  // Both touches end before position 3, the end of "123", so each must send the caret there.
  const moves = [1, 0].map(place => {
    touch(place);
    return field().props.selection;
  });
  expect(moves).toEqual([
    {start: 3, end: 3},
    {start: 3, end: 3},
  ]);
  // A browser moves the caret only if `selection` is a new object.
  expect(moves[0]).not.toBe(moves[1]);
  // A change of the text also clears the forced caret. The selection below ends at 4, the end of
  // the code, so it isn't overridden and `selection` stays undefined.
  fireEvent.changeText(field(), '1234');
  // The player can still select the whole code to replace it.
  touch(0, 4);
  expect(field().props.selection).toBeUndefined();
});

/** Returns a function that simulates a change of the app state. */
function mockAppState() {
  // Does nothing until the input subscribes, after which it calls the input's own listener.
  let report: (state: string) => void = () => undefined;
  jest.spyOn(appState, 'onChange').mockImplementation(listener => {
    report = listener;
    return () => undefined;
  });
  // The asynchronous `act` also waits for pending promises, such as the mocked clipboard's, before
  // the test goes on.
  return (state: string) => act(async () => report(state));
}

test("doesn't read the clipboard again after iOS asked for permission to paste", async () => {
  const setAppState = mockAppState();
  const getText = jest.spyOn(clipboard, 'getText').mockResolvedValue('');
  renderScreen();
  // The first "active" follows "background" and reads the clipboard. The second follows only
  // "inactive", as after the permission dialog, and must not read it.
  for (const state of ['inactive', 'background', 'active', 'inactive', 'active'])
    await setAppState(state);
  expect(getText).toHaveBeenCalledTimes(1);
});

test('reads the clipboard only while no other screen covers this one', async () => {
  const setAppState = mockAppState();
  const getText = jest.spyOn(clipboard, 'getText').mockResolvedValue('');
  renderScreen();
  const returnToApp = async () => {
    for (const state of ['background', 'active']) await setAppState(state);
  };
  // The return to the app while covered must not be made up for later: only the second return,
  // after uncovering, counts as a read.
  coverScreen();
  await returnToApp();
  expect(getText).not.toHaveBeenCalled();
  uncoverScreen();
  await returnToApp();
  expect(getText).toHaveBeenCalledTimes(1);
});

// The columns are a description, the clipboard's text, the text typed before the read finishes,
// and the digit expected in the first box. "secret" has the right length but no digits, and
// "65432" is one digit short, so neither is used.
test.each([
  ['six digits', '654321', '', '6'],
  ['six digits and spaces', '654 321 ', '', '6'],
  ['six digits that are read after the first input', '654321', '1', '1'],
  ['six Arabic digits', '٦٥٤٣٢١', '', '6'],
  ['nothing, followed by Persian input', '', '۱', '1'],
  ['six letters', 'secret', '', ''],
  ['five digits', '65432', '', ''],
])('handles a return to the app with %s in the clipboard', async (_, text, typed, firstDigit) => {
  const setAppState = mockAppState();
  // Keeps the promise's `resolve`, so that the test decides when the clipboard's text arrives.
  let read: (text: string) => void = () => undefined;
  jest.spyOn(clipboard, 'getText').mockReturnValue(
    new Promise(resolve => {
      read = resolve;
    }),
  );
  renderScreen();
  await setAppState('background');
  await setAppState('active');
  // Typing happens after the read has started but before it ends. With "1" typed, the code is no
  // longer empty, so the clipboard's "654321" must not replace it.
  fireEvent.changeText(screen.getByLabelText('Code'), typed);
  await act(async () => read(text));
  expect(getDigit(0)).toHaveTextContent(firstDigit);
});
