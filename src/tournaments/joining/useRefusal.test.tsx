/*
 * Shows a toast for one refusal with parameters and compares the style of the player's name with
 * that of the sentence around it.
 */
import {act, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {useRefusal} from './useRefusal';

test('a refusal names the players in bold', () => {
  let refusal!: ReturnType<typeof useRefusal>;
  function Screen() {
    refusal = useRefusal();
    return null;
  }
  renderInApp(<Screen />);
  const error = {code: 'comp_br39', parameters: ['', '', 'EU', 'Bo']};
  act(() => refusal.showToast({response: {data: {errors: [error]}}}));
  // Styles may be nested arrays, so they are flattened before they are compared.
  const styleOf = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style);
  expect(styleOf('Bo')).not.toEqual(styleOf(/^Bo must have/));
});
