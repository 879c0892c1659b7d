import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {MatchState} from '#/matchmaking/data/match/types';
import {getUserMatchKey} from './slice';
import type {UserMatch} from './types';

interface MatchUserArgs {
  matchId: string;
  userId: string;
}

interface WithGameId {
  gameId: string;
}

/** Whether the player takes part in a match that has passed the check-in and isn't over yet. */
export const isLiveMatch = ({playing, state}: UserMatch): boolean =>
  Boolean(playing) && isMatchStateIn(GROUP_STATES.LIVE_STATES, state);

export const selectAllUserMatches = (state: RootState) => state.userMatches.entities;

export const selectUserMatch = (
  state: RootState,
  {userId, matchId}: MatchUserArgs,
): UserMatch | undefined => selectAllUserMatches(state)[getUserMatchKey(userId, matchId)];

export const selectUserMatchStatus = (state: RootState, args: MatchUserArgs) =>
  selectUserMatch(state, args)?.status;
export const selectUserMatchState = (state: RootState, args: MatchUserArgs) =>
  selectUserMatch(state, args)?.state;

export const selectAllUserMatchesByState = createSelector(
  [selectAllUserMatches, (_: RootState, args: {matchState: MatchState}) => args.matchState],
  (allMatches, matchState) => Object.values(allMatches).filter(({state}) => state === matchState),
);

/**
 * Returns the first live match of this game. "All" means that the stored matches of all users are
 * searched, not only those of the signed-in user.
 */
export const selectAllMatchesLivePlayingByGame = (state: RootState, {gameId}: WithGameId) =>
  Object.values(selectAllUserMatches(state)).find(
    match => isLiveMatch(match) && match.game === gameId,
  );

/**
 * Returns true if there is a live match of this game and its state is one of `matchStates`.
 * Otherwise returns undefined.
 */
export const selectUserMatchIsSomeStatesByGame = (
  state: RootState,
  {gameId, matchStates}: WithGameId & {matchStates: readonly MatchState[]},
): true | undefined => {
  const liveMatch = selectAllMatchesLivePlayingByGame(state, {gameId});
  return isMatchStateIn(matchStates, liveMatch?.state) || undefined;
};

export const selectUserMatchIsConnectableByGame = (state: RootState, {gameId}: WithGameId) =>
  selectUserMatchIsSomeStatesByGame(state, {gameId, matchStates: GROUP_STATES.CONNECTABLE_STATES});

export const createSelectOngoingPlayingMatch = () => (state: RootState) =>
  Object.values(selectAllUserMatches(state)).find(
    match => match.state === MatchState.Ongoing && match.playing === true,
  );
