/*
 * Runs the reducer `matches` on a stored match and an action, and compares the record that
 * results. The large table covers which data wins when responses and pushed events arrive in
 * different orders: it depends on the version, on the kind of request or event, and on the field.
 * The remaining tests cover an event that arrives during a request, the detection of partial
 * updates, unchanged references, invalid rows, error messages and unusual ids.
 */
import {AxiosError, type AxiosResponse} from 'axios';
import {createEntitiesState} from '#/core/requests/createDomain';
import type {RequestThunk} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import {isPartialUpdate, matches} from './slice';
import type {Match} from './types';

const id = 'm';
/**
 * Leaves out the id because the helpers below add it, so the cases list only the fields that
 * matter.
 */
type Fields = Omit<Partial<Match>, 'id'>;
/**
 * Without an argument, the store stays empty, because spreading undefined adds nothing.
 */
const createState = (match?: Fields) => ({
  ...createEntitiesState<Match>(),
  ...(match && {entities: {[id]: {id, ...match}}}),
});
/**
 * Builds the success action of a request under the key `r`. The thunk matters, because the reducer
 * treats the responses of different requests differently.
 */
const receiveResponse = <A>(thunk: RequestThunk<A, Match>, match: Fields) =>
  thunk.success('r', {id, ...match}, {} as A);
/**
 * Builds the action for a pushed event. `match` is spread after the id, so a test can replace the
 * id with its own.
 */
const createEvent = (event: {dataActionType: string}, match: Fields) => ({
  type: event.dataActionType,
  payload: {entity: {id, ...match}},
});

/**
 * The responses follow different rules. One from `pick` is merged only if its version is higher.
 * One from `getMatch` replaces the record, so a stored `region` that it lacks disappears, but an
 * older one only fills gaps. One from `updateMatchState` is merged even without a version. One
 * from `checkInMatch` sets the user's acceptance even if the version is equal.
 */
const {getMatch, pick, checkInMatch, updateMatchState} = requests;
/**
 * Here `results` is a list of rounds. An event with a mere summary doesn't replace it, but an
 * explicit null removes it and leaves `agrees` in place.
 */
const reported = {results: [{winner: 'faction1'}], agrees: ['faction1']};
/**
 * Here `results` is an object with a score instead of a list. Only `endTime` is taken from it if
 * rounds are already stored.
 */
const summary = {results: {score: {faction1: 2, faction2: 0}}, endTime: 'soon'};
/**
 * Events for all players carry `checkedIn: false`, which must not undo the user's own acceptance:
 * with a count of 4, it stays true. Only a count of 0 resets it.
 */
const accepted = {checkedIn: true, totalCheckedIn: 3};

