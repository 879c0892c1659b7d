import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {GameModeType} from '#/games/data/modes/types';
import {findFactionKeyForUser} from '#/matchmaking/data/match/factions';
import type {MatchHistory} from '../types';
import {makeUserMatchHistoryId} from './slices';

/** A match in somebody's history. A list that was loaded by games has records of its own. */
export interface InHistory {
  userId: string;
  matchId: string;
  gameIds?: readonly string[];
}

export const selectMatch = (state: RootState, {userId, matchId, gameIds}: InHistory) =>
  getOwn(state.userMatchHistory.entities, makeUserMatchHistoryId(userId, matchId, gameIds));

/** Reads a match as it was for the user, who played in the faction `side`, if in any. */
const select =
  <T>(read: (match: MatchHistory, side: string | undefined, userId: string) => T) =>
  (state: RootState, args: InHistory): T | undefined => {
    const match = selectMatch(state, args);
    return match && read(match, findFactionKeyForUser(match.teams, args.userId), args.userId);
  };

const isFfa = ({gameModeType}: MatchHistory) => gameModeType === GameModeType.Ffa;
const firstResultOf = ({results}: MatchHistory, side?: string) =>
  getOwn(results?.[0]?.factions, side);
const nameOf = ({teams}: MatchHistory, side?: string) => getOwn(teams, side)?.name;

function opponentOf(match: MatchHistory, side?: string): string | undefined {
  if (!side || isFfa(match)) return undefined;
  return side === 'faction1' ? match.faction2Nickname : match.faction1Nickname;
}

export const selectTeams = select(match => match.teams);
export const selectGame = select(match => match.game);
export const selectState = select(match => match.state);
export const selectGameModeLabel = select(match => match.gameModeLabel);
export const selectResults = select(match => match.results);
export const selectGameModeType = select(match => match.gameModeType);
export const selectWinner = select(match => match.winner);
export const selectIsFfa = select(isFfa);
export const selectIsBestOfOne = select(match => match.results?.length === 1);

export const selectUserFactionId = select((_, side) => side);
export const selectUserFactionName = select(nameOf);
export const selectOpponentFactionNickname = select(opponentOf);
export const selectMatchTitle = select((match, side) =>
  (isFfa(match) ? nameOf : opponentOf)(match, side),
);

export const selectFirstResultForUser = select(firstResultOf);
export const selectUserPlacement = select((match, side) => firstResultOf(match, side)?.score);
export const selectUserKills = select(
  (match, side, userId) =>
    firstResultOf(match, side)?.players?.find(({id}) => id === userId)?.data?.kills,
);

/** Whoever is on no side has neither won nor lost, and so has everybody where no side has won. */
export const selectWinLoss = select((match, side) => {
  if (!side) return undefined;
  if (isFfa(match)) return 'NotApplicable';
  if (!getOwn(match.teams, match.winner)) return undefined;
  return match.winner === side ? 'W' : 'L';
});
