/*
 * Checks the lookup of message keys that may be unknown, both as a function and as a component.
 * Each row of the table compares the returned text and the complete list of logged errors.
 */
import {screen} from '@testing-library/react-native';
import {createIntl} from 'react-intl';
import {Text} from 'react-native';
import logger from '#/core/log/logger';
import {render} from '#/ui/testing/render';
import {FormattedNumberByThousand} from './FormattedNumberByThousand';
import {SafeFormattedMessage, translateSafeMessage} from './safeMessages';

/**
 * Has no messages, so the expected texts are the default messages in `sharedMessages`.
 */
const intl = createIntl({locale: 'en'});
const log = jest.spyOn(logger, 'error').mockImplementation(() => undefined);

// Removes the recorded calls but keeps the silent implementation. Without this, errors from
// earlier rows would be counted in the next one.
beforeEach(() => log.mockClear());

test.each([
  ['a known key', {id: 'bestOf', values: {rounds: 3}}, 'Best of 3', undefined],
  ['no key', {id: undefined}, '', expect.stringContaining('not defined')],
  ['an unknown key', {id: 'newReason'}, 'newReason', 'No message found for id: newReason'],
  ['a property of all objects', {id: 'constructor'}, 'constructor', expect.anything()],
  ['a complete ID instead of a key', {id: 'packages.intl.cancel'}, 'cancel', expect.anything()],
  ['a fallback', {id: 'newReason', fallback: 'Other'}, 'Other', expect.anything()],
  ['a key outside the given messages', {id: 'cancel', messages: {}}, 'cancel', expect.anything()],
])('returns and logs the right text for %s', (_, lookup, text, logged) => {
  expect(translateSafeMessage({intl, ...lookup})).toBe(text);
  // A row without an expected error requires that nothing was logged, and the others require
  // exactly one error.
  expect(log.mock.calls.map(([line]) => line)).toEqual(logged ? [logged] : []);
});

test('the component shows the same texts, and calls `children` only if the text exists', () => {
  render(
    <Text testID="all">
      <SafeFormattedMessage id="cancel">{text => <>[{text}]</>}</SafeFormattedMessage>
      <SafeFormattedMessage id="newReason">{text => <>[{text}]</>}</SafeFormattedMessage>
      <SafeFormattedMessage id="newReason" />
      <FormattedNumberByThousand value={9999} />
      <FormattedNumberByThousand value={99_999} />
    </Text>,
  );
  // The second element adds nothing, because it has `children` but no text, while the third shows
  // its key. The end is "9,999" followed by "99K".
  expect(screen.getByTestId('all')).toHaveTextContent('[Cancel]newReason9,99999K');
});
