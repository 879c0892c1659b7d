import type {RootState} from '#/app/rootReducer';

interface WithGameId {
  gameId: string;
}

/** The user's account in each game that is connected, by game id. */
export const selectConnectedGames = (state: RootState) => state.session?.games;

const selectProfile = (state: RootState, gameId: string) => selectConnectedGames(state)?.[gameId];

export const selectCurrentUserGameRegion = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.region;
export const selectCurrentUserGameName = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.game_name;
export const selectCurrentUserGameTags = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.tags;
/** The account was entered by hand. */
export const selectIsCurrentUserGameManualTagged = (state: RootState, {gameId}: WithGameId) =>
  selectProfile(state, gameId)?.tags?.includes('manual');
/** The account has to play with the anti-cheat client. */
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

/** Nothing for a user without any game: that is to be told apart from lacking this one. */
export const selectHasGameRegistered = (state: RootState, gameId: string) =>
  selectHasConnectedGames(state) ? Boolean(selectProfile(state, gameId)) : undefined;

export const selectIsPlatformRegistered = (state: RootState, platform: string): boolean =>
  Boolean(state.session?.platforms?.[platform]);
