/*
 * Checks how messages become rows, and which messages stay on display after a reconnect. The row
 * tests reduce each stream to a line of words, so that a whole layout is compared at once. The
 * reconnect tests pass a sequence of store states through `keepMessagesAfterReconnect`, where each
 * result is the input of the next step, and compare the remaining texts.
 */
import type {LocalMessage, Message} from '#/chat/state/messages/types';
import {createMessage} from '../../../../tests/chatStore';
import {keepMessagesAfterReconnect, showOnlyLoaded} from './displayedHistory';
import {buildMessageStream, type Conversation, getItemKey} from './messageStream';

let count = 0;
/**
 * Takes local time, because rows are divided by local days and hours. So 23:59 and 0:00 fall on
 * two days whatever the time zone of the machine. Months count from 0, so 2 is March.
 */
const at = (day: number, hour: number, minute: number, fields: Partial<Message> = {}) =>
  createMessage(count++, {
    timestamp: new Date(2027, 2, day, hour, minute).toISOString(),
    ...fields,
  });
const makeSendingMessage = (message: Message): LocalMessage => ({...message, status: 'sending'});

const getOutline = (conversation: Conversation) =>
  buildMessageStream(conversation)
    .map(item => {
      if (item.type !== 'MESSAGE') return item.type;
      // Only the header of the last group has the flag. Messages at 9:00, 10:00 and 10:01, the
      // last of which is being sent, give `head sending more`.
      return item.overWriteTimeStamp ? 'sending' : item.isFirstInGroup ? 'head' : 'more';
    })
    .join(' ');

test.each<[string, Conversation, string]>([
  ['a chat without loaded messages', {messages: []}, ''],
  ['an empty hub', {messages: [], isComplete: true, isHub: true}, 'HUB_ONBOARDING BEGINNING'],
  [
    'a complete chat',
    {messages: [at(5, 9, 0)], isComplete: true},
    'BEGINNING TIMESTAMP_DIVIDER head',
  ],
  [
    'messages from two clock hours',
    {messages: [at(5, 10, 0), at(5, 10, 59), at(5, 11, 0)]},
    'head more head',
  ],
  ['messages by two authors', {messages: [at(5, 10, 0), at(5, 10, 1, {from: 'bob'})]}, 'head head'],
  [
    'messages before and after midnight',
    {messages: [at(5, 23, 59), at(6, 0, 0)]},
    'head TIMESTAMP_DIVIDER head',
  ],
  [
    'an event between two messages',
    {messages: [at(5, 10, 0), at(5, 10, 1, {eventType: 'join'}), at(5, 10, 2)]},
    'head MEMBERS_JOINED head',
  ],
  [
    'a message that is being sent',
    {messages: [at(5, 9, 0), at(5, 10, 0)], sending: [makeSendingMessage(at(5, 10, 1))]},
    'head sending more',
  ],
  [
    'a message without an author',
    {messages: [at(5, 9, 0, {from: undefined}), at(5, 9, 1)]},
    'head',
  ],
])('builds the rows for %s', (_, conversation, expected) => {
  expect(getOutline(conversation)).toBe(expected);
});

test('creates different keys for two dividers with the same UTC day', () => {
  // Both times belong to the UTC day from 86,400,000 to 172,800,000 ms, so keys made from the day
  // would be equal.
  const divider = (timestamp: number) => getItemKey({type: 'TIMESTAMP_DIVIDER', id: 1, timestamp});
  expect(divider(90_000_000)).not.toBe(divider(130_000_000));
});

// The second kind of ids goes down as messages get newer: message 2 has the id 7, and message 6
// has the id 3. The results must be the same for both kinds.
describe.each([
  ['that can be sorted', () => ({})],
  ['that cannot be sorted', (n: number) => ({id: `${9 - n}`})],
])('after a reconnect, with ids %s', (_kind, idOf) => {
  // A step without a state has a loaded page. An `emptied` step has none, but can still contain
  // messages that have arrived live.
  type Step = [numbers: number[], state?: 'emptied' | 'complete'];

  function getTextsAfter(steps: Step[]) {
    let bridged = showOnlyLoaded({messages: [], hasLoadedPage: false, isComplete: false});
    for (const [numbers, state] of steps) {
      const messages = numbers.map(n => createMessage(n, {body: `${n}`, ...idOf(n)}));
      const stored = {
        messages,
        hasLoadedPage: state !== 'emptied',
        isComplete: state === 'complete',
      };
      bridged = keepMessagesAfterReconnect(bridged, stored);
    }
    return [...bridged.staleMessages, ...bridged.loaded.messages].map(({body}) => body).join('');
  }

  const lost: Step[] = [[[2, 3, 4, 5]], [[], 'emptied']];

  // When 3, 5 and 6 replace 2 to 5, the overlap begins at 3. Only 2 is kept from the old messages,
  // and 4 disappears because the page lacks it.
  test.each<[string, Step[], string]>([
    ['keeps the displayed messages', lost, '2345'],
    ['adds the newest page', [...lost, [[5, 6]]], '23456'],
    ['removes messages that were deleted meanwhile', [...lost, [[3, 5, 6]]], '2356'],
    ['removes the first message if it was deleted', [...lost, [[3, 4, 5], 'complete']], '345'],
    ['keeps the messages after a second reconnect', [...lost, [[5, 6]], [[], 'emptied']], '23456'],
    [
      'keeps the messages after a reconnect before the first page',
      [[[2, 3], 'emptied'], [[], 'emptied'], [[3, 4]]],
      '234',
    ],
    ['keeps messages that a short first page lacks', [[[2, 3, 4], 'emptied'], [[4]]], '234'],
    ['removes a deleted message without a reconnect', [[[2, 3]], [[3]]], '3'],
  ])('%s', (_, steps, expected) => {
    expect(getTextsAfter(steps)).toBe(expected);
  });
});
