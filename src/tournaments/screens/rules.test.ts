/*
 * Tests the plain functions behind the tournament screens: tabs, web links, prizes, podium places
 * and the choice of rows from standings. They need no rendering or store, so each test passes
 * small objects and compares the result.
 */
import type {Ranking} from '#/hubs/data/leaderboards/types';
import type {Championship} from '#/tournaments/data/championship/types';
import {chooseTopRows, findOwnRow, pairWithStandings} from './bracket/standings';
import {getTournamentWebPath} from './getTournamentWebPath';
import {findPrize, findTopThreePlace} from './podium/podium';
import {getTabs} from './tabs';

// An empty championship still gets tabs. A team size of 1 turns "teams" into "players", and
// matches or a bracket appear only in the cases with a swiss or stage type.
test.each<[Partial<Championship>, string]>([
  [{}, 'overview teams standings rules'],
  [
    {status: 'checkin', matchConfiguration: {overview: {team_size: 1}}},
    'overview players standings rules',
  ],
  [{status: 'seeding', type: 'swiss'}, 'overview teams matches standings rules'],
  [{status: 'started', type: 'stage'}, 'overview teams bracket standings rules'],
])('returns the right tabs for %j', (championship, labels) => {
  expect(
    getTabs(championship)
      .map(([, label]) => label)
      .join(' '),
  ).toBe(labels);
});

// Characters with a meaning in URLs are percent-encoded. Encoding leaves dots as they are, and
// ".." would climb to the parent path, so that name is dropped.
test.each([
  ['A/B #1?', 'championship/7/A%2FB%20%231%3F'],
  ['..', 'championship/7'],
])('the name "%s" cannot make the link lead to another page', (name, path) => {
  expect(getTournamentWebPath({id: '7', name})).toBe(path);
});

test('finds the prize whose range contains the place', () => {
  const prizes = [
    [1, 1],
    [2, 3],
    [4, 10],
  ].map(([start_rank, end_rank]) => ({start_rank, end_rank}));
  // Place 3 lies in the range 2 to 3, so its prize starts at 2. Place 11 is past the last range.
  expect([1, 3, 4, 11].map(place => findPrize(prizes, place)?.start_rank)).toEqual([
    1,
    2,
    4,
    undefined,
  ]);
});

test('finds a place only among the first three placements', () => {
  // The right bound follows from the number of ids: place 3 with two ids covers 3 to 4.
  const group = (left: number, ...ids: string[]) => ({
    bounds: {left, right: left + ids.length - 1},
    placements: ids.map(id => ({id, placementId: id})),
  });
  const results = [group(1, 'a'), group(2, 'b'), group(3, 'c', 'd')];
  // Here "c" and "d" share place 3, but "d" is the fourth entry. Without a team or user id,
  // nothing matches.
  expect(['a', 'c', 'd', undefined].map(teamId => findTopThreePlace(results, {teamId}))).toEqual([
    1,
    3,
    undefined,
    undefined,
  ]);
  // During the tournament, only the lowest places are decided, so the results don't start with the
  // winner.
  expect(findTopThreePlace([group(5, 'e', 'f', 'g', 'h')], {teamId: 'e'})).toBeUndefined();
});

test('pairs standings with the right matches even if one is missing', () => {
  const matches = [1, 2, 3].map(bracketPlacement => ({
    id: `m${bracketPlacement}`,
    bracketPlacement,
  }));
  // The standings are out of order and lack place 2, so pairing by index would fail. The result
  // follows the order of the matches.
  const standings = [3, 1].map(place => ({
    leaderboard: {id: `s${place}`, bracket_placement: place},
  }));
  expect(
    pairWithStandings(matches, standings).map(
      ({match, standing}) => match.id + standing.leaderboard?.id,
    ),
  ).toEqual(['m1s1', 'm3s3']);
});

// Three rows are shown. A user further down takes the third row, so place 9 gives 1, 2 and 9.
test.each([
  [9, [1, 2, 9]],
  [2, [1, 2, 3]],
  [undefined, [1, 2, 3]],
])('selects the top rows of a match for a user at place %s', (place, shown) => {
  const rankings = Array.from({length: 16}, (_, i): Ranking => ({id: `r${i}`, position: i + 1}));
  // Every ranking has a position, so an undefined place finds no own row.
  const own = rankings.find(({position}) => position === place);
  expect(chooseTopRows(rankings, own).map(({position}) => position)).toEqual(shown);
});

test('prefers the user’s place in the rankings to their own, possibly outdated ranking', () => {
  const row = (position: number, entity_id: string): Ranking => ({
    id: `${entity_id} ${position}`,
    position,
    placement: {entity_id},
  });
  const rankings = [row(1, 'me'), row(2, 'other')];
  const outdated = row(8, 'me');
  expect(findOwnRow(rankings, 'me', outdated)?.position).toBe(1);
  // Without the user's row in the list, the outdated ranking is the fallback.
  expect(findOwnRow(rankings.slice(1), 'me', outdated)?.position).toBe(8);
  expect(findOwnRow(rankings, 'me')?.position).toBe(1);
});
