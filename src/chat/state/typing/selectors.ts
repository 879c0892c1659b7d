import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeRecordSelector} from '#/core/store/recordStoreHelpers';
import {selectFindNickname} from '../vCards/selectors';

export const selectComposingByChannel = makeRecordSelector('composing', 'channelId');

export const makeSelectOthersComposingInChannel = () =>
  createStableSelector(
    [selectComposingByChannel, selectCurrentUserId],
    (userIds, currentUserId) => userIds?.filter(userId => userId !== currentUserId) ?? [],
  );

/** A typist whose card isn't loaded has no nickname, and still counts. */
export const makeSelectOthersComposingInChannelNicknames = () =>
  createStableSelector(
    [makeSelectOthersComposingInChannel(), selectFindNickname],
    (userIds, findNickname) => userIds.map(findNickname),
  );
