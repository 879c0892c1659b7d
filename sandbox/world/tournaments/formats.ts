/** The entrants who play one match. A single entrant has a bye. */
export interface Pairing<E> {
  group: number;
  round: number;
  /** Sorted by result once the match is over, with the winner first. */
  sides: E[];
  /** In a free-for-all, the number of entrants who advance to the next round. */
  advancingCount?: number;
}

/** Gives eliminated entrants a shared place below all entrants who are still playing. */
type AssignPlaces<E> = (out: E[]) => void;

/** Yields the pairings of a round. Before continuing, the caller sorts their `sides` by result. */
type TournamentFormat = <E>(
  entrants: E[],
  assignPlaces: AssignPlaces<E>,
) => Generator<Pairing<E>[], void>;

const LOBBY_SIZE = 8;
const ROUND_ROBIN_GROUP_SIZE = 8;
const LEAGUE_ROUND_COUNT = 3;

/** Distributes the entrants in turn, so that the best ones don't meet in the first round. */
function dealIntoGroups<E>(entrants: E[], groupCount: number): E[][] {
  return Array.from({length: groupCount}, (_, groupIndex) =>
    entrants.filter((_, i) => i % groupCount === groupIndex),
  );
}

const createPairings = <E>(group: number, round: number, groups: E[][]): Pairing<E>[] =>
  groups.map(sides => ({group, round, sides}));
const getWinners = <E>(played: Pairing<E>[]) => played.flatMap(({sides}) => sides.slice(0, 1));
const getLosers = <E>(played: Pairing<E>[]) => played.flatMap(({sides}) => sides.slice(1));

/** Creates a knockout round. Some entrants get a bye if needed, so that a power of two remains. */
function createBracketRound<E>(group: number, round: number, remaining: E[]): Pairing<E>[] {
  if (remaining.length < 2) return [];
  const matchCount = 2 ** (Math.ceil(Math.log2(remaining.length)) - 1);
  return createPairings(group, round, dealIntoGroups(remaining, matchCount));
}

/** Returns the points that an entrant gets for their position in a match, which starts at 0. */
export function getPoints(position: number, sideCount: number): number {
  if (sideCount > 2) return 2 * (sideCount - position);
  return position === 0 ? 3 : 0;
}

/** Returns the entrants in order of their points, best first. */
export function sortByPoints<E>(entrants: E[], played: Pairing<E>[]): E[] {
  const points = new Map<E, number>();
  for (const {sides} of played) {
    for (const [i, side] of sides.entries())
      points.set(side, (points.get(side) ?? 0) + getPoints(i, sides.length));
  }
  return [...entrants].sort((a, b) => (points.get(b) ?? 0) - (points.get(a) ?? 0));
}

function assignPlacesInOrder<E>(order: E[], assignPlaces: AssignPlaces<E>): void {
  for (const entrant of [...order].reverse()) assignPlaces([entrant]);
}

/** Creates a format in which all entrants play every round and are ranked by points. */
function createLeagueFormat(
  countRounds: (entrants: number) => number,
  drawRound: <E>(entrants: E[], round: number, played: Pairing<E>[]) => Pairing<E>[],
): TournamentFormat {
  return function* <E>(entrants: E[], assignPlaces: AssignPlaces<E>) {
    const played: Pairing<E>[] = [];
    for (let round = 1; round <= countRounds(entrants.length); round++) {
      const next = drawRound(entrants, round, played);
      yield next;
      played.push(...next);
    }
    assignPlacesInOrder(sortByPoints(entrants, played), assignPlaces);
  };
}

const getRoundRobinGroupCount = (entrants: number) => Math.ceil(entrants / ROUND_ROBIN_GROUP_SIZE);
const getRoundRobinRoundCount = (size: number) => size - 1 + (size % 2);

/** Uses the circle method: in even groups, the last member stays in place and the others rotate. */
function createRoundRobinRound<E>(members: E[], round: number): E[][] {
  const rounds = getRoundRobinRoundCount(members.length);
  if (round > rounds) return [];
  const getMember = (step: number) => members[(round + step + rounds) % rounds] as E;
  const pairs = Array.from({length: (rounds - 1) / 2}, (_, i) => [
    getMember(i + 1),
    getMember(-i - 1),
  ]);
  return members.length % 2 ? pairs : [[members.at(-1) as E, getMember(0)], ...pairs];
}

