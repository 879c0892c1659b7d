import {HttpError} from '../http';
import {SIDES, type Side} from './captainPick';

export interface Round {
  factions: Record<string, {score: number}>;
  winner?: string;
}

/** The result that the captains report, for games that don't report results themselves. */
export interface ManualResult {
  /** The sides that agree with the result. The first one has proposed it. */
  agrees: Side[];
  results: Round[];
  endTime: string | null;
}

export const NO_PROPOSAL: ManualResult = {agrees: [], results: [], endTime: null};

/** Creates a round from the teams' scores. A round that ends in a tie has no winner. */
export function createRound(scores: number[]): Round {
  const highestScore = Math.max(...scores);
  const isTie = scores.filter(score => score === highestScore).length > 1;
  return {
    factions: Object.fromEntries(scores.map((score, i) => [`faction${i + 1}`, {score}])),
    ...(!isTie && {winner: `faction${scores.indexOf(highestScore) + 1}`}),
  };
}

/** Returns how many rounds each side has won. For a free-for-all, returns its only round. */
export function summarizeRounds(rounds: Round[]): Round {
  const [firstRound] = rounds;
  const isFfa = firstRound && Object.keys(firstRound.factions).length > SIDES.length;
  if (isFfa) return firstRound;
  return createRound(SIDES.map(side => rounds.filter(({winner}) => winner === side).length));
}

export const getRoundsToWin = (bestOf: number): number => Math.floor(bestOf / 2) + 1;

/** Parses the rounds that a captain has reported. Throws an error if neither side has won. */
export function parseProposal(body: unknown, bestOf: number): Round[] {
  const error = new HttpError(400, 'invalid_result', 'These scores decide no match');
  if (!Array.isArray(body) || body.length > bestOf) throw error;
  const rounds = body.map(round => {
    const scores = SIDES.map(side => round?.[side]?.score);
    if (!scores.every(score => Number.isInteger(score) && score >= 0)) throw error;
    return createRound(scores);
  });
  const hasWon = (side: Side) =>
    rounds.filter(({winner}) => winner === side).length >= getRoundsToWin(bestOf);
  if (!SIDES.some(hasWon)) throw error;
  return rounds;
}
