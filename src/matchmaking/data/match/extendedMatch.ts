import {weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {type MergedGame, mergeGame} from '#/games/data/config/legacySelectors';
import {selectGamesEntities} from '#/games/data/config/selectors';
import {GameModeType} from '#/games/data/modes/types';
import {selectMatch, selectMatches} from './byIdSelectors';
import {getFactions, isUserInFaction} from './factions';
import {type Match, MatchState, type Teams} from './types';

export interface ExtendedMatch extends Match {
  /** Only for a game that the configuration knows. */
  gameData?: {short_label?: string};
  /** Only where there is exactly one other team. */
  opponentTeamName?: string;
}

/** The name of the team that the user doesn't play in. */
function getOpponentName({faction1, faction2}: Teams, userId: string): string | undefined {
  if (!faction1 || !faction2) return undefined;
  return (isUserInFaction(userId, faction1) ? faction2 : faction1).name;
}

/** A match as one player sees it. */
export const createExtendedMatch = weakMapMemoize(
  (match: Match, userId?: string, game?: MergedGame): ExtendedMatch => {
    const opponentTeamName =
      userId && match.teams && match.gameModeType === GameModeType.TwoFactions
        ? getOpponentName(match.teams, userId)
        : undefined;
    return {
      ...match,
      ...(game && {gameData: {short_label: game.shortLabel}}),
      ...(opponentTeamName !== undefined && {opponentTeamName}),
    };
  },
);

export const selectMatchesByState = createStableSelector(
  [
    selectMatches,
    selectCurrentUserId,
    selectGamesEntities,
    (_: RootState, matchState: MatchState) => matchState,
  ],
  (matches, userId, games, matchState) =>
    Object.values(matches)
      .filter(({state}) => state === matchState)
      .map(match => createExtendedMatch(match, userId, mergeGame(getOwn(games, match.game)))),
);

export const selectFirstOngoingMatch = (state: RootState): ExtendedMatch | undefined =>
  selectMatchesByState(state, MatchState.Ongoing)[0];

export function selectOngoingMatchUserFaction(state: RootState) {
  const userId = selectCurrentUserId(state);
  if (!userId) return undefined;
  return getFactions(selectFirstOngoingMatch(state)?.teams).find(faction =>
    isUserInFaction(userId, faction),
  );
}

export function selectOpponentTeamName(state: RootState, matchId?: string): string {
  const userId = selectCurrentUserId(state);
  const teams = selectMatch(state, matchId)?.teams;
  return (userId && teams && getOpponentName(teams, userId)) || '';
}
