/*
 * Checks that the socket event names don't collide by accident, and which channel the event
 * functions return with and without a user ID.
 */
import * as channel from './privateUserChannel';
import {SocketEvents} from './socketEvents';

test('uses unique event names, except for one that two channels share', () => {
  const {PREMADE_TEAMS, ...events} = SocketEvents;
  const names = [...Object.values(events), ...Object.values(PREMADE_TEAMS)];
  // `indexOf` returns the first position, so this keeps a name once for each repetition after the
  // first.
  const shared = names.filter((name, i) => names.indexOf(name) !== i);
  expect(shared).toEqual([SocketEvents.QUEUE_COUNT_UPDATED]);
});

test('returns the channel of the user, and for some events no channel without a user', () => {
  const {getHubUserLeftEvent, getUserGotDrop} = channel;
  expect(getHubUserLeftEvent({userId: '7'})).toEqual({
    channel: 'private-user-7',
    event: 'hub_left',
  });
  expect(getHubUserLeftEvent({}).channel).toBe('private-user-');
  expect(getUserGotDrop({})).toEqual({channel: '', event: 'user_got_drop'});
});
