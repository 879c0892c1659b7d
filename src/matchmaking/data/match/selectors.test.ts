/*
 * Checks the match selectors and the conversion of group numbers to letters against small handmade
 * states. Each state holds one match under the id `m`, and the tests compare either the selected
 * value or, with `toBe`, the identity of the returned object. The clock is fixed for the whole
 * run, so remaining times can be compared as exact numbers. The last test adds a second match to
 * the store and expects the objects selected before to be returned again.
 */
import type {RootState} from '#/app/rootReducer';
import * as byId from './byIdSelectors';
import * as extended from './extendedMatch';
import * as room from './matchroomSelectors';
import {numberToLetter} from './numberToLetter';
import * as select from './selectors';
import type {Match, MatchState, Results, Teams} from './types';

const NOW = Date.parse('2024-05-01T10:00:00Z');
/**
 * Puts a time of day such as `10:10:30` on the day of `NOW`. The `Z` makes it UTC, so the results
 * don't depend on the time zone of the machine.
 */
const createTime = (time: string) => `2024-05-01T${time}Z`;
const matchId = 'm';

beforeAll(() => void jest.spyOn(Date, 'now').mockReturnValue(NOW));
afterAll(() => jest.restoreAllMocks());

const NO_GAMES = {entities: {}};
/**
 * Contains only the slices these tests need, hence the cast through `unknown`. The offset is in
 * milliseconds and is added to the device's time: with 600000, the server's clock shows 10:10:00
 * at `NOW`.
 */
const createState = (match: Partial<Match>, serverTimeOffset = 0) =>
  ({
    matches: {entities: {[matchId]: {id: matchId, ...match}}},
    time: {entity: {serverTimeOffset}},
    session: {guid: 'me'},
    games: NO_GAMES,
  }) as unknown as RootState;

/**
 * Every round ends 13:9, whoever wins it. This shows where a score comes from: 13:9 is the score
 * of a round, while a small score such as 2:1 is the number of rounds won.
 */
const createRounds = (...winners: (string | undefined)[]) =>
  winners.map(winner => ({winner, factions: {faction1: {score: 13}, faction2: {score: 9}}}));
const score = (faction1: number, faction2: number) => ({
  faction1: {score: faction1},
  faction2: {score: faction2},
});

// 26 is the last group with one letter and 702 (26 + 26 × 26) the last with two. Fractions are cut
// off, and text is read up to its first non-digit, so `12abc` counts as 12. Input without a
// positive number is returned as a string.
test.each<[number | string, string]>([
  [1, 'A'],
  [26, 'Z'],
  [27, 'AA'],
  [52, 'AZ'],
  [702, 'ZZ'],
  [703, 'AAA'],
  [3.7, 'C'],
  ['12abc', 'L'],
  [0, '0'],
  [-4, '-4'],
  ['x', 'x'],
])('converts the group number %s to %s', (group, letters) =>
  expect(numberToLetter(group)).toBe(letters),
);

// Several rounds of a finished match are counted by winner, but a single round gives its own
// score. Rounds are ignored in the state `READY`, whereas a complete score summary is used even
// then. A summary with the score of only one faction gives 0:0.
test.each<[MatchState | undefined, Results | undefined, object]>([
  ['FINISHED', createRounds('faction1', 'faction2', 'faction1'), score(2, 1)],
  ['FINISHED', createRounds('faction1'), score(13, 9)],
  ['ONGOING', createRounds('faction1', 'faction1'), score(13, 9)],
  ['READY', createRounds('faction1', 'faction1'), score(0, 0)],
  ['READY', {score: {faction1: 16, faction2: 9}}, score(16, 9)],
  ['FINISHED', {score: {faction1: 16}}, score(0, 0)],
  ['FINISHED', [], score(0, 0)],
  [undefined, undefined, score(0, 0)],
])('in the state %s, the results %j give the score %j', (state, results, scores) => {
  expect(byId.selectTeamScores(createState({state, results}), matchId)).toEqual(scores);
});

