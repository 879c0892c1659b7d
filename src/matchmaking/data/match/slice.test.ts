import {AxiosError, type AxiosResponse} from 'axios';
import {createChangeTracking} from '#/core/requests/changeTracking';
import type {RequestThunk} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import {isPartialUpdate, type MatchesState, matches} from './slice';
import type {Match} from './types';

const id = 'm';
type Fields = Omit<Partial<Match>, 'id'>;
const createState = (match?: Fields): MatchesState => ({
  entities: match ? {[id]: {id, ...match}} : {},
  requests: {},
  ...createChangeTracking(),
});
const receiveResponse = <A>(thunk: RequestThunk<A, Match>, match: Fields) =>
  thunk.success('r', {id, ...match}, {} as A);
const createEvent = (event: {dataActionType: string}, match: Fields) => ({
  type: event.dataActionType,
  payload: {entity: {id, ...match}},
});

const {getMatch, pick, checkInMatch, updateMatchState} = requests;
const reported = {results: [{winner: 'faction1'}], agrees: ['faction1']};
const summary = {results: {score: {faction1: 2, faction2: 0}}, endTime: 'soon'};
const accepted = {checkedIn: true, totalCheckedIn: 3};

test.each<[string, Fields | undefined, object, Fields | undefined]>([
  [
    'a command brings a newer match',
    {version: 4},
    receiveResponse(pick, {version: 5}),
    {version: 5},
  ],
  [
    'records merge, a list takes the place of the old one',
    {version: 4, game: 'cs2', manualResult: {agrees: ['faction1', 'faction2'], endTime: 'soon'}},
    receiveResponse(pick, {version: 5, manualResult: {agrees: ['faction2']}}),
    {version: 5, game: 'cs2', manualResult: {agrees: ['faction2'], endTime: 'soon'}},
  ],
  [
    'a command comes late',
    {version: 5, region: 'EU'},
    receiveResponse(pick, {version: 5, region: 'US'}),
    {version: 5, region: 'EU'},
  ],
  [
    'reported rounds are withdrawn',
    {manualResult: reported},
    createEvent(events.matchUpdated, {manualResult: {results: null as never}}),
    {manualResult: {...reported, results: null as never}},
  ],
  ['a command says no version', {version: 4}, receiveResponse(pick, {region: 'US'}), {version: 4}],
  [
    'a record of a few pushed fields is completed',
    {checkIn: {totalPlayers: 10}},
    receiveResponse(checkInMatch, {version: 1, checkIn: {checkedIn: true}}),
    {version: 1, checkIn: {checkedIn: true, totalPlayers: 10}},
  ],
  [
    'an acceptance counts though a push of its version was first',
    {version: 5, checkIn: {checkedIn: false, totalCheckedIn: 1}},
    receiveResponse(checkInMatch, {version: 5, checkIn: accepted}),
    {version: 5, checkIn: {checkedIn: true, totalCheckedIn: 1}},
  ],
  ...[checkInMatch, getMatch].map((thunk): [string, Fields, object, Fields] => [
    'an answer takes back no acceptance that was pushed before it came',
    {version: 4, checkIn: {totalCheckedIn: 10, endTime: 'soon'}},
    receiveResponse(thunk as typeof getMatch, {
      version: 5,
      checkIn: {checkedIn: true, totalCheckedIn: 9, endTime: 'soon'},
    }),
    {version: 5, checkIn: {checkedIn: true, totalCheckedIn: 10, endTime: 'soon'}},
  ]),
  [
    'nor the user’s own, given on another device',
    {version: 4, checkIn: {checkedIn: true, totalCheckedIn: 2, endTime: 'soon'}},
    receiveResponse(getMatch, {
      version: 4,
      checkIn: {checkedIn: false, totalCheckedIn: 1, endTime: 'soon'},
    }),
    {version: 4, checkIn: {checkedIn: true, totalCheckedIn: 2, endTime: 'soon'}},
  ],
  [
    'a whole match takes the place of the old one',
    {version: 5, region: 'EU'},
    receiveResponse(getMatch, {version: 5, game: 'cs2'}),
    {version: 5, game: 'cs2'},
  ],
  [
    'a whole match that comes late only fills gaps',
    {version: 6, state: 'READY'},
    receiveResponse(getMatch, {version: 5, state: 'VOTING', game: 'cs2'}),
    {version: 6, state: 'READY', game: 'cs2'},
  ],
  [
    'a changed state comes as single fields',
    {version: 5, region: 'EU'},
    receiveResponse(updateMatchState, {state: 'PAUSED'}),
    {version: 5, region: 'EU', state: 'PAUSED'},
  ],
  [
    'a summary leaves the reported rounds',
    {manualResult: reported},
    createEvent(events.matchUpdated, {manualResult: summary as Match['manualResult']}),
    {manualResult: {...reported, endTime: 'soon'}},
  ],
  [
    'an update brings the first reported result',
    {state: 'ONGOING'},
    createEvent(events.matchUpdated, {manualResult: reported}),
    {state: 'ONGOING', manualResult: reported},
  ],
  [
    'an update without a reported result keeps it',
    {manualResult: reported},
    createEvent(events.matchUpdated, {state: 'FINISHED'}),
    {state: 'FINISHED', manualResult: reported},
  ],
  [
    'a push that comes late only fills gaps',
    {version: 6, state: 'READY'},
    createEvent(events.matchUpdated, {version: 5, state: 'CONFIGURING', voting: {}}),
    {version: 6, state: 'READY', voting: {}},
  ],
  [
    'a late state update takes nothing back',
    {version: 6, state: 'READY'},
    createEvent(events.matchStateUpdated, {version: 4, state: 'VOTING'}),
    {version: 6, state: 'READY'},
  ],
  [
    'a state update brings no results',
    {results: []},
    createEvent(events.matchStateUpdated, {state: 'READY', results: [{winner: 'faction1'}]}),
    {results: [], state: 'READY'},
  ],
  [
    'a state update makes no record',
    undefined,
    createEvent(events.matchStateUpdated, {}),
    undefined,
  ],
  [
    'a new date changes neither teams nor state',
    {state: 'SCHEDULED', teams: {}},
    createEvent(events.userMatchRescheduled, {schedule: 'later', state: 'READY', teams: {a: null}}),
    {state: 'SCHEDULED', teams: {}, schedule: 'later'},
  ],
  [
    'what everybody hears leaves the user accepted',
    {checkIn: accepted},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {checkedIn: false, totalCheckedIn: 4}}),
    {checkIn: {checkedIn: true, totalCheckedIn: 4}},
  ],
  [
    'until nobody is',
    {checkIn: accepted},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {checkedIn: false, totalCheckedIn: 0}}),
    {checkIn: {checkedIn: false, totalCheckedIn: 0}},
  ],
  [
    'a push names what has changed, and has nulls for the rest',
    {state: 'VOTING', teams: {}},
    createEvent(events.matchUpdated, {state: 'READY', teams: null}),
    {state: 'READY', teams: {}},
  ],
  [
    'a push that only counts leaves the rest of the check-in',
    {checkIn: {...accepted, totalPlayers: 10, endTime: 'soon'}},
    createEvent(events.userMatchCheckinUpdated, {checkIn: {totalCheckedIn: 4}}),
    {checkIn: {checkedIn: true, totalCheckedIn: 4, totalPlayers: 10, endTime: 'soon'}},
  ],
  [
    'a push may be the first to tell of a match',
    undefined,
    createEvent(events.matchPartialResultsUpdated, {results: []}),
    {results: []},
  ],
])('%s', (_, stored, action, expected) => {
  const {entities} = matches(createState(stored), action as never);
  expect(entities[id]).toEqual(expected && {id, ...expected});
});

