import {act, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {useJoinErrorToast} from './useJoinErrorToast';

function showErrorToast(data: unknown) {
  let joinErrorToast!: ReturnType<typeof useJoinErrorToast>;
  function Screen() {
    joinErrorToast = useJoinErrorToast();
    return null;
  }
  renderInApp(<Screen />);
  act(() => joinErrorToast.showToast({response: {data}}));
}

test('a refusal names the players in bold', () => {
  showErrorToast({
    errors: [{code: 'comp_br39', parameters: ['', '', 'EU', 'Bo']}],
    message: 'Refused',
  });
  const styleOf = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style);
  expect(styleOf('Bo')).not.toEqual(styleOf(/^Bo must have/));
});

test.each([
  ['its message', {message: 'You are banned'}, 'You are banned'],
  ['its error', {errors: [{message: 'No'}], message: 'Refused'}, 'No'],
  ['its message', {errors: [{code: 'new'}], message: 'Refused'}, 'Refused'],
  ['nothing', '<html>Bad Gateway</html>', 'Unknown error occured'],
])('a refusal is told in the words of %s (%#)', (_, body, text) => {
  showErrorToast(body);
  screen.getByText(text);
});