// A tie of 1:1 goes to `faction1`. In the third case, two rounds without a winner outnumber the
// one that `faction1` won, so there is no overall winner.
test.each<[(string | undefined)[], string | undefined]>([
  [['faction1', 'faction2', 'faction2'], 'faction2'],
  [['faction1', 'faction2'], 'faction1'],
  [[undefined, undefined, 'faction1'], undefined],
  [[], undefined],
])('for rounds won by %j, the overall winner is %s', (winners, winner) => {
  expect(byId.selectOverallWinner(createState({results: createRounds(...winners)}), matchId)).toBe(
    winner,
  );
});

test('selects the score of the last round, the final summary or the players’ report', () => {
  const results = createRounds('faction2', 'faction1');
  const summaryResults = {winner: 'faction2', factions: score(1, 2)};
  const scores = (match: Partial<Match>) =>
    select.selectMatchTeamScores(createState(match), {matchId});
  expect(scores({state: 'ONGOING', results})).toBe(results[1]?.factions);
  expect(scores({state: 'FINISHED', results, summaryResults})).toBe(summaryResults.factions);
  // An empty summary still counts as a result, so its missing scores are returned instead of the
  // default 0:0.
  expect(scores({state: 'FINISHED', results, summaryResults: {}})).toBeUndefined();
  const manualResult = {results: createRounds('faction2', undefined, 'faction1', 'faction1')};
  // The round without a winner counts for neither side: one round for `faction2` and two for
  // `faction1` give 2:1.
  expect(scores({state: 'MANUAL_RESULT', manualResult})).toEqual(score(2, 1));
  // `toBe` holds because both calls return the same shared default object.
  expect(scores({})).toBe(scores({state: 'READY'}));
});

test('calculates remaining times with the server’s clock', () => {
  const tenMinutes = 600_000;
  const match: Partial<Match> = {
    checkIn: {endTime: createTime('10:10:30')},
    configuredAt: createTime('10:09:00'),
    timeToConnect: 300,
    captainPick: {turnEndTime: createTime('10:10:05'), order: ['faction2'], step: 0},
    reSchedule: {original: createTime('10:12:00')},
  };
  const left = (read: typeof select.selectMatchCheckInRemainingTime) =>
    read(createState(match, tenMinutes), {matchId});
  expect(left(select.selectMatchCheckInRemainingTime)).toBe(30_000);
  // 300 seconds after 10:09:00 is 10:14:00, which is 240 seconds after the server's 10:10:00.
  expect(left(select.selectTimeLeftToConnect)).toBe(240_000);
  expect(left(select.selectMatchCaptainPickTimeLeftToPick)).toBe(5000);
  // The answer is due one minute before the original time: 10:11:00, so 60 seconds are left.
  expect(left(select.selectMatchReScheduledRemainingTime)).toBe(60_000);
});

// In the first case, the proposed time comes before the end time and limits the answer, but the
// displayed time is a minute earlier. In the second, the end time comes first and is used for
// both. Without either, both are a minute before the match.
test.each([
  ['11:30:00', '11:45:00', '11:30:00', '11:29:00'],
  ['11:59:30', '11:45:00', '11:45:00', '11:45:00'],
  [undefined, undefined, '11:59:00', '11:59:00'],
])(
  'a match at 12:00 with the proposed time %s and the end time %s can be answered until %s and shows %s',
  (propose, endTime, end, shown) => {
    const reSchedule = {
      original: createTime('12:00:00'),
      ...(propose && {propose: createTime(propose)}),
      ...(endTime && {endTime: createTime(endTime)}),
    };
    const state = createState({reSchedule});
    const left = select.selectMatchReScheduledRemainingTime(state, {matchId});
    // The server offset is 0 here, so adding the remaining time to `NOW` gives the deadline
    // itself.
    expect(NOW + left).toBe(Date.parse(createTime(end)));
    const deadline = select.selectMatchReScheduleEndTime(state, {matchId}) ?? '';
    expect(Date.parse(deadline)).toBe(Date.parse(createTime(shown)));
  },
);

/**
 * Covers the special cases of membership: `bob` has left, the leader `cid` is missing from the
 * roster, and `sub` is only a substitute. `me` is the user of the session.
 */