// Each row contains the title, the stored fields, the action and the expected fields. Undefined
// stands for no record, both before and after the action. Lists are replaced as a whole, while
// nested records are merged field by field: `agrees` shrinks to one entry, but the `endTime` next
// to it stays. Of two numbers of acceptances, the higher one is kept, because a response can be
// older than an event that arrived before it.
test.each<[string, Fields | undefined, object, Fields | undefined]>([
  [
    'merges a response with a higher version',
    {version: 4},
    receiveResponse(pick, {version: 5}),
    {version: 5},
  ],
  [
    'merges nested records, but replaces lists',
    {version: 4, game: 'cs2', manualResult: {agrees: ['faction1', 'faction2'], endTime: 'soon'}},
    receiveResponse(pick, {version: 5, manualResult: {agrees: ['faction2']}}),
    {version: 5, game: 'cs2', manualResult: {agrees: ['faction2'], endTime: 'soon'}},
  ],
  [
    'ignores a response without a higher version',
    {version: 5, region: 'EU'},
    receiveResponse(pick, {version: 5, region: 'US'}),
    {version: 5, region: 'EU'},
  ],
  [
    'removes reported rounds that were withdrawn',
    {manualResult: reported},
    createEvent(events.matchUpdated, {manualResult: {results: null as never}}),
    {manualResult: {...reported, results: null as never}},
  ],
  [
    'ignores a response without a version',
    {version: 4},
    receiveResponse(pick, {region: 'US'}),
    {version: 4},
  ],
  [
    'completes a record that contains only fields from events',
    {checkIn: {totalPlayers: 10}},
    receiveResponse(checkInMatch, {version: 1, checkIn: {checkedIn: true}}),
    {version: 1, checkIn: {checkedIn: true, totalPlayers: 10}},
  ],
  [
    'stores an acceptance even if an event with the same version arrived first',
    {version: 5, checkIn: {checkedIn: false, totalCheckedIn: 1}},
    receiveResponse(checkInMatch, {version: 5, checkIn: accepted}),
    {version: 5, checkIn: {checkedIn: true, totalCheckedIn: 1}},
  ],
  ...[checkInMatch, getMatch].map((thunk): [string, Fields, object, Fields] => [
    'keeps a higher number of acceptances from an event',
    {version: 4, checkIn: {totalCheckedIn: 10, endTime: 'soon'}},
    receiveResponse(thunk as typeof getMatch, {
      version: 5,
      checkIn: {checkedIn: true, totalCheckedIn: 9, endTime: 'soon'},
    }),
    {version: 5, checkIn: {checkedIn: true, totalCheckedIn: 10, endTime: 'soon'}},
  ]),
  [
    'keeps the user’s own acceptance from another device',
    {version: 4, checkIn: {checkedIn: true, totalCheckedIn: 2, endTime: 'soon'}},
    receiveResponse(getMatch, {
      version: 4,
      checkIn: {checkedIn: false, totalCheckedIn: 1, endTime: 'soon'},
    }),
    {version: 4, checkIn: {checkedIn: true, totalCheckedIn: 2, endTime: 'soon'}},
  ],
  [
    'replaces the stored match with a fetched match',
    {version: 5, region: 'EU'},
    receiveResponse(getMatch, {version: 5, game: 'cs2'}),
    {version: 5, game: 'cs2'},
  ],
  [
    'only adds missing fields from an older fetched match',
    {version: 6, state: 'READY'},
    receiveResponse(getMatch, {version: 5, state: 'VOTING', game: 'cs2'}),
    {version: 6, state: 'READY', game: 'cs2'},
  ],
  [
    'merges the response of a state change, which contains only some fields',
    {version: 5, region: 'EU'},
    receiveResponse(updateMatchState, {state: 'PAUSED'}),
    {version: 5, region: 'EU', state: 'PAUSED'},
  ],
  [
    'keeps the reported rounds if an event contains a summary',
    {manualResult: reported},
    createEvent(events.matchUpdated, {manualResult: summary as Match['manualResult']}),
    {manualResult: {...reported, endTime: 'soon'}},
  ],
  [
    'stores the first reported result from an event',
    {state: 'ONGOING'},
    createEvent(events.matchUpdated, {manualResult: reported}),
    {state: 'ONGOING', manualResult: reported},
  ],
  [
    'keeps the reported result if an event contains none',
    {manualResult: reported},
    createEvent(events.matchUpdated, {state: 'FINISHED'}),
    {state: 'FINISHED', manualResult: reported},
  ],
  [
    'only adds missing fields from an older event',
    {version: 6, state: 'READY'},
    createEvent(events.matchUpdated, {version: 5, state: 'CONFIGURING', voting: {}}),
    {version: 6, state: 'READY', voting: {}},
  ],
  [
    'ignores an older state event',
    {version: 6, state: 'READY'},
    createEvent(events.matchStateUpdated, {version: 4, state: 'VOTING'}),
    {version: 6, state: 'READY'},
  ],
  [
    'ignores the results in a state event',
    {results: []},
    createEvent(events.matchStateUpdated, {state: 'READY', results: [{winner: 'faction1'}]}),
    {results: [], state: 'READY'},
  ],
  [
    'doesn’t create a record for a state event',
    undefined,
    createEvent(events.matchStateUpdated, {}),
    undefined,
  ],
  [
    'changes only the date after a reschedule event',
    {state: 'SCHEDULED', teams: {}},
    createEvent(events.userMatchRescheduled, {schedule: 'later', state: 'READY', teams: {a: null}}),
    {state: 'SCHEDULED', teams: {}, schedule: 'later'},
  ],
  [
    'keeps the user’s acceptance after an event for all players',
    {checkIn: accepted},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {checkedIn: false, totalCheckedIn: 4}}),
    {checkIn: {checkedIn: true, totalCheckedIn: 4}},
  ],
  [
    'removes the user’s acceptance once nobody is checked in',
    {checkIn: accepted},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {checkedIn: false, totalCheckedIn: 0}}),
    {checkIn: {checkedIn: false, totalCheckedIn: 0}},
  ],
  [
    'ignores null fields of an event',
    {state: 'VOTING', teams: {}},
    createEvent(events.matchUpdated, {state: 'READY', teams: null}),
    {state: 'READY', teams: {}},
  ],
  [
    'keeps the other check-in fields if an event contains only the count',
    {checkIn: {...accepted, totalPlayers: 10, endTime: 'soon'}},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {totalCheckedIn: 4}}),
    {checkIn: {checkedIn: true, totalCheckedIn: 4, totalPlayers: 10, endTime: 'soon'}},
  ],
  [
    'creates a record for an event about an unknown match',
    undefined,
    createEvent(events.matchPartialResultsUpdated, {results: []}),
    {results: []},
  ],
])('%s', (_, stored, action, expected) => {
  const {entities} = matches(createState(stored), action as never);
  // If `expected` is undefined, the action must not have created a record.
  expect(entities[id]).toEqual(expected && {id, ...expected});
});

