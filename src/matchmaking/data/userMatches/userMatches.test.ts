/*
 * Tests the `userMatches` reducer and the selectors that read its state. The reducer tests replay
 * requests, responses and events in a chosen order, because a response must not overwrite what
 * changed after its request started. The selector tests skip the reducer and build a root state by
 * hand, with keys in the same "user|match" form that the slice uses.
 */
import type {RootState} from '#/app/rootReducer';
import {getMatch} from '#/matchmaking/data/match/requests';
import * as own from './currentUserSelectors';
import {userMatchesUpdated} from './events';
import {getUserMatches, type MatchesByState} from './requests';
import * as all from './selectors';
import {userMatches} from './slice';
import type {UserMatch} from './types';

const match = (
  id: string,
  state: UserMatch['state'],
  rest: Partial<UserMatch> = {},
): UserMatch => ({
  id,
  state,
  playing: true,
  ...rest,
});
/**
 * Has to be the ID that the slice computes from the same arguments. Otherwise, an event wouldn't
 * find the list's request and couldn't add its match to the result.
 */
const requestId = (userId: string) => getUserMatches.getRequestIdAndPagination({userId}).requestId;
const requestMatches = (userId = 'me') => getUserMatches.request(requestId(userId), {userId});
const receiveMatches = (payload: MatchesByState, userId = 'me') =>
  getUserMatches.success(requestId(userId), payload, {userId});
/**
 * The slice takes the user's ID from the channel's name, so an event on "private-user-me" is
 * stored under "me|…".
 */
const receiveEvent = (entity: UserMatch, userId = 'me') => ({
  type: userMatchesUpdated.dataActionType,
  payload: {entity},
  meta: {channel: `private-user-${userId}`},
});

/**
 * The unrelated 'start' action matches no reducer, so it yields the initial state.
 */
const reduceActions = (...actions: Parameters<typeof userMatches>[1][]) =>
  actions.reduce(userMatches, userMatches(undefined, {type: 'start'}));
const keys = (state: ReturnType<typeof userMatches>) => Object.keys(state.entities);

const A = match('a', 'ONGOING');
const B = match('b', 'SCHEDULED');

test('replaces the user’s matches with the response, and keeps the matches of other users', () => {
  const others = [requestMatches('you'), receiveMatches({ONGOING: [A]}, 'you')];
  const listed = reduceActions(
    ...others,
    requestMatches(),
    receiveMatches({ONGOING: [A], SCHEDULED: [B]}),
  );
  expect(keys(listed)).toEqual(['you|a', 'me|a', 'me|b']);
  expect(listed.requests[requestId('me')]?.result).toEqual(['me|a', 'me|b']);
  // The new response lists only b, so "me|a" is removed. "you|a" stays, although it is the same
  // match, because its key belongs to another user.
  expect(
    keys([requestMatches(), receiveMatches({SCHEDULED: [B]})].reduce(userMatches, listed)),
  ).toEqual(['you|a', 'me|b']);
  expect(keys([requestMatches(), receiveMatches({})].reduce(userMatches, listed))).toEqual([
    'you|a',
  ]);
});

test('prefers events that arrived during the request to its response', () => {
  const found = match('c', 'CHECK_IN');
  const over = match('a', 'FINISHED');
  const state = reduceActions(
    requestMatches(),
    receiveEvent(found),
    receiveEvent(over),
    receiveMatches({ONGOING: [A]}),
  );
  // The response omits c and still calls a ongoing, but both changed after the request had
  // started, so the events win.
  expect(state.entities).toEqual({'me|c': found, 'me|a': over});
  // The keys from the response come first, followed by the stored ones that it lacks. That is why
  // a precedes c here, although c was stored first.
  expect(state.requests[requestId('me')]?.result).toEqual(['me|a', 'me|c']);
  // This request starts after the events, so its response counts as newer and c is removed.
  expect(
    keys([requestMatches(), receiveMatches({ONGOING: [A]})].reduce(userMatches, state)),
  ).toEqual(['me|a']);
});

