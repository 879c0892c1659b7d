/*
 * Renders the queue bar in a prepared store and checks which texts it shows, what its button does
 * and how it recovers from a failed request. Each test describes a situation, which makeState
 * turns into store slices and showBar renders. Time is faked and stands still unless a test
 * advances it, so countdowns have exact values. The server's clock differs from the phone's
 * throughout, so a bar that ignored the offset would show wrong times.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {matchApi} from '#/matchmaking/data/match/api';
import type {Match} from '#/matchmaking/data/match/types';
import {queueApi} from '#/matchmaking/data/queues/api';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {navigationRef} from '#/navigation/navigationService';
import {renderInApp} from '../../../tests/renderInApp';
import {QueuebarProvider} from './QueuebarProvider';

const NOW = Date.parse('2026-03-01T12:00:00Z');
const MINUTE = 60_000;
/** The server's clock is an hour behind the phone's clock. */
const SERVER_TIME_OFFSET = -60 * MINUTE;
/**
 * Turns a distance from now into a server timestamp. With the phone at 12:00:00,
 * serverTime(90_000) is 11:01:30, which is 90 seconds ahead for the server.
 */
const serverTime = (inMs: number) => new Date(NOW + SERVER_TIME_OFFSET + inMs).toISOString();

interface Situation {
  checkIns?: Partial<Match>[];
  live?: Partial<Match>[];
  queues?: {queueId: string; entityId?: string; insertedAt?: string}[];
  /** Whether the player has accepted a team that a tournament's queue proposed. */
  hasAcceptedTeam?: boolean;
}

/**
 * Each match is stored twice under the same state: as the player's own entry, keyed like "me|c",
 * and with its details under its ID. An omitted hasAcceptedTeam means that there is no proposed
 * team, while false means one that still needs an answer.
 */
function makeState({
  checkIns = [],
  live = [],
  queues = [],
  hasAcceptedTeam,
}: Situation): Partial<RootState> {
  // The defaults come before the spread, so a situation can override them, for example with VOTING
  // for a live match.
  const matches = [
    ...checkIns.map(match => ({state: 'CHECK_IN', ...match})),
    ...live.map(match => ({state: 'ONGOING', ...match})),
  ];
  const own = matches.map(({id, state}) => [`me|${id}`, {id, state, playing: true}]);
  return {
    session: {guid: 'me'},
    time: {entity: {serverTimeOffset: SERVER_TIME_OFFSET}},
    userMatches: {entities: Object.fromEntries(own)},
    matches: {entities: Object.fromEntries(matches.map(match => [match.id, match]))},
    userQueues: {entities: {me: {players: queues}}},
    championshipJoinQueueMatches: {
      entities:
        hasAcceptedTeam === undefined
          ? {}
          : {t: {id: 'p', championshipId: 't', usersResponse: {me: hasAcceptedTeam}}},
    },
  } as unknown as Partial<RootState>;
}

/**
 * The provider has no children, so any text on the screen belongs to the bar.
 */
const showBar = (situation: Situation) =>
  renderInApp(<QueuebarProvider>{null}</QueuebarProvider>, {state: makeState(situation)});

const checkIn = (left: number, rest: object = {}) => ({endTime: serverTime(left), ...rest});

