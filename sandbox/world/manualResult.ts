import {HttpError} from '../http';
import {SIDES, type Side} from './captainPick';

export interface Round {
  factions: Record<string, {score: number}>;
  winner?: string;
}

/** What the captains have told of a match that can't report its own result. */
export interface ManualResult {
  /** The first has proposed it. */
  agrees: Side[];
  results: Round[];
  endTime: string | null;
}

export const NO_PROPOSAL: ManualResult = {agrees: [], results: [], endTime: null};

/** The scores are in the order of the teams. */
export function createRound(scores: number[]): Round {
  const highestScore = Math.max(...scores);
  const isTie = scores.filter(score => score === highestScore).length > 1;
  return {
    factions: Object.fromEntries(scores.map((score, i) => [`faction${i + 1}`, {score}])),
    ...(!isTie && {winner: `faction${scores.indexOf(highestScore) + 1}`}),
  };
}

/** How many rounds each of two sides has won, be it one alone. A free-for-all has its points. */
export const summarizeRounds = (rounds: Round[]): Round =>
  rounds[0] && Object.keys(rounds[0].factions).length > SIDES.length
    ? rounds[0]
    : createRound(SIDES.map(side => rounds.filter(({winner}) => winner === side).length));

export const getRoundsToWin = (bestOf: number): number => Math.floor(bestOf / 2) + 1;

/** The rounds that a captain has sent, if they decide the match. */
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
