/*
 * Checks the rules behind the settings without rendering a screen: time zone labels, birth dates,
 * the nickname form and the queue for writes. The texts come from the English catalog, so the
 * expectations match what a player reads. The queue test keeps its requests open and ends them one
 * by one, so its steps depend on their order.
 */
import {DateTime} from 'luxon';
import {createIntl} from 'react-intl';
import {endSession} from '#/core/store/session';
import {enMessages} from '#/l10n/catalogs';
import {TIMEZONES} from './constants/timezones';
import {findInvalidDateField} from './details/findInvalidDateField';
import {
  getFormState,
  getNextChangeMessage,
  type NicknameForm,
  validateNickname,
} from './nickname/rules';
import {createWriteQueue} from './shared/createWriteQueue';

const intl = createIntl({locale: 'en', messages: enMessages});

test('every time zone has its own label', () => {
  const texts = new Map(TIMEZONES.map(({value, label}) => [value, intl.formatMessage(label)]));
  // Two zones with the same label would make the set smaller.
  expect(new Set(texts.values()).size).toBe(31);
  // The value counts hours, so 0.75 becomes 45 minutes.
  expect(texts.get('5.75')).toBe('(GMT +5:45) Kathmandu');
});

// February 29 exists in 2000 but not in 2001.
test.each([
  ['29', '2', '2000', undefined],
  ['29', '2', '2001', 'date'],
  ['45', '3', '1990', 'date'],
  ['16', '6', '2026', 'date'],
  ['5', '3', '3', 'year'],
  ['5', '3', '2027', 'year'],
])('checks the birth date %s.%s.%s (invalid field: %s)', (date, month, year, part) => {
  // Today is fixed at June 15, 2026, so June 16 is already in the future, and so is the year 2027.
  expect(findInvalidDateField({date, month, year}, DateTime.local(2026, 6, 15))).toBe(part);
});

// The texts of 12 and 13 characters test both sides of the upper limit. Status 403 blocks another
// try, while 500 or no status allows one.
test.each<[Partial<NicknameForm>, RegExp, boolean]>([
  [{text: 'Ann'}, /^$/, false],
  [{text: 'Bob'}, /^$/, true],
  [{text: 'twelve_chars'}, /^$/, true],
  [{text: 'thirteen_char'}, /between 3 and 12/, false],
  [{text: 'ab cd'}, /letters/, false],
  [{text: ''}, /required/, false],
  [{availability: 'Taken', eligibility: 'Wait'}, /^Taken$/, false],
  [{failure: {status: 403}}, /3 months/, false],
  [{failure: {status: 500}}, /went wrong/, true],
  [{failure: {}}, /went wrong/, true],
])(
  'the nickname form with %j shows the message %s (can be saved: %s)',
  (given, message, canSave) => {
    // Each case overrides these defaults, which on their own can be saved because the two
    // nicknames differ.
    const form = {text: 'Bob', current: 'Ann', ...given};
    const judged = getFormState({...form, validation: validateNickname(form.text, intl)}, intl);
    expect(judged).toEqual({message: expect.stringMatching(message), canSave});
  },
);

test('shows when a nickname can be changed in the Gregorian calendar, even in Thai', () => {
  const thai = createIntl({locale: 'th', messages: enMessages});
  const nicknameChange = {
    eligible: false,
    lastTimeRedeemed: '2026-03-05T10:00:00Z',
    nextAvailableDate: '2026-06-05T10:00:00Z',
  };
  const wait = getNextChangeMessage([{entityType: 'user', nicknameChange} as never], thai);
  // Thai dates use the Buddhist calendar by default, which would show 2026 as 2569.
  expect(wait?.match(/\d{4}/g)).toEqual(['2026', '2026']);
});

test('sends one write at a time, and only the latest one for each field', async () => {
  const enqueue = createWriteQueue<{sound?: string; zone?: string}>();
  const ends: (() => void)[] = [];
  const sent: string[] = [];
  const choose = (change: {sound?: string; zone?: string}) =>
    enqueue(change, () => {
      sent.push(Object.values(change).join());
      // The count includes the write just sent, so the first and third requests fail and the
      // second succeeds. The queue must go on after a failure.
      return new Promise((done, refuse) => ends.push(sent.length % 2 ? refuse : () => done(0)));
    });
  // The first wait lets the queue start its next request, and the second lets it react to the end
  // of the oldest one.
  const settle = async () => {
    await new Promise(setImmediate);
    ends.shift()?.();
    await new Promise(setImmediate);
  };
  choose({sound: 'crowd'});
  await new Promise(setImmediate);
  // 'thunder' replaces 'wolf', which has the same field and is still waiting. The zone is another
  // field, so it is kept.
  for (const change of [{sound: 'wolf'}, {zone: '1'}, {sound: 'thunder'}]) choose(change);
  await new Promise(setImmediate);
  expect(sent).toEqual(['crowd']);
  await settle();
  expect(sent).toEqual(['crowd', '1']);
  await settle();
  expect(sent).toEqual(['crowd', '1', 'thunder']);

  // After a sign-out, the previous player's queued writes are dropped, and the next player's writes
  // don't wait for them.
  choose({sound: 'howl'});
  // The request for 'thunder' is still open, so 'howl' is waiting at this point.
  endSession();
  choose({zone: '2'});
  await new Promise(setImmediate);
  expect(sent).toEqual(['crowd', '1', 'thunder', '2']);
  // Ends the requests for 'thunder' and '2'. If 'howl' were still queued, it would be sent now.
  await settle();
  await settle();
  expect(sent).toHaveLength(4);
});