test.each([undefined, {version: 4, state: 'CONFIGURING'} as const])(
  'an answer from before a push without a version only fills gaps in %j',
  stored => {
    const {entities} = [
      getMatch.request('r', {matchId: id}),
      createEvent(events.matchUpdated, {state: 'READY', teams: null}),
      receiveResponse(getMatch, {version: 4, state: 'CONFIGURING', teams: {}}),
    ].reduce(matches, createState(stored));
    expect(entities[id]).toEqual({id, version: 4, state: 'READY', teams: {}});
  },
);

test.each<[isShort: boolean, pushed: Fields]>([
  [false, {version: 5, state: 'ONGOING', startedAt: 'now'}],
  [false, {version: 5, state: 'READY', clientCustom: {}}],
  [false, {version: 5, manualResult: reported}],
  [false, {checkIn: accepted}],
  [true, {version: 5, state: 'READY'}],
  [true, {version: 5, state: 'VOTING', voting: null}],
  [true, {version: 5, manualResult: {agrees: ['faction1']}}],
  [true, {state: 'ONGOING'}],
  [true, {version: 5}],
])('whether a match has to be read (%j) after a push of %j', (expected, pushed) => {
  expect(isPartialUpdate({id, ...pushed})).toBe(expected);
});

test('a push that changes nothing leaves every record as it is', () => {
  const before = createState({state: 'READY', checkIn: accepted});
  const repeated = createEvent(events.matchUpdated, {state: 'READY', checkIn: accepted});
  expect(matches(before, repeated).entities).toBe(before.entities);
});

test('a row that can’t be read spoils no list', () => {
  const rows = [null, {id}] as Match[];
  const {entities} = matches(createState(), requests.getMatches.success('r', rows, {}));
  expect(entities).toEqual({m: {id}});
});

test('the service says itself why it turns a change of the state down', () => {
  const response = {status: 409, data: {message: 'Too late'}} as AxiosResponse;
  const error = new AxiosError('Request failed', '409', {} as never, {}, response);
  const errorOf = <A>({request, failure}: RequestThunk<A, Match>) => {
    const loading = matches(createState(), request('r', {} as A));
    return matches(loading, failure('r', error, {} as A)).requests.r?.error;
  };
  expect(errorOf(updateMatchState)).toBe('Too late');
  expect(errorOf(pick)).toBe('Request failed');
  expect(errorOf(checkInMatch)).toBe(error);
});

test('no key of an answer and no id leads out of the slice', () => {
  const hostile = JSON.parse('{"version": 2, "checkIn": {"__proto__": {"bad": 1}}}');
  const state = matches(
    createState({version: 1, checkIn: {}}),
    receiveResponse(checkInMatch, hostile),
  );
  for (const id of ['__proto__', 'constructor']) {
    const {entities} = matches(state, createEvent(events.matchUpdated, {id, bad: 1} as Fields));
    expect(entities).toBe(state.entities);
  }
  expect(Object).not.toHaveProperty('bad');
});
