/*
 * Checks the default bold style of marked passages and its replacement through `values`.
 */
import {screen} from '@testing-library/react-native';
import {StyleSheet, Text} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {render} from '#/ui/testing/render';
import {RichFormattedMessage} from './RichFormattedMessage';

test('renders marked passages in bold, unless the caller overrides the tag', () => {
  const message = {...sharedMessages.error_comp_br39_body};
  const values = {nickname: 'ada', region: 'EU'};
  render(<RichFormattedMessage {...message} values={values} />);
  expect(StyleSheet.flatten(screen.getByText('ada').props.style).fontWeight).toBe('bold');

  render(
    <RichFormattedMessage
      {...message}
      values={{...values, strong: content => <Text>[{content}]</Text>}}
    />,
  );
  // Only the caller's `strong` adds brackets, so this fails if the defaults are spread after
  // `values`. The first render's "ada" doesn't match, because the whole text is compared.
  expect(screen.getByText('[ada]')).toBeOnTheScreen();
});
