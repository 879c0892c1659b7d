/** Those who meet in one match. Who is alone in it has a bye. */
export interface Pairing<E> {
  group: number;
  round: number;
  /** In the order of their result, once it is known. */
  sides: E[];
  /** How many of a free-for-all go on. */
  advancing?: number;
}

/** Some are out, and share the places after those who are still in. */
type Place<E> = (out: E[]) => void;

/** Gives what is played at the same time, and goes on when the results are in. */
type Format = <E>(entrants: E[], place: Place<E>) => Generator<Pairing<E>[], void>;

const LOBBY = 8;
const ROBIN_GROUP = 8;
const LEAGUE_ROUNDS = 3;

/** Deals them out like cards, so that the best don't meet at once. */
function deal<E>(entrants: E[], hands: number): E[][] {
  return Array.from({length: hands}, (_, hand) => entrants.filter((_, i) => i % hands === hand));
}

const pairings = <E>(group: number, round: number, all: E[][]): Pairing<E>[] =>
  all.map(sides => ({group, round, sides}));
const winners = <E>(played: Pairing<E>[]) => played.flatMap(({sides}) => sides.slice(0, 1));
const losers = <E>(played: Pairing<E>[]) => played.flatMap(({sides}) => sides.slice(1));

/** So many get a bye that a power of two is left. */
const bracketRound = <E>(group: number, round: number, left: E[]) =>
  left.length < 2
    ? []
    : pairings(group, round, deal(left, 2 ** (Math.ceil(Math.log2(left.length)) - 1)));

export const pointsFor = (position: number, sides: number): number =>
  sides > 2 ? 2 * (sides - position) : position === 0 ? 3 : 0;

/** The best first. */
export function byPoints<E>(entrants: E[], played: Pairing<E>[]): E[] {
  const points = new Map<E, number>();
  for (const {sides} of played) {
    for (const [i, side] of sides.entries())
      points.set(side, (points.get(side) ?? 0) + pointsFor(i, sides.length));
  }
  return [...entrants].sort((a, b) => (points.get(b) ?? 0) - (points.get(a) ?? 0));
}

function placeEach<E>(order: E[], place: Place<E>): void {
  for (const entrant of [...order].reverse()) place([entrant]);
}

/** Everybody plays every round, and the points decide. */
function league(
  countRounds: (entrants: number) => number,
  draw: <E>(entrants: E[], round: number, played: Pairing<E>[]) => Pairing<E>[],
): Format {
  return function* <E>(entrants: E[], place: Place<E>) {
    const played: Pairing<E>[] = [];
    for (let round = 1; round <= countRounds(entrants.length); round++) {
      const next = draw(entrants, round, played);
      yield next;
      played.push(...next);
    }
    placeEach(byPoints(entrants, played), place);
  };
}

const robinGroups = (entrants: number) => Math.ceil(entrants / ROBIN_GROUP);
const robinRounds = (size: number) => size - 1 + (size % 2);

/** One stays where it is, and the others circle round it. */
function robinRound<E>(members: E[], round: number): E[][] {
  const rounds = robinRounds(members.length);
  if (round > rounds) return [];
  const at = (step: number) => members[(round + step + rounds) % rounds] as E;
  const pairs = Array.from({length: (rounds - 1) / 2}, (_, i) => [at(i + 1), at(-i - 1)]);
  return members.length % 2 ? pairs : [[members.at(-1) as E, at(0)], ...pairs];
}

/** Each meets the next in the table whom they haven't met. */
function swissRound<E>(table: E[], played: Pairing<E>[]): E[][] {
  const haveMet = (a: E, b: E) => played.some(({sides}) => sides.includes(a) && sides.includes(b));
  const pairs: E[][] = [];
  while (table.length > 0) {
    const first = table.shift() as E;
    const next = Math.max(
      0,
      table.findIndex(other => !haveMet(first, other)),
    );
    pairs.push([first, ...table.splice(next, 1)]);
  }
  return pairs;
}

export const FORMATS = {
  *bracket(entrants, place) {
    let left = entrants;
    for (let round = 1; left.length > 1; round++) {
      const played = bracketRound(1, round, left);
      yield played;
      place(losers(played));
      left = winners(played);
    }
    place(left);
  },

  *doubleElimination<E>(entrants: E[], place: Place<E>) {
    let upper = entrants;
    let lower: E[] = [];
    let lowerRound = 0;
    for (let round = 1; upper.length > 1 || lower.length > 1; round++) {
      const above = bracketRound(1, round, upper);
      const below =
        lower.length > 1 ? pairings(2, ++lowerRound, deal(lower, Math.ceil(lower.length / 2))) : [];
      yield [...above, ...below];
      if (below.length) place(losers(below));
      lower = [...(below.length ? winners(below) : lower), ...losers(above)];
      if (above.length) upper = winners(above);
    }
    const final = {group: 3, round: 1, sides: [...upper, ...lower]};
    yield [final];
    placeEach(final.sides, place);
  },

  roundRobin: league(
    count => robinRounds(Math.ceil(count / robinGroups(count))),
    (entrants, round) =>
      deal(entrants, robinGroups(entrants.length)).flatMap((members, i) =>
        pairings(i + 1, round, robinRound(members, round)),
      ),
  ),

  swiss: league(
    count => Math.ceil(Math.log2(count)),
    (entrants, round, played) => pairings(1, round, swissRound(byPoints(entrants, played), played)),
  ),

  *stage(entrants, place) {
    let left = entrants;
    let round = 1;
    for (; left.length > LOBBY; round++) {
      const advancing = LOBBY / 2;
      const played = deal(left, Math.ceil(left.length / LOBBY)).map(sides => ({
        group: 1,
        round,
        sides,
        advancing,
      }));
      yield played;
      place(played.flatMap(({sides}) => sides.slice(advancing)));
      left = played.flatMap(({sides}) => sides.slice(0, advancing));
    }
    const final = {group: 1, round, sides: [...left]};
    yield [final];
    placeEach(final.sides, place);
  },

  ffaLeague: league(
    () => LEAGUE_ROUNDS,
    (entrants, round, played) =>
      pairings(1, round, deal(byPoints(entrants, played), Math.ceil(entrants.length / LOBBY))),
  ),
} satisfies Record<string, Format>;

export type FormatName = keyof typeof FORMATS;

export const run = <E>(name: FormatName, entrants: E[], place: Place<E>) =>
  (FORMATS[name] as Format)(entrants, place);

/** What so many will play, whoever wins. */
export function plan(name: FormatName, count: number): Pairing<number>[][] {
  return [...run(name, [...Array(Math.max(2, count)).keys()], () => {})];
}
