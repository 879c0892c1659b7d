import type {LocalMessage, Message} from '#/chat/state/messages/types';
import {createMessage} from '../../../../tests/chatStore';
import {keepMessagesAfterReconnect, showOnlyLoaded} from './displayedHistory';
import {buildMessageStream, type Conversation, getItemKey} from './messageStream';

let count = 0;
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
      return item.overWriteTimeStamp ? 'sending' : item.isFirstInGroup ? 'head' : 'more';
    })
    .join(' ');

test.each<[string, Conversation, string]>([
  ['nothing loaded', {messages: []}, ''],
  ['an empty hub', {messages: [], isComplete: true, isHub: true}, 'HUB_ONBOARDING BEGINNING'],
  ['all of it', {messages: [at(5, 9, 0)], isComplete: true}, 'BEGINNING TIMESTAMP_DIVIDER head'],
  ['hours of the clock', {messages: [at(5, 10, 0), at(5, 10, 59), at(5, 11, 0)]}, 'head more head'],
  ['two authors', {messages: [at(5, 10, 0), at(5, 10, 1, {from: 'bob'})]}, 'head head'],
  ['midnight', {messages: [at(5, 23, 59), at(6, 0, 0)]}, 'head TIMESTAMP_DIVIDER head'],
  [
    'an event between two messages',
    {messages: [at(5, 10, 0), at(5, 10, 1, {eventType: 'join'}), at(5, 10, 2)]},
    'head MEMBERS_JOINED head',
  ],
  [
    'a message on its way',
    {messages: [at(5, 9, 0), at(5, 10, 0)], sending: [makeSendingMessage(at(5, 10, 1))]},
    'head sending more',
  ],
  ['a record without an author', {messages: [at(5, 9, 0, {from: undefined}), at(5, 9, 1)]}, 'head'],
])('the stream of %s', (_, conversation, expected) => {
  expect(getOutline(conversation)).toBe(expected);
});

test('two dividers of one day of UTC have keys of their own', () => {
  const divider = (timestamp: number) => getItemKey({type: 'TIMESTAMP_DIVIDER', id: 1, timestamp});
  expect(divider(90_000_000)).not.toBe(divider(130_000_000));
});

describe.each([
  ['that tell their order', () => ({})],
  ['of any kind', (n: number) => ({id: `${9 - n}`})],
])('across a reconnection, with ids %s', (_kind, idOf) => {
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

  test.each<[string, Step[], string]>([
    ['what was read stays', lost, '2345'],
    ['the newest page takes its place', [...lost, [[5, 6]]], '23456'],
    ['what was deleted meanwhile goes', [...lost, [[3, 5, 6]]], '2356'],
    ['also the very first message', [...lost, [[3, 4, 5], 'complete']], '345'],
    ['a second loss takes nothing', [...lost, [[5, 6]], [[], 'emptied']], '23456'],
    ['nor does one before the first page', [[[2, 3], 'emptied'], [[], 'emptied'], [[3, 4]]], '234'],
    ['nor a short first page', [[[2, 3, 4], 'emptied'], [[4]]], '234'],
    ['without one, a deleted message is gone', [[[2, 3]], [[3]]], '3'],
  ])('%s', (_, steps, expected) => {
    expect(getTextsAfter(steps)).toBe(expected);
  });
});
