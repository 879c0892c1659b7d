/*
 * Reads users and their fields from the store. Field selectors are derived from `selectUser` and
 * take a `userId`, and game selectors add a `gameId`. Lookups by nickname or user type search
 * through all stored users instead. Nothing is loaded here, so a user whom no request has stored
 * yet is simply not found.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';

interface WithUserId {
  userId?: string;
}
interface UserGameArgs extends WithUserId {
  gameId?: string;
}
interface WithNickname {
  nickname?: string;
}

/**
 * Without the first check, a missing `userId` would match if there were no current user ID either.
 */
export const selectIsCurrentUser = (state: RootState, userId?: string): boolean =>
  Boolean(userId) && selectCurrentUserId(state) === userId;

export const selectUsers = (state: RootState) => state.users.entities;
export const selectUser = makeEntitySelector('users', 'userId');

const makeUserFieldSelector = makeRecordPropSelector(selectUser);

export const selectNickname = makeUserFieldSelector('nickname');
export const selectAvatar = makeUserFieldSelector('avatar');
export const selectCoverImageUrl = makeUserFieldSelector('coverImageUrl');
export const selectCountry = makeUserFieldSelector('country');
export const selectIsVerified = makeUserFieldSelector('verified');
export const selectGames = makeUserFieldSelector('games');
export const selectFriendsIds = makeUserFieldSelector('friendsIds');
/**
 * Returns `steamId64`, not the separate field `steamId`.
 */
export const selectSteamId = makeUserFieldSelector('steamId64');

export const selectGame = (state: RootState, props: UserGameArgs) =>
  getOwn(selectGames(state, props), props.gameId);
/**
 * Built on `selectGame`, so this selector and the next one need both `userId` and `gameId`.
 */
export const selectGameSkillLevel = makeRecordPropSelector(selectGame)('skillLevel');
export const selectGameRegion = makeRecordPropSelector(selectGame)('region');

/**
 * Searches the list of `userId`, not that of `otherUserId`. The result is also false if that user
 * or their list isn't stored.
 */
export const selectIsFriendsWith = (state: RootState, props: WithUserId & {otherUserId: string}) =>
  selectFriendsIds(state, props)?.includes(props.otherUserId) ?? false;

/**
 * `streaming` is required in `User`, so only the user can be missing.
 */
export const selectTwitchId = (state: RootState, user: WithUserId) =>
  selectUser(state, user)?.streaming.twitchId;

const makeSocialUrlSelector = (network: string) => (state: RootState, user: WithUserId) =>
  selectUser(state, user)?.socials?.[network]?.value;
export const selectFacebookUrl = makeSocialUrlSelector('facebook');
export const selectTwitterUrl = makeSocialUrlSelector('twitter');
export const selectYoutubeUrl = makeSocialUrlSelector('youtube');

/**
 * Compares exactly, so 'oona' doesn't find 'Oona'.
 */
export const selectUserByNickname = (state: RootState, {nickname}: WithNickname) =>
  Object.values(selectUsers(state)).find(user => user.nickname === nickname);

const makeFirstUserOfTypeSelector = (type: string) => (state: RootState) =>
  Object.values(selectUsers(state)).find(user => user.userType === type);
export const selectGuestUser = makeFirstUserOfTypeSelector('guest');
export const selectRegularUser = makeFirstUserOfTypeSelector('user');

/** Returns the ID of the user's featured game (`flag`), or else of their first game. */
export function selectUserFeaturedGame(state: RootState, args: WithNickname): string | undefined {
  // For an unknown nickname, both values are undefined, and so is the result.
  const {games, flag} = selectUserByNickname(state, args) ?? {};
  // With the games cs2 and dota2, the flag dota2 is returned as it is, but the flag lol gives cs2,
  // because lol isn't among the games.
  return getOwn(games, flag) ? flag : Object.keys(games ?? {})[0];
}

/** Creates a selector for the user's games. The featured game comes first. */
export const createSelectSortedGamesByFeatured = () =>
  createSelector([selectGames, makeUserFieldSelector('flag')], (games, flag) => {
    const featured = getOwn(games, flag);
    // A key keeps the place where it was first written, so the spread doesn't move the featured
    // game back. With the games a and b and the flag b, the order becomes b, a.
    return flag && featured ? {[flag]: featured, ...games} : games;
  });
