import {toLatinDigits} from '#/core/toLatinDigits';
import type {Scores} from '#/matchmaking/data/match/types';

/** The entered scores by round. A round without scores is undefined. */
export type TypedRounds = (Scores | undefined)[];

export const SIDES = ['faction1', 'faction2'] as const;
export type ScoreSide = (typeof SIDES)[number];

/**
 * Replaces one score with the entered text, and returns the new rounds. If the text contains
 * anything but digits, the rounds stay unchanged.
 */
export function setRoundScore(
  rounds: TypedRounds,
  roundIndex: number,
  side: ScoreSide,
  input: string,
): TypedRounds {
  const text = toLatinDigits(input);
  if (!/^\d*$/.test(text)) return rounds;
  const {[side]: _, ...otherScores} = rounds[roundIndex] ?? {};
  const scores = text ? {...otherScores, [side]: {score: Number(text)}} : otherScores;
  return Array.from({length: Math.max(rounds.length, roundIndex + 1)}, (_, i) =>
    i === roundIndex ? scores : rounds[i],
  );
}

const countScores = (round?: Scores) =>
  SIDES.filter(side => round?.[side]?.score !== undefined).length;

function getHigherSide(first?: number, second?: number): ScoreSide | undefined {
  if (first === undefined || second === undefined || first === second) return undefined;
  return first > second ? 'faction1' : 'faction2';
}

/**
 * Returns the side that is ahead and has won enough rounds. Tied and incomplete rounds count for
 * neither side.
 */
export function findWinner(rounds: TypedRounds, winsNeeded?: number): ScoreSide | undefined {
  const winners = rounds.map(round =>
    getHigherSide(round?.faction1?.score, round?.faction2?.score),
  );
  const wins = (side: ScoreSide) => winners.filter(winner => winner === side).length;
  const leader = getHigherSide(wins('faction1'), wins('faction2'));
  return leader && winsNeeded && wins(leader) >= winsNeeded ? leader : undefined;
}

/** Whether only one of the two scores has been entered. */
export const isPartlyFilled = (round?: Scores): boolean => countScores(round) === 1;

export const removeEmptyRounds = (rounds: TypedRounds): Scores[] =>
  rounds.filter((round): round is Scores => countScores(round) > 0);
