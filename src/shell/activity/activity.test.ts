/*
 * Checks the unread count, normalizing and grouping of activities. The first test runs the app
 * against a sandbox server and waits for the count in the store to change, so its steps build on
 * each other: each `notify` adds one to the count that the previous step left. The other tests
 * call the reducer, `normalizeActivities` and `groupByDay` directly with small inputs.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {pause} from '../../../tests/pause';
import {startTestApp} from '../../../tests/testApp';
import {groupByDay} from './groupByDay';
import {normalizeActivities} from './normalizeActivities';
import type {Activity, ActivityResponse} from './types';

test('loads the unread count despite a failure, follows its events, and refetches it after a reconnect', async () => {
  const {sandbox, store, waitForState} = await startTestApp({
    isSignedIn: true,
    prepare: ({control}) => control.addFault({path: '/activity/v1/recipients/count', status: 403}),
  });
  const {activities, demoPlayer} = sandbox.world;
  const {selectCurrentUserUnreadCount} = require('./selectors');
  const {markActivityAsRead, getActivityList, markActivitiesAsRead} = require('./requests');
  const unread = (count: number) =>
    waitForState(state => selectCurrentUserUnreadCount(state) === count);
  await unread(3);

  // Subscribe here, because this test doesn't render the component that usually does so.
  const {activityUnreadCountEvent, unreadActivityCountUpdated} = require('./events');
  for (const follow of [unreadActivityCountUpdated, activityUnreadCountEvent]) {
    store.dispatch(follow({userId: demoPlayer.id}, {id: follow.dataActionType, subscribe: true}));
  }
  await pause();
  const {id} = activities.notify();
  await unread(4);

  // The next activity arrives while the connection is down, so its event is missed. The count gets
  // from 4 to 5 only by the refetch after the reconnect.
  sandbox.control.realtime.dropConnections(200);
  activities.notify();
  await unread(5);

  const recipient = {recipient_id: demoPlayer.id, recipient_type: 'user'};
  // The list has to be loaded first, because the check of the status below reads the activity from
  // `entities`.
  await store.dispatch(getActivityList({...recipient, limit: 20}));
  await store.dispatch(markActivityAsRead({activityId: id}));
  expect(store.getState().activities_next.entities[id]?.status).toBe('read');
  await store.dispatch(markActivitiesAsRead(recipient));
  await unread(0);

  // Without a connection, there are no events and no reconnect that would trigger a refetch.
  sandbox.control.realtime.dropConnections(60_000);
  activities.notify();
  // With neither events nor a reconnect, the count can only get from 0 to 1 by polling, which
  // these ticks drive.
  for (let beat = 0; beat < 6; beat++) store.dispatch({type: 'POLL_TICK'});
  await unread(1);
});

test('ignores an outdated response about the unread count', () => {
  const {activityRecipients} = require('./recipientsSlice') as typeof import('./recipientsSlice');
  const {activityUnreadCountEvent} = require('./events');
  const {getActivityRecipientsCount, markActivitiesAsRead} = require('./requests');
  const me = {id: 'me', type: 'user'};
  const recipient = {recipient_id: 'me', recipient_type: 'user'};
  const push = (count: number) => ({
    type: activityUnreadCountEvent.dataActionType,
    payload: {entity: {...me, count}},
  });
  // Both actions have the request ID `count`. The reducer ignores an answer whose request isn't in
  // its state, so `ask` has to come first in each sequence.
  const [ask, answer] = [
    getActivityRecipientsCount.request('count'),
    getActivityRecipientsCount.success('count', [{...me, count: 7}]),
  ];
  const marking = markActivitiesAsRead.request('mark', recipient);
  const marked = markActivitiesAsRead.success('mark', {}, recipient);
  // Replays the actions on the initial state. The key `me_user` consists of the profile's ID and
  // type.
  const getCountAfter = (...actions: UnknownAction[]) =>
    actions.reduce(activityRecipients, activityRecipients(undefined, {type: 'start'})).entities
      .me_user?.count;
  // The event arrives between the request and its answer, so the 7 in the answer is outdated and
  // the 1 stays.
  expect(getCountAfter(ask, push(1), answer)).toBe(1);
  // Marking all as read sets the count to 0 and tracks this as a change, so the answer to the
  // older request can't bring back unread activities.
  expect(getCountAfter(push(3), ask, marking, marked, answer)).toBe(0);
  // The event reports a new activity while the marking is in progress, so its success must not set
  // the count to 0.
  expect(getCountAfter(push(3), marking, push(1), marked)).toBe(1);
  // Here the event precedes the request, so the answer is newer and replaces 1 with 7.
  expect(getCountAfter(push(1), ask, answer)).toBe(7);
});

test('stores a profile once, with the fields of all its activities', () => {
  const ann = {id: 'ann', type: 'user'};
  const make = (id: string, rest: object) =>
    ({id, interactors: [], ...rest}) as unknown as ActivityResponse;
  // Both activities contain Ann. The later one overwrites her name, but has no avatar, so the `x`
  // of the first one stays.
  const {entities, result} = normalizeActivities([
    make('b', {reference: {...ann, name: 'Ann', avatar: 'x'}, created_at: '12'}),
    make('a', {interactors: [{...ann, name: 'Anna'}]}),
  ]);
  expect(result).toEqual(['b', 'a']);
  expect(entities.socialProfiles).toEqual({ann_user: {...ann, name: 'Anna', avatar: 'x'}});
  expect(entities.activities.b).toMatchObject({reference: 'ann_user', created_at: 12});
  expect(entities.activities.a).toMatchObject({interactors: ['ann_user'], created_at: undefined});
});

test('groups activities by day, and future ones as "earlier"', () => {
  const at = (day: number, hour: number, minute = 0) =>
    ({id: `${day}-${hour}`, created_at: +new Date(2026, 2, day, hour, minute)}) as Activity;
  // Months start at 0, so this is noon on 29 March 2026. In the EU, clocks go forward on this day,
  // which then has 23 hours. If `groupByDay` added 24 hours instead of a calendar day, midnight of
  // the 30th would count as today there.
  const now = +new Date(2026, 2, 29, 12);
  const list = [at(30, 0), at(29, 23), at(29, 0), at(28, 23, 59), at(28, 0), at(27, 23)];
  // Sections appear in the order of their first activity. The future one comes first in the list,
  // so `earlier` leads and also takes in the 27th. The undated activity is left out.
  expect(groupByDay([...list, {id: 'undated'} as Activity], now)).toEqual([
    {day: 'earlier', data: ['30-0', '27-23']},
    {day: 'today', data: ['29-23', '29-0']},
    {day: 'yesterday', data: ['28-23', '28-0']},
  ]);
});

test('drops an activity with an unsafe ID', () => {
  // Assigning to the key `__proto__` of a plain object would replace its prototype instead of
  // adding an entry.
  const {entities, result} = normalizeActivities([
    {id: '__proto__'},
    {id: 'a'},
  ] as ActivityResponse[]);
  expect(result).toEqual(['a']);
  expect(Object.getPrototypeOf(entities.activities)).toBe(Object.prototype);
});
