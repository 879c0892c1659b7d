/*
 * Feeds hand-built request and socket actions through the queue reducers and checks the resulting
 * state, either directly or through selectors. In the table, each row folds its actions through
 * `userQueues` in array order, so that order stands for the order in which responses and events
 * arrive. The later tests work on queue records instead. Two of them start from `listed`, a state
 * in which a hub's queues are already loaded, so no reducer call may change that object in place.
 */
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
/**
 * Takes the id from the request itself, so that the actions below carry the same id that
 * `getUserQueues` derives from these arguments.
 */
const {requestId} = getUserQueues.getRequestIdAndPagination({userId});
/**
 * The timestamp is fixed, so two calls with the same arguments return equal entries. The
 * assertions below compare against such fresh copies.
 */
const createQueueEntry = (queueId: string, entityId = 'hub'): QueuePlayerEntry => ({
  queueId,
  entityId,
  entityType: 'hub',
  insertedAt: '2024-05-01T10:00:00Z',
});
/**
 * If `entityId` is omitted, `undefined` is passed on and the default "hub" of `createQueueEntry`
 * applies.
 */
const createJoinEvent = (queueId: string, entityId?: string) => ({
  type: events.userQueueSubscribed.dataActionType,
  payload: {entity: createQueueEntry(queueId, entityId)},
  meta: {userId},
});
/**
 * The event always names the hub "hub", and the reducer removes queues by that id. The `queueId`
 * only matters when a cooldown is stored with it.
 */
const createLeaveEvent = (queueId: string, cooldown?: string) => ({
  type: events.userQueueUnsubscribed.dataActionType,
  payload: {entity: {entityId: 'hub', queueId, cooldown}},
  meta: {userId},
});
const requestAction = getUserQueues.request(requestId, {userId});
/**
 * Puts all queues into the hub "hub". Without arguments, the response says that the user is in no
 * queue. It never contains `lastPlayed`, so a cooldown entry in the result can only come from an
 * event.
 */
const receiveQueues = (...queueIds: string[]) =>
  getUserQueues.success(requestId, {players: queueIds.map(id => createQueueEntry(id))}, {userId});

/**
 * The expected `lastPlayed` after at least one applied event, if none of them set a cooldown.
 */
const NONE = {queueId: null, cooldown: null};

// Each row has a title, the actions, the expected queue ids and the expected `lastPlayed`. The
// order of the ids counts: joining "q", "r" and "q" again gives "r", "q", because a repeated join
// moves the queue to the end. The row that ends with a second response expects `undefined`,
// because the second request clears the recorded events and the response is then stored as it is.
test.each<[string, Parameters<typeof userQueues>[1][], string[], object | undefined]>([
  [
    'stores a join event that arrives before the first response',
    [createJoinEvent('q')],
    ['q'],
    NONE,
  ],
  [
    'stores a repeated join event only once',
    [createJoinEvent('q'), createJoinEvent('r'), createJoinEvent('q')],
    ['r', 'q'],
    NONE,
  ],
  [
    'removes all queues of a hub, but not of other hubs, after an event about one queue',
    [
      createJoinEvent('q'),
      createJoinEvent('r'),
      createJoinEvent('s', 'other'),
      createLeaveEvent('q'),
    ],
    ['s'],
    NONE,
  ],
  [
    'stores the cooldown of a leave event',
    [createJoinEvent('q'), createLeaveEvent('q', 'soon')],
    [],
    {queueId: 'q', cooldown: 'soon'},
  ],
  [
    'keeps the cooldown after a later leave event without a cooldown',
    [createLeaveEvent('q', 'soon'), createJoinEvent('r'), createLeaveEvent('r')],
    [],
    {queueId: 'q', cooldown: 'soon'},
  ],
  [
    'keeps a join event if the response is older',
    [requestAction, createJoinEvent('q'), receiveQueues()],
    ['q'],
    NONE,
  ],
  [
    'doesn’t restore a queue that was left during the request',
    [requestAction, createLeaveEvent('q'), receiveQueues('q')],
    [],
    NONE,
  ],
  [
    'uses the next response without the earlier events',
    [requestAction, createJoinEvent('q'), receiveQueues(), requestAction, receiveQueues()],
    [],
    undefined,
  ],
  [
    'resets the cooldown',
    [createLeaveEvent('q', 'soon'), createJoinEvent('r'), resetQueueCooldown({userId})],
    ['r'],
    NONE,
  ],
])('%s', (_, actions, queueIds, lastPlayed) => {
  // Starts from `undefined`, so the reducer supplies its own initial state.
  const state = actions.reduce<UserQueuesState | undefined>(userQueues, undefined);
  const entry = state?.entities[userId];
  // If no entry was stored, this is `undefined`, which doesn't equal an empty list. Rows that
  // expect no queues therefore also check that the user's entry exists.
  expect(entry?.players?.map(({queueId}) => queueId)).toEqual(queueIds);
  expect(entry?.lastPlayed).toEqual(lastPlayed);
});

