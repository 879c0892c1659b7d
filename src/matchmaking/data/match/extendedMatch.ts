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
  /** Missing if the app has no configuration for the game. */
  gameData?: {short_label?: string};
  /** Only set for matches between two teams. */
  opponentTeamName?: string;
}

/** Returns the name of the opposing team, or of `faction1` if the user plays in neither team. */
function getOpponentName({faction1, faction2}: Teams, userId: string): string | undefined {
  if (!faction1 || !faction2) return undefined;
  return (isUserInFaction(userId, faction1) ? faction2 : faction1).name;
}

/** Adds the game's label and the name of the user's opponent to a match. */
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

/**
 * Returns the stored matches whose state is `matchState`. `createExtendedMatch` adds more data to
 * each of them.
 */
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