const teams: Teams = {
  faction1: {
    id: 'a',
    name: 'Ants',
    leader: 'ann',
    roster: [{id: 'ann'}, {id: 'bob', hasLeft: true}],
  },
  faction2: {
    id: 'b',
    name: 'Bees',
    leader: 'cid',
    roster: [{id: 'me', placementTier: 'gold-2-x'}],
    substitutes: [{id: 'sub'}],
  },
};

test('selects the user’s own faction and opponent', () => {
  const state = createState({
    teams,
    gameModeType: '2Factions',
    state: 'ONGOING',
    captainPick: {turn: 'faction2'},
  });
  const args = {matchId, factionId: 'b', userId: 'me'};
  expect(room.makeSelectMatchCurrentUserFactionKey()(state, args)).toBe('faction2');
  expect(room.makeSelectMatchRosterMemberDivisionType()(state, args)).toBe('gold');
  expect(room.makeSelectMatchUserFactionId()(state, {matchId, userId: 'sub'})).toBeUndefined();
  // The captain of `faction2` isn't in its roster, so no user has the turn.
  expect(room.makeSelectMatchCaptainPickUserIdTurnToPick()(state, args)).toBeUndefined();
  expect(room.makeSelectIsCurrentUserCaptain()(state, args)).toBe(false);
  expect(extended.selectOpponentTeamName(state, matchId)).toBe('Ants');
  expect(extended.selectFirstOngoingMatch(state)?.opponentTeamName).toBe('Ants');
  expect(extended.selectOngoingMatchUserFaction(state)).toBe(teams.faction2);
  expect(select.selectMatchRosters(state, {matchId})).toEqual([
    {id: 'ann'},
    teams.faction2?.roster?.[0],
  ]);
});

test('selects voted entities in the order of the picks, without unknown entities', () => {
  const [a, b] = [{guid: 'a'}, {guid: 'b'}];
  const voting = {
    voted_entity_types: ['map', 'location'],
    map: {pick: ['b', 'gone', 'a'], entities: [a, b]},
  };
  const selectVoted = room.makeSelectMatchVotedEntitiesByType();
  // `gone` has no entity and is dropped, and `location` gets no key because it has no voting data.
  expect(selectVoted(createState({voting}), {matchId})).toEqual({map: [b, a]});
  expect(byId.selectVotedEntities(createState({voting}), matchId)).toEqual([b, a]);
});

test('returns the same objects after another match has changed', () => {
  const map = {values: {value: {guid: 'x'}}};
  const match = {
    id: matchId,
    teams,
    state: 'ONGOING',
    entity: {id: 'cup', type: 'championship'},
    manualResult: {results: createRounds('faction1')},
    matchCustom: {tree: {map, location: map}},
  };
  const before = createState(match as Partial<Match>);
  // The entities become a new object, but the match `m` in it keeps its reference, as after an
  // update of another match in the store.
  const entities = {...before.matches.entities, other: {id: 'other', state: 'READY'}};
  const after = {...before, matches: {...before.matches, entities}} as RootState;
  const reads: ((state: RootState) => unknown)[] = [
    state => select.selectMatchFaction(state, {matchId, factionKey: 'faction1'}),
    state => select.selectMatchFactionWithResult(state, {matchId, factionKey: 'faction1'}),
    state => select.selectMatchRosters(state, {matchId}),
    state => select.selectMatchManualResultSummary(state, {matchId}),
    state => select.selectDefaultMapAndLocation(state, {matchId}),
    state => select.selectMatchesByChampionshipId(state, {championshipId: 'cup'}),
    state => byId.selectByCompetition(state, 'championship', 'cup'),
    state => byId.selectUserIds(state, matchId),
    state => extended.selectMatchesByState(state, 'ONGOING'),
  ];
  for (const read of reads) {
    // Without this check, a selector that finds nothing would pass the next one, because undefined
    // is identical to undefined.
    expect(read(before)).toBeTruthy();
    expect(read(after)).toBe(read(before));
  }
});
