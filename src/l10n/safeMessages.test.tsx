import {screen} from '@testing-library/react-native';
import {createIntl} from 'react-intl';
import {Text} from 'react-native';
import logger from '#/core/log/logger';
import {render} from '#/ui/testing/render';
import {FormattedNumberByThousand} from './FormattedNumberByThousand';
import {SafeFormattedMessage, translateSafeMessage} from './safeMessages';

const intl = createIntl({locale: 'en'});
const log = jest.spyOn(logger, 'error').mockImplementation(() => undefined);

beforeEach(() => log.mockClear());

test.each([
  ['a known key', {id: 'bestOf', values: {rounds: 3}}, 'Best of 3', undefined],
  ['no key', {id: undefined}, '', expect.stringContaining('not defined')],
  ['an unknown key', {id: 'newReason'}, 'newReason', 'No message found for id: newReason'],
  ['a name that every object has', {id: 'constructor'}, 'constructor', expect.anything()],
  ['a whole id', {id: 'packages.intl.cancel'}, 'cancel', expect.anything()],
  ['a fallback', {id: 'newReason', fallback: 'Other'}, 'Other', expect.anything()],
  ['a key outside the given messages', {id: 'cancel', messages: {}}, 'cancel', expect.anything()],
])('%s', (_, lookup, text, logged) => {
  expect(translateSafeMessage({intl, ...lookup})).toBe(text);
  expect(log.mock.calls.map(([line]) => line)).toEqual(logged ? [logged] : []);
});

test('a view shows the same texts, and draws nothing around a missing one', () => {
  render(
    <Text testID="all">
      <SafeFormattedMessage id="cancel">{text => <>[{text}]</>}</SafeFormattedMessage>
      <SafeFormattedMessage id="newReason">{text => <>[{text}]</>}</SafeFormattedMessage>
      <SafeFormattedMessage id="newReason" />
      <FormattedNumberByThousand value={9999} />
      <FormattedNumberByThousand value={99_999} />
    </Text>,
  );
  expect(screen.getByTestId('all')).toHaveTextContent('[Cancel]newReason9,99999K');
});
