import {weakMapMemoize} from '@reduxjs/toolkit';
import {
  type FactionKey,
  type Match,
  MatchState,
  type ResultSummary,
  type Results,
  type RoundResult,
  type Scores,
  type Teams,
} from './types';

/** A shared constant, because a new object for each call would cause unnecessary renders. */
export const NO_SCORES: Scores = {faction1: {score: 0}, faction2: {score: 0}};

export const getRounds = (results?: Results | null): RoundResult[] | undefined =>
  Array.isArray(results) ? results : undefined;

/** Returns the final result if the match is finished, otherwise the result of the latest round. */
export function getCurrentResult(match: Match): RoundResult | undefined {
  if (match.state === MatchState.Finished) return match.summaryResults ?? undefined;
  return match.state && getRounds(match.results)?.at(-1);
}

export function countWins(rounds: readonly RoundResult[]): Scores {
  const scores = {faction1: {score: 0}, faction2: {score: 0}};
  for (const {factions, winner} of rounds) {
    if (factions && (winner === 'faction1' || winner === 'faction2')) scores[winner].score += 1;
  }
  return scores;
}

const getSummaryScores = ({score}: ResultSummary): Scores =>
  score?.faction1 == null || score.faction2 == null
    ? NO_SCORES
    : {faction1: {score: score.faction1}, faction2: {score: score.faction2}};

/** Creates the result of the match from the reported rounds. The second faction wins a tie. */
export const summarizeManualResult = weakMapMemoize((results: Results): RoundResult => {
  if (!Array.isArray(results)) return {winner: results.winner, factions: getSummaryScores(results)};
  const factions = countWins(results);
  const isFirstAhead = (factions.faction1?.score ?? 0) > (factions.faction2?.score ?? 0);
  return {winner: isFirstAhead ? 'faction1' : 'faction2', factions};
});

export function getWinnerNamesByRound(results?: Results | null, teams?: Teams | null) {
  const rounds = getRounds(results);
  if (!rounds || !teams) return undefined;
  const names: Record<number, string> = {};
  for (const [i, {winner}] of rounds.entries()) {
    const name = winner && teams[winner]?.name;
    if (name) names[i + 1] = name;
  }
  return names;
}

/**
 * Returns how many rounds each faction has won, and the overall winner. In a tie, the faction that
 * reached its number of wins first is the overall winner. Rounds without a winner are counted under
 * an empty key. If this key has the most rounds, there is no overall winner.
 */
export function selectWinnerForMatch(match?: Match) {
  const rounds = getRounds(match?.results);
  if (!rounds?.length) return undefined;
  const wins: Record<FactionKey, number> = {};
  let leader = rounds[0]?.winner ?? '';
  for (const {winner = ''} of rounds) {
    const count = (wins[winner] ?? 0) + 1;
    wins[winner] = count;
    if (count > (wins[leader] ?? 0)) leader = winner;
  }
  return {wins, overallWinner: leader || undefined};
}

const SCORED_STATES: readonly (MatchState | undefined)[] = [
  MatchState.Finished,
  MatchState.Ongoing,
  MatchState.ManualResult,
];

/**
 * Returns how many rounds each team has won. While a match is ongoing, or if it has only one round,
 * returns the score of the latest round instead.
 */
export const getTeamScores = weakMapMemoize(
  (results?: Results | null, state?: MatchState): Scores => {
    if (!results) return NO_SCORES;
    if (!Array.isArray(results)) return getSummaryScores(results);
    if (!SCORED_STATES.includes(state)) return NO_SCORES;
    if (results.length > 1 && state !== MatchState.Ongoing) return countWins(results);
    const {faction1, faction2} = results.at(-1)?.factions ?? {};
    return faction1 && faction2 ? {faction1, faction2} : NO_SCORES;
  },
);