/** Pairs each entrant with the next one in the ranking whom they haven't played yet. */
function createSwissRound<E>(ranking: E[], played: Pairing<E>[]): E[][] {
  const haveMet = (a: E, b: E) => played.some(({sides}) => sides.includes(a) && sides.includes(b));
  const remaining = [...ranking];
  const pairs: E[][] = [];
  while (remaining.length > 0) {
    const entrant = remaining.shift() as E;
    const newOpponentIndex = remaining.findIndex(other => !haveMet(entrant, other));
    // An entrant who has already met all others plays the next one again.
    const opponentIndex = Math.max(0, newOpponentIndex);
    pairs.push([entrant, ...remaining.splice(opponentIndex, 1)]);
  }
  return pairs;
}

export const FORMATS = {
  *bracket(entrants, assignPlaces) {
    let remaining = entrants;
    for (let round = 1; remaining.length > 1; round++) {
      const played = createBracketRound(1, round, remaining);
      yield played;
      assignPlaces(getLosers(played));
      remaining = getWinners(played);
    }
    assignPlaces(remaining);
  },

  *doubleElimination<E>(entrants: E[], assignPlaces: AssignPlaces<E>) {
    let upper = entrants;
    let lower: E[] = [];
    let lowerRound = 0;
    for (let round = 1; upper.length > 1 || lower.length > 1; round++) {
      const upperMatches = createBracketRound(1, round, upper);
      const lowerMatches =
        lower.length > 1
          ? createPairings(2, ++lowerRound, dealIntoGroups(lower, Math.ceil(lower.length / 2)))
          : [];
      yield [...upperMatches, ...lowerMatches];
      if (lowerMatches.length) assignPlaces(getLosers(lowerMatches));
      lower = [
        ...(lowerMatches.length ? getWinners(lowerMatches) : lower),
        ...getLosers(upperMatches),
      ];
      if (upperMatches.length) upper = getWinners(upperMatches);
    }
    const final = {group: 3, round: 1, sides: [...upper, ...lower]};
    yield [final];
    assignPlacesInOrder(final.sides, assignPlaces);
  },

  roundRobin: createLeagueFormat(
    count => getRoundRobinRoundCount(Math.ceil(count / getRoundRobinGroupCount(count))),
    (entrants, round) =>
      dealIntoGroups(entrants, getRoundRobinGroupCount(entrants.length)).flatMap((members, i) =>
        createPairings(i + 1, round, createRoundRobinRound(members, round)),
      ),
  ),

  swiss: createLeagueFormat(
    count => Math.ceil(Math.log2(count)),
    (entrants, round, played) =>
      createPairings(1, round, createSwissRound(sortByPoints(entrants, played), played)),
  ),

  *stage(entrants, assignPlaces) {
    let remaining = entrants;
    let round = 1;
    for (; remaining.length > LOBBY_SIZE; round++) {
      const advancing = LOBBY_SIZE / 2;
      const played = dealIntoGroups(remaining, Math.ceil(remaining.length / LOBBY_SIZE)).map(
        sides => ({
          group: 1,
          round,
          sides,
          advancingCount: advancing,
        }),
      );
      yield played;
      assignPlaces(played.flatMap(({sides}) => sides.slice(advancing)));
      remaining = played.flatMap(({sides}) => sides.slice(0, advancing));
    }
    const final = {group: 1, round, sides: [...remaining]};
    yield [final];
    assignPlacesInOrder(final.sides, assignPlaces);
  },

  ffaLeague: createLeagueFormat(
    () => LEAGUE_ROUND_COUNT,
    (entrants, round, played) =>
      createPairings(
        1,
        round,
        dealIntoGroups(sortByPoints(entrants, played), Math.ceil(entrants.length / LOBBY_SIZE)),
      ),
  ),
} satisfies Record<string, TournamentFormat>;

export type FormatName = keyof typeof FORMATS;

export const runFormat = <E>(name: FormatName, entrants: E[], assignPlaces: AssignPlaces<E>) =>
  (FORMATS[name] as TournamentFormat)(entrants, assignPlaces);

/** Returns all rounds for this number of entrants. The plan doesn't depend on who wins. */
export function planRounds(name: FormatName, count: number): Pairing<number>[][] {
  return [...runFormat(name, [...Array(Math.max(2, count)).keys()], () => {})];
}
