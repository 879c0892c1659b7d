import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserAvatar, selectCurrentUserNickname} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {
  makeRecordExistsSelector,
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';
import * as summaries from '#/users/data/summaries/selectors';
import {selectIsCurrentUser} from '#/users/data/user/selectors';
import type {WithUserId} from '../ids';
import type {VCards} from './types';

export const selectVCards = makeRecordsSelector('vCards');
export const selectVCard = makeRecordSelector('vCards', 'userId');

const createFieldSelector = makeRecordPropSelector(selectVCard);
// The fields of a vCard have short names: nickname, avatar and availability.
const selectCardNickname = createFieldSelector('n');
const selectCardAvatar = createFieldSelector('a');
export const selectShow = createFieldSelector('h');

/**
 * Whether the user's vCard is loaded. Without a nickname, the record doesn't count, because it
 * might contain only an availability.
 */
export const selectHasVCard = (state: RootState, props: WithUserId): boolean =>
  Boolean(selectCardNickname(state, props));

/**
 * Returns a user's nickname. The current user's nickname comes from the account, because the vCard
 * isn't reloaded after the user has changed the nickname. If another user's vCard is missing, the
 * nickname comes from the platform's user summary.
 */
export const selectNickname = (state: RootState, user: Partial<WithUserId>): string | undefined =>
  (selectIsCurrentUser(state, user.userId) && selectCurrentUserNickname(state)) ||
  selectCardNickname(state, user) ||
  summaries.selectNickname(state, user) ||
  undefined;

export function selectAvatar(state: RootState, user: WithUserId): string | undefined {
  const ownAvatar = selectIsCurrentUser(state, user.userId)
    ? selectCurrentUserAvatar(state)
    : undefined;
  // If the current user's avatar is null, don't use the vCard, because it might still contain the
  // avatar that the user has removed.
  if (ownAvatar !== undefined) return ownAvatar;
  return selectHasVCard(state, user)
    ? selectCardAvatar(state, user)
    : (summaries.selectAvatar(state, user) ?? undefined);
}

/** Returns a function that finds a user's nickname. For the current user, use `selectNickname`. */
export const selectFindNickname = createSelector(
  [selectVCards, summaries.selectUserSummaries],
  (vCards, userSummaries) => (userId: string) =>
    getOwn(vCards, userId)?.n || getOwn(userSummaries, userId)?.nickname || undefined,
);

export const selectFetchingVCards = makeRecordsSelector('vCardsRequests');
export const selectFetchingVCard = makeRecordSelector('vCardsRequests', 'userId');

export const findUserByNickname = (vCards: VCards, nickname: string): string | undefined =>
  Object.keys(vCards).find(userId => vCards[userId]?.n === nickname);

export const makeSelectUserIdByNickname = () =>
  createSelector(
    [selectVCards, (_: RootState, {nickname}: {nickname: string}) => nickname],
    findUserByNickname,
  );

export const selectChatPresences = makeRecordsSelector('chatPresences');
export const selectIsUserOnline = makeRecordExistsSelector(
  makeRecordSelector('chatPresences', 'userId'),
);