beforeEach(() => {
  // queueMicrotask stays real, so that work queued with it runs without advancing the clock.
  jest.useFakeTimers({now: NOW, doNotFake: ['queueMicrotask']});
  // The request stays pending, so no response can change the prepared state. A test that needs a
  // response replaces this mock.
  jest.spyOn(matchApi, 'getMatch').mockReturnValue(new Promise(() => {}));
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const QUEUED = {queueId: 'q', insertedAt: serverTime(-3 * MINUTE)};

// Each row holds a label, a situation and the complete list of texts. Minutes don't roll over into
// hours: a connection time of 4000 seconds that began a minute ago leaves 3940 seconds, shown as
// 65:40. Times never go below zero, whether a queue was joined in the future or a check-in has
// expired.
test.each<[string, Situation, string[]]>([
  ['nothing', {}, []],
  ['a queue', {queues: [QUEUED]}, ['Finding match', '03:00']],
  [
    'the queue that was joined last',
    {queues: [{queueId: 'first'}, {...QUEUED, insertedAt: serverTime(-62 * MINUTE)}]},
    ['Finding match', '62:00'],
  ],
  [
    'a queue joined in the future',
    {queues: [{...QUEUED, insertedAt: serverTime(MINUTE)}]},
    ['Finding match', '00:00'],
  ],
  ['a match instead of a queue', {live: [{id: 'a'}], queues: [QUEUED]}, ['Ongoing match']],
  ['the most urgent match', {live: [{id: 'a'}, {id: 'b', state: 'VOTING'}]}, ['Match voting']],
  [
    'a game server that is starting',
    {live: [{id: 'a', state: 'CONFIGURING'}]},
    ['Match ready', 'Configuring match'],
  ],
  [
    'a game server that is waiting for players',
    {live: [{id: 'a', state: 'READY', configuredAt: serverTime(-MINUTE), timeToConnect: 4000}]},
    ['Time to connect', '65:40'],
  ],
  ['a game server without a deadline', {live: [{id: 'a', state: 'READY'}]}, ['Time to connect']],
  [
    'a check-in instead of a match and a queue',
    {checkIns: [{id: 'c', checkIn: checkIn(90_000)}], live: [{id: 'a'}], queues: [QUEUED]},
    ['Match ready', '90s', 'Accept'],
  ],
  [
    'a check-in that waits for other players',
    {
      checkIns: [
        {
          id: 'c',
          checkIn: checkIn(150_000, {checkedIn: true, totalCheckedIn: 3, totalPlayers: 10}),
        },
      ],
    },
    ['Waiting for players to accept (3/10)', '02:30'],
  ],
  [
    'the check-in that the player has not accepted yet',
    {checkIns: [{id: 'c', checkIn: checkIn(150_000, {checkedIn: true})}, {id: 'd'}]},
    ['Match ready', 'Accept'],
  ],
  ['a check-in without details', {checkIns: [{id: 'c'}]}, ['Match ready', 'Accept']],
  [
    'a check-in that has expired',
    {checkIns: [{id: 'c', checkIn: checkIn(-5 * MINUTE)}]},
    ['Match ready', '0s', 'Accept'],
  ],
  [
    'a proposed team instead of a check-in',
    {checkIns: [{id: 'c'}], hasAcceptedTeam: false},
    ['Team ready', 'Accept'],
  ],
  [
    'a check-in instead of a team that the player has accepted',
    {checkIns: [{id: 'c'}], hasAcceptedTeam: true},
    ['Match ready', 'Accept'],
  ],
  [
    'an accepted team instead of an accepted match',
    {checkIns: [{id: 'c', checkIn: checkIn(90_000, {checkedIn: true})}], hasAcceptedTeam: true},
    ['Team ready'],
  ],
  [
    'a match instead of a team that the player has accepted',
    {live: [{id: 'a'}], hasAcceptedTeam: true},
    ['Ongoing match'],
  ],
])('the bar shows %s', (_, situation, texts) => {
  showBar(situation);
  // The exact count makes a case fail if the bar shows an additional text, which the loop below
  // wouldn't notice.
  expect(screen.queryAllByText(/./)).toHaveLength(texts.length);
  for (const text of texts) expect(screen.getByText(text)).toBeOnTheScreen();
});

test.each<[string, Situation, string[]]>([
  ['a match that the player has to accept', {checkIns: [{id: 'c'}]}, ['Match ready', 'Accept']],
  ['an accepted match', {checkIns: [{id: 'c', checkIn: checkIn(90_000, {checkedIn: true})}]}, []],
  ['a match that has started', {live: [{id: 'c'}], queues: [QUEUED]}, []],
  [
    'the most urgent of two matches',
    {live: [{id: 'a'}, {id: 'c', state: 'VOTING'}]},
    ['Ongoing match'],
  ],
  [
    'an accepted match while another match is in progress',
    {checkIns: [{id: 'c', checkIn: checkIn(90_000, {checkedIn: true})}], live: [{id: 'a'}]},
    ['Ongoing match'],
  ],
])('in the room of %s, the bar shows only what the room doesn’t show', (_, situation, texts) => {
  // The room of match "c" must be the current route before the first render, because the bar
  // chooses its match by the focused room.
  navigationRef.current = {
    getCurrentRoute: () => ({name: 'Matchroom', params: {matchId: 'c'}}),
    addListener() {},
    removeListener() {},
  } as never;
  showBar(situation);
  // Reset before the expectation, so that a failure can't leave the room open for later tests.
  navigationRef.current = null;
  expect(screen.queryAllByText(/./).map(({props}) => props.children)).toEqual(texts);
});

test('accepts a match or leaves the queue when the player presses the button', async () => {
  const checkIn = jest.spyOn(matchApi, 'checkIn').mockResolvedValue({data: {}} as never);
  const leave = jest.spyOn(queueApi, 'leaveQueue').mockResolvedValue({data: {}} as never);
  showBar({checkIns: [{id: 'c'}]});
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Accept'})));
  expect(checkIn).toHaveBeenCalledWith('c', 'me');
  screen.unmount();
  // "Play" has joined both queues of hub "h", so both must be left.
  const queues = [
    {queueId: 'other', entityId: 'h2'},
    {queueId: 'p', entityId: 'h'},
    {...QUEUED, entityId: 'h'},
  ];
  showBar({queues});
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Leave queue'})));
  // The bar shows the last queue, so its hub "h" decides what is left. The queue of "h2" must stay
  // untouched.
  expect(leave.mock.calls).toEqual([
    ['p', 'me'],
    ['q', 'me'],
  ]);
});

test('ignores a press on "Accept" that arrives when "Leave queue" has just replaced it', async () => {
  const leave = jest.spyOn(queueApi, 'leaveQueue').mockResolvedValue({data: {}} as never);
  const {store} = showBar({checkIns: [{id: 'c'}], queues: [{...QUEUED, entityId: 'h'}]});
  const cancelled = {id: 'c', state: 'CANCELLED'};
  const type = userMatchesUpdated.dataActionType;
  const meta = {channel: 'private-user-me'};
  // The cancelled match ends the check-in, so the bar falls back to the queue and its key changes
  // from "c" to "queue". The braceless void keeps act from receiving the result of the dispatch.
  act(() => void store.dispatch({type, payload: {entity: cancelled}, meta}));
  const pressLeave = () =>
    act(async () => fireEvent.press(screen.getByRole('button', {name: 'Leave queue'})));
  // The button is already on the screen, but the bar's container takes the press while the change
  // is recent.
  await pressLeave();
  expect(leave).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(700));
  await pressLeave();
  // Exactly one call also shows that the ignored press wasn't delivered later.
  expect(leave).toHaveBeenCalledTimes(1);
});

test('shows the current state of a match after a failed request', async () => {
  const refusal = Object.assign(new Error(), {response: {status: 503}});
  const ready = {data: {payload: {id: 'a', version: 2, state: 'VOTING'}}};
  // Spying again returns the mock from beforeEach. The rejection is used up by the first request,
  // and every later one gets the newer state.
  jest
    .spyOn(matchApi, 'getMatch')
    .mockRejectedValueOnce(refusal)
    .mockResolvedValue(ready as never);
  showBar({live: [{id: 'a', state: 'CONFIGURING'}]});
  // The async variant lets promises settle between timers, so a retry that is scheduled only after
  // the rejection can still run within these six seconds.
  await act(async () => void (await jest.advanceTimersByTimeAsync(6000)));
  expect(screen.getByText('Match voting')).toBeOnTheScreen();
});