// Runs once without a record and once with one that has the same version as the response. In both
// cases, the versions can't show that the event is newer.
test.each([undefined, {version: 4, state: 'CONFIGURING'} as const])(
  'only adds missing fields if an event without a version arrived during the request, with %j stored',
  stored => {
    // The order matters: the event has to arrive between the start of the request and its
    // response.
    const {entities} = [
      getMatch.request('r', {matchId: id}),
      createEvent(events.matchUpdated, {state: 'READY', teams: null}),
      receiveResponse(getMatch, {version: 4, state: 'CONFIGURING', teams: {}}),
    ].reduce(matches, createState(stored));
    // `READY` from the event is kept although the response says `CONFIGURING`. `version` and
    // `teams` come from the response or the stored record, since the event has no version and its
    // null for `teams` is ignored.
    expect(entities[id]).toEqual({id, version: 4, state: 'READY', teams: {}});
  },
);

// An update is partial if it lacks the data that belongs to its state: `ONGOING` needs `startedAt`
// in these cases, and `READY` needs `clientCustom`. A null `voting` counts as missing, and so does
// a manual result without `results`. Check-in data is complete even without a version.
test.each<[isShort: boolean, pushed: Fields]>([
  [false, {version: 5, state: 'ONGOING', startedAt: 'now'}],
  [false, {version: 5, state: 'READY', clientCustom: {}}],
  [false, {version: 5, manualResult: reported}],
  [false, {checkIn: accepted}],
  [true, {version: 5, state: 'READY'}],
  [true, {version: 5, state: 'CHECK_IN'}],
  [true, {version: 5, state: 'SCHEDULED'}],
  [true, {version: 5, state: 'VOTING', voting: null}],
  [true, {version: 5, manualResult: {agrees: ['faction1']}}],
  [true, {state: 'ONGOING'}],
  [true, {version: 5}],
])('isPartialUpdate returns %j for %j', (expected, pushed) => {
  expect(isPartialUpdate({id, ...pushed})).toBe(expected);
});

test('keeps the same objects if an event changes nothing', () => {
  const before = createState({state: 'READY', checkIn: accepted});
  const repeated = createEvent(events.matchUpdated, {state: 'READY', checkIn: accepted});
  // The event repeats the stored values in a new object, so the reducer has to compare contents to
  // keep the reference. Selectors that depend on `entities` then have nothing to recalculate.
  expect(matches(before, repeated).entities).toBe(before.entities);
});

test('ignores invalid rows of a list', () => {
  const rows = [null, {id}] as Match[];
  // The null row is skipped, and the valid row after it is still stored.
  const {entities} = matches(createState(), requests.getMatches.success('r', rows, {}));
  expect(entities).toEqual({m: {id}});
});

test('stores the service’s message if a state change is rejected', () => {
  const response = {status: 409, data: {message: 'Too late'}} as AxiosResponse;
  // The last argument is the response, from which the service's own message can be read. `Request
  // failed` is the general message of the error.
  const error = new AxiosError('Request failed', '409', {} as never, {}, response);
  // Sends the request action before the failure, as in a real request, and reads the error stored
  // under the same key `r`.
  const errorOf = <A>({request, failure}: RequestThunk<A, Match>) => {
    const loading = matches(createState(), request('r', {} as A));
    return matches(loading, failure('r', error, {} as A)).requests.r?.error;
  };
  // The three requests store different things: the service's message, the general message, and the
  // error object itself, which `toBe` checks by identity.
  expect(errorOf(updateMatchState)).toBe('Too late');
  expect(errorOf(pick)).toBe('Request failed');
  expect(errorOf(checkInMatch)).toBe(error);
});

test('is safe from prototype pollution by keys and ids', () => {
  // `JSON.parse` creates an own property called `__proto__`. In an object literal, the same key
  // would set the prototype instead, and the merge would never see it.
  const hostile = JSON.parse('{"version": 2, "checkIn": {"__proto__": {"bad": 1}}}');
  // Version 2 is higher than the stored 1, so the response is really merged, including the nested
  // `checkIn`.
  const state = matches(
    createState({version: 1, checkIn: {}}),
    receiveResponse(checkInMatch, hostile),
  );
  // These names exist on every plain object through its prototype, so a simple lookup in
  // `entities` would find something that isn't a match.
  for (const id of ['__proto__', 'constructor']) {
    const {entities} = matches(state, createEvent(events.matchUpdated, {id, bad: 1} as Fields));
    expect(entities).toBe(state.entities);
  }
  // `Object` is what `constructor` leads to, and it also inherits from `Object.prototype`. A `bad`
  // written to either of them would therefore show up here.
  expect(Object).not.toHaveProperty('bad');
});