test('ends the check-in of a match that has started, unless the response is outdated', () => {
  const requestMatch = getMatch.request('read', {matchId: 'a'});
  const receiveStartedMatch = getMatch.success('read', {id: 'a', state: 'VOTING'}, {matchId: 'a'});
  const checkInMatch = match('a', 'CHECK_IN');
  // The match can enter the store through an event or through a list response. Both record a
  // change, so both have to make the earlier `getMatch` request outdated.
  for (const found of [
    [receiveEvent(checkInMatch)],
    [requestMatches(), receiveMatches({CHECK_IN: [checkInMatch]})],
  ]) {
    const state = reduceActions(requestMatch, ...found, receiveStartedMatch);
    expect(state.entities['me|a']?.state).toBe('CHECK_IN');
    // The repeated request starts after the match was stored, so now its response may end the
    // check-in.
    expect(
      [requestMatch, receiveStartedMatch].reduce(userMatches, state).entities['me|a']?.state,
    ).toBe('VOTING');
  }
});

test('a response marks a listed match as ready, unless the match is already ongoing', () => {
  const receiveReadyMatch = getMatch.success('read', {id: 'a', state: 'READY'}, {matchId: 'a'});
  const requestMatch = getMatch.request('read', {matchId: 'a'});
  for (const [listed, expected] of [
    ['VOTING', 'READY'],
    ['ONGOING', 'ONGOING'],
  ] as const) {
    // The event precedes the request, so the response isn't outdated, and only the comparison of
    // the two states decides. READY would set an ongoing match back.
    const state = reduceActions(receiveEvent(match('a', listed)), requestMatch, receiveReadyMatch);
    expect(state.entities['me|a']?.state).toBe(expected);
  }
});

test('ignores invalid rows of a list', () => {
  // The null row is dropped because it has no ID, and the null group for SCHEDULED counts as an
  // empty list.
  const rows = [null, A] as UserMatch[];
  expect(
    keys(reduceActions(requestMatches(), receiveMatches({ONGOING: rows, SCHEDULED: null}))),
  ).toEqual(['me|a']);
});

test('keeps fields that an event doesn’t contain, and lists the match only once', () => {
  const stored = match('a', 'VOTING', {game: 'cs2'});
  // The null in `playing` must not overwrite the stored `true`, and the missing `game` must not
  // remove "cs2".
  const partialMatch = {id: 'a', state: 'READY', playing: null} as unknown as UserMatch;
  const state = reduceActions(
    receiveEvent(B),
    requestMatches(),
    receiveMatches({VOTING: [stored]}),
    receiveEvent(partialMatch),
    receiveEvent(partialMatch),
  );
  // B is gone because the response didn't list it, and the second identical event didn't add
  // "me|a" to the result again.
  expect(state.entities['me|a']).toEqual({...stored, state: 'READY'});
  expect(state.requests[requestId('me')]?.result).toEqual(['me|a']);
});

const teams = {
  faction1: {name: 'Ants', roster: [{id: 'me'}]},
  faction2: {name: 'Bees', roster: [{id: 'you'}]},
};

/**
 * The extra match belongs to the user "me2", whose ID begins with "me". It would show up in the
 * results for "me" if keys were compared without the separator.
 */
const createState = (matches: UserMatch[], guid: string | undefined = 'me') =>
  ({
    session: guid ? {guid} : null,
    userMatches: {
      entities: {
        'me2|x': match('x', 'ONGOING', {game: 'cs2'}),
        ...Object.fromEntries(matches.map(record => [`me|${record.id}`, record])),
      },
    },
    matches: {entities: {}},
  }) as unknown as RootState;

const ids = (matches?: UserMatch[]) => matches?.map(({id}) => id);

