import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {GameModeType} from '#/games/data/modes/types';
import {findFactionKeyForUser} from '#/matchmaking/data/match/factions';
import type {MatchHistory} from '../types';
import {makeUserMatchHistoryId} from './slices';

/**
 * Identifies a match in a user's history. The store has a separate copy of the match for each game
 * filter, so `gameIds` must be the filter with which the history was loaded.
 */
export interface MatchInHistoryArgs {
  userId: string;
  matchId: string;
  gameIds?: readonly string[];
}

export const selectMatch = (state: RootState, {userId, matchId, gameIds}: MatchInHistoryArgs) =>
  getOwn(state.userMatchHistory.entities, makeUserMatchHistoryId(userId, matchId, gameIds));

/**
 * Creates a selector for a value of a match. `factionKey` is the user's side in the match, such as
 * "faction1", or undefined if the user isn't in the match.
 */
const makeMatchSelector =
  <T>(getValue: (match: MatchHistory, factionKey: string | undefined, userId: string) => T) =>
  (state: RootState, args: MatchInHistoryArgs): T | undefined => {
    const match = selectMatch(state, args);
    return match && getValue(match, findFactionKeyForUser(match.teams, args.userId), args.userId);
  };

const isFfa = ({gameModeType}: MatchHistory) => gameModeType === GameModeType.Ffa;
const getFirstResult = ({results}: MatchHistory, factionKey?: string) =>
  getOwn(results?.[0]?.factions, factionKey);
const getFactionName = ({teams}: MatchHistory, factionKey?: string) =>
  getOwn(teams, factionKey)?.name;

function getOpponentName(match: MatchHistory, factionKey?: string): string | undefined {
  if (!factionKey || isFfa(match)) return undefined;
  return factionKey === 'faction1' ? match.faction2Nickname : match.faction1Nickname;
}

export const selectTeams = makeMatchSelector(match => match.teams);
export const selectGame = makeMatchSelector(match => match.game);
export const selectState = makeMatchSelector(match => match.state);
export const selectGameModeLabel = makeMatchSelector(match => match.gameModeLabel);
export const selectResults = makeMatchSelector(match => match.results);
export const selectGameModeType = makeMatchSelector(match => match.gameModeType);
export const selectWinner = makeMatchSelector(match => match.winner);
export const selectIsFfa = makeMatchSelector(isFfa);
export const selectIsBestOfOne = makeMatchSelector(match => match.results?.length === 1);

export const selectUserFactionId = makeMatchSelector((_, factionKey) => factionKey);
export const selectUserFactionName = makeMatchSelector(getFactionName);
export const selectOpponentFactionNickname = makeMatchSelector(getOpponentName);
/** Selects the opponent's name or, in a free-for-all match, the name of the user's own faction. */
export const selectMatchTitle = makeMatchSelector((match, factionKey) =>
  (isFfa(match) ? getFactionName : getOpponentName)(match, factionKey),
);

export const selectFirstResultForUser = makeMatchSelector(getFirstResult);
export const selectUserPlacement = makeMatchSelector(
  (match, factionKey) => getFirstResult(match, factionKey)?.score,
);
export const selectUserKills = makeMatchSelector(
  (match, factionKey, userId) =>
    getFirstResult(match, factionKey)?.players?.find(({id}) => id === userId)?.data?.kills,
);

/**
 * Selects "W" if the user has won and "L" if the user has lost. Free-for-all matches have neither a
 * win nor a loss. The result is undefined if nobody has won the match, or if the user didn't take
 * part.
 */
export const selectWinLoss = makeMatchSelector((match, factionKey) => {
  if (!factionKey) return undefined;
  if (isFfa(match)) return 'NotApplicable';
  if (!getOwn(match.teams, match.winner)) return undefined;
  return match.winner === factionKey ? 'W' : 'L';
});
