import type {RootState} from '#/app/rootReducer';

interface WithGameId {
  gameId: string;
}

/** Returns the user's profiles in all connected games, by game ID. */
export const selectConnectedGames = (state: RootState) => state.session?.games;

const selectProfile = (state: RootState, gameId: string) => selectConnectedGames(state)?.[gameId];

export const selectCurrentUserGameRegion = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.region;
export const selectCurrentUserGameName = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.game_name;
export const selectCurrentUserGameTags = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.tags;
/** Whether the user has typed in the name of the game account instead of linking the account. */
export const selectIsCurrentUserGameManualTagged = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.tags?.includes('manual');
/** Whether the user must run the anti-cheat client to play this game. */
export const selectIsCurrentUserAcReqTagged = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.tags?.includes('ac_req');

export const selectSkillLevel = (state: RootState, gameId: string) =>
  selectProfile(state, gameId)?.skill_level;
export const selectElo = (state: RootState, gameId: string) =>
  selectProfile(state, gameId)?.zelvan_elo;

export function selectHasConnectedGames(state: RootState): boolean | undefined {
  if (!state.session) return undefined;
  return Object.keys(selectConnectedGames(state) ?? {}).length > 0;
}

/** Whether the user has connected this game. Undefined if the user has no connected games. */
export const selectHasGameRegistered = (state: RootState, gameId: string) =>
  selectHasConnectedGames(state) ? Boolean(selectProfile(state, gameId)) : undefined;

export const selectIsPlatformRegistered = (state: RootState, platform: string): boolean =>
  Boolean(state.session?.platforms?.[platform]);
