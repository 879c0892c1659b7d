import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {
  makeRecordExistsSelector,
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';
import type {OfUser} from '../ids';
import type {VCards} from './types';

export const selectVCards = makeRecordsSelector('vCards');
export const selectVCard = makeRecordSelector('vCards', 'userId');

const field = makeRecordPropSelector(selectVCard);
export const selectNickname = field('n');
export const selectAvatar = field('a');
export const selectShow = field('h');

/** A presence may have left a card that holds an availability and nothing else. */
export const selectHasVCard = (state: RootState, props: OfUser): boolean =>
  selectNickname(state, props) !== undefined;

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
