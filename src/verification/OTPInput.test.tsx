import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import {StyleSheet} from 'react-native';
import {appState} from '#/platform/appState';
import {clipboard} from '#/platform/clipboard';
import {render} from '#/ui/testing/render';
import {OTPInput} from './OTPInput';

let reports: boolean[];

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

beforeEach(() => {
  reports = [];
});

test('a code is ready when it is complete, and again after it was corrected', () => {
  render(<Form />);
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Code'), text);
  for (const text of ['12345', '123456', '12345', '123457']) type(text);
  expect(reports).toEqual([false, false, true, false, true]);
  expect(screen.getByTestId('digit-5')).toHaveTextContent('7');
});

test('a touch on the boxes begins the typing again, on iPhones too', () => {
  render(<Form />);
  const {opacity} = StyleSheet.flatten(screen.getByLabelText('Code').props.style);
  const leastThatIsTouched = 0.01;
  expect(opacity).toBeGreaterThan(leastThatIsTouched);
});

test('typing goes on at the end, wherever a touch has put the caret', () => {
  render(<Form />);
  const field = () => screen.getByLabelText('Code');
  const touch = (start: number, end = start) =>
    fireEvent(field(), 'selectionChange', {nativeEvent: {selection: {start, end}}});
  fireEvent.changeText(field(), '123');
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
  fireEvent.changeText(field(), '1234');
  // The player can still select the whole code to replace it.
  touch(0, 4);
  expect(field().props.selection).toBeUndefined();
});

/** Returns a function that simulates a change of the app state. */
function mockAppState() {
  let report: (state: string) => void = () => undefined;
  jest.spyOn(appState, 'onChange').mockImplementation(listener => {
    report = listener;
    return () => undefined;
  });
  return (state: string) => act(async () => report(state));
}

test('an iPhone that asks whether the app may paste is not asked again', async () => {
  const setAppState = mockAppState();
  const getText = jest.spyOn(clipboard, 'getText').mockResolvedValue('');
  render(<Form />);
  for (const state of ['inactive', 'background', 'active', 'inactive', 'active'])
    await setAppState(state);
  expect(getText).toHaveBeenCalledTimes(1);
});

test.each([
  ['six digits', '654321', '', '6'],
  ['six digits, and typing before they are read', '654321', '1', '1'],
  ['six Arabic digits', '٦٥٤٣٢١', '', '6'],
  ['nothing, and typing in Persian', '', '۱', '1'],
  ['another text of six characters', 'secret', '', ''],
  ['another number of digits', '65432', '', ''],
])('coming back with %s in the clipboard', async (_, text, typed, firstDigit) => {
  const setAppState = mockAppState();
  let read: (text: string) => void = () => undefined;
  jest.spyOn(clipboard, 'getText').mockReturnValue(
    new Promise(resolve => {
      read = resolve;
    }),
  );
  render(<Form />);
  await setAppState('background');
  await setAppState('active');
  fireEvent.changeText(screen.getByLabelText('Code'), typed);
  await act(async () => read(text));
  expect(screen.getByTestId('digit-0')).toHaveTextContent(firstDigit);
});
