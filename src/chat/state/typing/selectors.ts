import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeRecordSelector} from '#/core/store/recordStoreHelpers';
import {selectVCards} from '../vCards/selectors';

export const selectComposingByChannel = makeRecordSelector('composing', 'channelId');

export const makeSelectOthersComposingInChannel = () =>
  createStableSelector(
    [selectComposingByChannel, selectCurrentUserId],
    (userIds, me) => userIds?.filter(userId => userId !== me) ?? [],
  );

/** A typist whose card isn't loaded has no nickname, and still counts. */
export const makeSelectOthersComposingInChannelNicknames = () =>
  createStableSelector([makeSelectOthersComposingInChannel(), selectVCards], (userIds, vCards) =>
    userIds.map(userId => getOwn(vCards, userId)?.n),
  );
