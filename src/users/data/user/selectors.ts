import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';

interface WithUserId {
  userId?: string;
}
interface InGame extends WithUserId {
  gameId?: string;
}
interface Named {
  nickname?: string;
}

export const selectIsCurrentUser = (state: RootState, userId?: string): boolean =>
  Boolean(userId) && selectCurrentUserId(state) === userId;

export const selectUsers = (state: RootState) => state.users.entities;
export const selectUser = makeEntitySelector('users', 'userId');

const field = makeRecordPropSelector(selectUser);

export const selectNickname = field('nickname');
export const selectAvatar = field('avatar');
export const selectCoverImageUrl = field('coverImageUrl');
export const selectCountry = field('country');
export const selectIsVerified = field('verified');
export const selectGames = field('games');
export const selectFriendsIds = field('friendsIds');
export const selectSteamId = field('steamId64');

export const selectGame = (state: RootState, props: InGame) =>
  getOwn(selectGames(state, props), props.gameId);
export const selectGameSkillLevel = makeRecordPropSelector(selectGame)('skillLevel');
export const selectGameRegion = makeRecordPropSelector(selectGame)('region');

export const selectIsFriendsWith = (state: RootState, props: WithUserId & {otherUserId: string}) =>
  selectFriendsIds(state, props)?.includes(props.otherUserId) ?? false;

export const selectTwitchId = (state: RootState, user: WithUserId) =>
  selectUser(state, user)?.streaming.twitchId;

const link = (network: string) => (state: RootState, user: WithUserId) =>
  selectUser(state, user)?.socials?.[network]?.value;
export const selectFacebookUrl = link('facebook');
export const selectTwitterUrl = link('twitter');
export const selectYoutubeUrl = link('youtube');

export const selectUserByNickname = (state: RootState, {nickname}: Named) =>
  Object.values(selectUsers(state)).find(user => user.nickname === nickname);

const firstOfType = (type: string) => (state: RootState) =>
  Object.values(selectUsers(state)).find(user => user.userType === type);
export const selectGuestUser = firstOfType('guest');
export const selectRegularUser = firstOfType('user');

export function selectUserFeaturedGame(state: RootState, named: Named): string | undefined {
  const {games, flag} = selectUserByNickname(state, named) ?? {};
  return getOwn(games, flag) ? flag : Object.keys(games ?? {})[0];
}

/** The user's games, the featured one first. */
export const createSelectSortedGamesByFeatured = () =>
  createSelector([selectGames, field('flag')], (games, flag) => {
    const featured = getOwn(games, flag);
    return flag && featured ? {[flag]: featured, ...games} : games;
  });