test('treats only matches that the user plays in and that have started as live', () => {
  const hub = {entity: {id: 'hub'}};
  const state = createState([
    match('paused', 'PAUSED', hub),
    match('watched', 'ONGOING', {playing: false}),
    match('organised', 'CHECK_IN', {playing: false}),
    match('first', 'CHECK_IN', hub),
    match('second', 'CHECK_IN'),
    match('aborted', 'ABORTED'),
  ]);
  expect(ids(own.makeSelectCurrentUserLiveUserMatches()(state))).toEqual(['paused', 'aborted']);
  // Whether the user has accepted a match is read from the match records, not from the user's
  // list, so only `matches` is replaced.
  const acceptMatches = (...acceptedIds: string[]) => {
    const entities = acceptedIds.map(id => [id, {checkIn: {checkedIn: true}}]);
    return {...state, matches: {entities: Object.fromEntries(entities)}} as RootState;
  };
  expect(own.selectCurrentUserCheckin(state)?.id).toBe('first');
  expect(own.selectCurrentUserCheckin(acceptMatches('first'))?.id).toBe('second');
  // With both matches accepted, the selector falls back to the first one that other players still
  // have to accept.
  expect(own.selectCurrentUserCheckin(acceptMatches('first', 'second'))?.id).toBe('first');
  const organising = createState([match('organised', 'CHECK_IN', {playing: false})]);
  expect(own.selectCurrentUserCheckin(organising)).toBeUndefined();
  const ofHub = own.makeSelectCurrentUserLiveUserMatchesByEntity();
  // Unlike the live matches above, the selection by entity includes "first", which is still in
  // check-in.
  expect(ids(ofHub(state, {entityId: 'hub'}))).toEqual(['paused', 'first']);
  // The only match of this game belongs to "me2", which shows that this selector searches the
  // matches of all users.
  expect(all.selectUserMatchIsConnectableByGame(state, {gameId: 'cs2'})).toBe(true);
  expect(all.selectUserMatchIsConnectableByGame(state, {gameId: 'dota2'})).toBeUndefined();
});

// In the third row, READY and VOTING are equally urgent, so the later one wins, and ABORTED comes
// after both. In the last row, neither state has a special rank, so the last match is chosen.
test.each([
  [['VOTING', 'ONGOING'], 'VOTING'],
  [['SUBSTITUTION', 'READY', 'MANUAL_RESULT'], 'SUBSTITUTION'],
  [['READY', 'VOTING', 'ABORTED'], 'VOTING'],
  [['PAUSED', 'ONGOING'], 'ONGOING'],
] as const)(
  'of the matches in the states %s, the one in %s is the most urgent',
  (states, state) => {
    const matches = states.map(matchState => match(matchState, matchState));
    expect(own.selectCurrentUserLiveMatch(createState(matches))?.state).toBe(state);
  },
);

// A co-leader counts only during a substitution, where leading the faction is enough. Picks and
// votes require the captain.
test.each([
  ['VOTING', 'leader', true],
  ['VOTING', 'coLeader', false],
  ['VOTING', 'player', false],
  ['CAPTAIN_PICK', 'leader', true],
  ['SUBSTITUTION', 'coLeader', true],
  ['SUBSTITUTION', 'player', false],
  ['READY', 'leader', false],
] as const)('in the state %s, a %s currently has to choose: %s', (step, role, isChoosing) => {
  const state = createState([match('a', step)]);
  const record = {teams: {faction1: {}, faction2: {[role]: 'me'}}};
  Object.assign(state, {matches: {entities: {a: record}}});
  expect(own.selectIsCurrentUserChoosing(state)).toBe(isChoosing);
});

// Without a user ID, the selectors return undefined instead of an empty list.
test('selects no matches after a sign-out', () => {
  const state = createState([match('a', 'CHECK_IN')], '');
  expect(own.makeSelectCurrentUserLiveUserMatches()(state)).toBeUndefined();
  expect(own.selectCurrentUserCheckin(state)).toBeUndefined();
});

// In the second row, a free-for-all match has no single opponent. In the third, the only roster
// contains "you", so no faction is found for "me" and both names are undefined.
test.each<[Partial<UserMatch>, string | undefined, string | undefined]>([
  [{teams}, 'Ants', 'Bees'],
  [{teams, gameModeType: 'ffa'}, 'Ants', undefined],
  [{teams: {faction1: teams.faction2}}, undefined, undefined],
])('for %j, the user’s team is %s and the opponent is %s', (fields, team, opponent) => {
  const state = createState([match('a', 'READY', fields)]);
  expect(own.selectUserFactionName(state, {matchId: 'a'})).toBe(team);
  expect(own.selectOpponentFactionNickname(state, {matchId: 'a'})).toBe(opponent);
});

test('returns the same list of live matches after other users’ matches have changed', () => {
  const before = createState([match('a', 'READY')]);
  const entities = {...before.userMatches.entities, 'you|b': B};
  const after = {...before, userMatches: {...before.userMatches, entities}} as RootState;
  const select = own.makeSelectCurrentUserLiveUserMatches();
  // `toBe` compares identity: the entities object is new, but the user's own matches are equal, so
  // the selector has to return its earlier array.
  expect(select(after)).toBe(select(before));
});
