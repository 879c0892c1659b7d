import type {RootState} from '#/app/rootReducer';
import * as events from './events';
import {queues_next} from './queuesSlice';
import {getQueuesByEntity, getUserQueues} from './requests';
import * as select from './selectors';
import {queueUserSubscriptions} from './subscriptionsSlice';
import type {QueuePlayerEntry, QueueRecord} from './types';
import {makeSelectCurrentUserQueueCooldown, selectQueueingSince} from './userQueueSelectors';
import {resetQueueCooldown, type UserQueuesState, userQueues} from './userQueuesSlice';

const userId = 'me';
const {requestId} = getUserQueues.getRequestIdAndPagination({userId});
const place = (queueId: string, entityId = 'hub'): QueuePlayerEntry => ({
  queueId,
  entityId,
  entityType: 'hub',
  insertedAt: '2024-05-01T10:00:00Z',
});
const joined = (queueId: string, entityId?: string) => ({
  type: events.userQueueSubscribed.dataActionType,
  payload: {entity: place(queueId, entityId)},
  meta: {userId},
});
const left = (queueId: string, cooldown?: string) => ({
  type: events.userQueueUnsubscribed.dataActionType,
  payload: {entity: {entityId: 'hub', queueId, cooldown}},
  meta: {userId},
});
const ask = getUserQueues.request(requestId, {userId});
const answer = (...queueIds: string[]) =>
  getUserQueues.success(requestId, {players: queueIds.map(id => place(id))}, {userId});

const NONE = {queueId: null, cooldown: null};

test.each<[string, Parameters<typeof userQueues>[1][], string[], object | undefined]>([
  ['a join that comes before the first answer shows', [joined('q')], ['q'], NONE],
  [
    'a join that is told twice counts once',
    [joined('q'), joined('r'), joined('q')],
    ['r', 'q'],
    NONE,
  ],
  [
    'leaving one queue of a hub leaves all that are there, and none elsewhere',
    [joined('q'), joined('r'), joined('s', 'other'), left('q')],
    ['s'],
    NONE,
  ],
  [
    'leaving may cost a wait',
    [joined('q'), left('q', 'soon')],
    [],
    {queueId: 'q', cooldown: 'soon'},
  ],
  [
    'a later leave without one keeps it',
    [left('q', 'soon'), joined('r'), left('r')],
    [],
    {queueId: 'q', cooldown: 'soon'},
  ],
  ['an answer from before the join keeps it', [ask, joined('q'), answer()], ['q'], NONE],
  ['an answer from before the leave brings nothing back', [ask, left('q'), answer('q')], [], NONE],
  ['the next answer counts again', [ask, joined('q'), answer(), ask, answer()], [], undefined],
  [
    'a wait can be taken back',
    [left('q', 'soon'), joined('r'), resetQueueCooldown({userId})],
    ['r'],
    NONE,
  ],
])('%s', (_, actions, queueIds, lastPlayed) => {
  const state = actions.reduce<UserQueuesState | undefined>(userQueues, undefined);
  const entry = state?.entities[userId];
  expect(entry?.players?.map(({queueId}) => queueId)).toEqual(queueIds);
  expect(entry?.lastPlayed).toEqual(lastPlayed);
});

test('a place that can’t be read spoils no other', () => {
  const players = [null, place('q')] as QueuePlayerEntry[];
  const told = getUserQueues.success(requestId, {players}, {userId});
  expect(userQueues(undefined, told).entities[userId]?.players).toEqual([place('q')]);
  expect(queueUserSubscriptions(undefined, told).entities).toEqual({'hub|hub': place('q')});
});

const hub = {entityId: 'hub', entityType: 'hub'} as const;
const list = getQueuesByEntity.getRequestIdAndPagination(hub).requestId;
const queues: QueueRecord[] = [
  {id: 'paused', ...hub, open: true, paused: true},
  {
    id: 'open',
    ...hub,
    open: true,
    noOfPlayers: 3,
    banSetting: {noPick: {enabled: true}},
    matchConfiguration: {overview: {name: '5v5'}, tree: {map: 1, region: 2}},
  },
];
const listed = [
  getQueuesByEntity.request(list, hub),
  getQueuesByEntity.success(list, queues, hub),
].reduce<ReturnType<typeof queues_next> | undefined>(queues_next, undefined);
const pushed = (event: {dataActionType: string}, entity: object) => ({
  type: event.dataActionType,
  payload: {entity},
});
const whole = (state: unknown) => ({queues_next: state}) as RootState;

test('the first queue that takes players is the one to join', () => {
  const active = (state: unknown) => select.selectFirstActiveQueueByEntity(whole(state), hub);
  expect(active(listed)?.id).toBe('open');
  expect(select.selectFirstActiveQueueByEntityBanSettingIsAnyEnabled(whole(listed), hub)).toBe(
    false,
  );
  const deleted = queues_next(listed, pushed(events.queueDeleted, {id: 'open'}));
  expect(active(deleted)).toBeUndefined();
  expect(deleted.requests[list]?.result).toEqual(['paused']);
  expect(
    active(queues_next(deleted, pushed(events.queueCreated, queues[1] as object))),
  ).toBeUndefined();
});

test('a pushed change keeps the settings that it doesn’t name', () => {
  const change = {id: 'open', matchConfiguration: {tree: {map: 3}}};
  const {entities} = [
    pushed(events.queueUpdated, change),
    pushed(events.queueCountUpdated, {id: 'open', count: 4}),
    pushed(events.queueCountUpdated, {id: 'unknown', count: 4}),
  ].reduce(queues_next, listed as NonNullable<typeof listed>);
  expect(entities).toEqual({
    paused: queues[0],
    open: {
      ...queues[1],
      noOfPlayers: 4,
      matchConfiguration: {overview: {name: '5v5'}, tree: {map: 3, region: 2}},
    },
  });
});

test('a wait holds for its own queue alone', () => {
  const entry = {players: [place('q')], lastPlayed: {queueId: 'q', cooldown: 'soon'}};
  const state = {userQueues: {entities: {[userId]: entry}}} as unknown as RootState;
  const selectCooldown = makeSelectCurrentUserQueueCooldown();
  expect(selectCooldown(state, {userId, queueId: 'q'})).toBe('soon');
  expect(selectCooldown(state, {userId, queueId: 'r'})).toBeUndefined();
  expect(selectQueueingSince(state, {queueId: 'q'})).toBe(place('q').insertedAt);
  expect(selectQueueingSince(state, {})).toBeNull();
});