test('ignores invalid queue entries', () => {
  // The cast gets a null entry past the type check, as a response could contain one at runtime.
  const players = [null, createQueueEntry('q')] as QueuePlayerEntry[];
  const loadedAction = getUserQueues.success(requestId, {players}, {userId});
  expect(userQueues(undefined, loadedAction).entities[userId]?.players).toEqual([
    createQueueEntry('q'),
  ]);
  // The same action also fills the second slice. Its key consists of the entity type and the
  // entity id, both "hub" here, and doesn't contain the queue id.
  expect(queueUserSubscriptions(undefined, loadedAction).entities).toEqual({
    'hub|hub': createQueueEntry('q'),
  });
});

const hub = {entityId: 'hub', entityType: 'hub'} as const;
/**
 * The key under which the state keeps the result of this list request. It is used below to read
 * the loaded ids.
 */
const list = getQueuesByEntity.getRequestIdAndPagination(hub).requestId;
/**
 * The paused queue comes first, so a selector that checks only `open` would return the wrong one.
 * The open queue has only a `noPick` ban, which `isAnyBanEnabled` leaves out, so the ban selector
 * is expected to return false.
 */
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
/**
 * Needs no `meta`, because the handlers of `queues_next` for these events read only the entity.
 */
const createEvent = (event: {dataActionType: string}, entity: object) => ({
  type: event.dataActionType,
  payload: {entity},
});
const createState = (state: unknown) => ({queues_next: state}) as RootState;

test('selects the first open queue that isn’t paused', () => {
  const active = (state: unknown) => select.selectFirstActiveQueueByEntity(createState(state), hub);
  expect(active(listed)?.id).toBe('open');
  expect(
    select.selectFirstActiveQueueByEntityBanSettingIsAnyEnabled(createState(listed), hub),
  ).toBe(false);
  // Once "open" is deleted, only the paused queue is left, so no queue is active.
  const deleted = queues_next(listed, createEvent(events.queueDeleted, {id: 'open'}));
  expect(active(deleted)).toBeUndefined();
  expect(deleted.requests[list]?.result).toEqual(['paused']);
  // A created event stores the record but doesn't add its id to a list that was already loaded.
  // The selector reads that list, so it still finds no active queue.
  expect(
    active(queues_next(deleted, createEvent(events.queueCreated, queues[1] as object))),
  ).toBeUndefined();
});

test('keeps settings that an event doesn’t contain', () => {
  const change = {id: 'open', matchConfiguration: {tree: {map: 3}}};
  // The last event names a queue that isn't stored and must not create a record.
  const {entities} = [
    createEvent(events.queueUpdated, change),
    createEvent(events.queueCountUpdated, {id: 'open', count: 4}),
    createEvent(events.queueCountUpdated, {id: 'unknown', count: 4}),
  ].reduce(queues_next, listed as NonNullable<typeof listed>);
  // Only `map` changes from 1 to 3 and the player count from 3 to 4. Comparing all entities also
  // shows that "unknown" wasn't added.
  expect(entities).toEqual({
    paused: queues[0],
    open: {
      ...queues[1],
      noOfPlayers: 4,
      matchConfiguration: {overview: {name: '5v5'}, tree: {map: 3, region: 2}},
    },
  });
});

test('applies a cooldown only to its own queue', () => {
  const entry = {players: [createQueueEntry('q')], lastPlayed: {queueId: 'q', cooldown: 'soon'}};
  const state = {userQueues: {entities: {[userId]: entry}}} as unknown as RootState;
  const selectCooldown = makeSelectCurrentUserQueueCooldown();
  expect(selectCooldown(state, {userId, queueId: 'q'})).toBe('soon');
  expect(selectCooldown(state, {userId, queueId: 'r'})).toBeUndefined();
  expect(selectQueueingSince(state, {queueId: 'q'})).toBe(createQueueEntry('q').insertedAt);
  // Without a queue id no entry matches, and the selector returns null instead of `undefined`.
  expect(selectQueueingSince(state, {})).toBeNull();
});
