/*
 * Tests the toast and the error screen of the hook inside a rendered app. A small component calls
 * the hook and passes its result out to the test, which then triggers the error itself and looks
 * for the resulting text. The bodies in the table go from a specific message to none at all, which
 * shows the order of the fallbacks.
 */
import {useRoute} from '@react-navigation/native';
import {act, screen} from '@testing-library/react-native';
import {StyleSheet, Text} from 'react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {useJoinErrorToast} from './useJoinErrorToast';

function showErrorToast(data: unknown) {
  // Assigned while `Screen` renders, so it can be used only after `renderInApp`.
  let joinErrorToast!: ReturnType<typeof useJoinErrorToast>;
  function Screen() {
    joinErrorToast = useJoinErrorToast();
    return null;
  }
  renderInApp(<Screen />);
  act(() => joinErrorToast.showToast({response: {data}}));
}

test('shows the names of players in bold', () => {
  showErrorToast({
    errors: [{code: 'comp_br39', parameters: ['', '', 'EU', 'Bo']}],
    message: 'Refused',
  });
  // The plain "Bo" finds the passage that consists of the name alone, while the pattern finds the
  // text around it.
  const styleOf = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style);
  expect(styleOf('Bo')).not.toEqual(styleOf(/^Bo must have/));
});

test.each([
  ['the message of the response', {message: 'You are banned'}, 'You are banned'],
  ['the message of the first error', {errors: [{message: 'No'}], message: 'Refused'}, 'No'],
  [
    'the message of the response if the error has none',
    {errors: [{code: 'new'}], message: 'Refused'},
    'Refused',
  ],
  [
    'a general text if the response has no message',
    '<html>Bad Gateway</html>',
    'Unknown error occured',
  ],
])('shows %s (%#)', (_, body, text) => {
  showErrorToast(body);
  // The query throws if the text is missing, so it serves as the assertion.
  screen.getByText(text);
});

test('gives the error screen a title that begins with a capital', () => {
  let joinErrorToast!: ReturnType<typeof useJoinErrorToast>;
  function Screen() {
    joinErrorToast = useJoinErrorToast();
    return <Text>{JSON.stringify(useRoute().params)}</Text>;
  }
  // The component stands in the route that the hook navigates to, so it can print the params it
  // receives.
  renderInApp(<Screen />, {route: 'ErrorScreen'});
  act(() => joinErrorToast.showErrorScreen(new Error(), 'solo'));
  screen.getByText(/"label":"Solo"/);
});
