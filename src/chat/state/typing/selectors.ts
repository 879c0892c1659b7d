import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeRecordSelector} from '#/core/store/recordStoreHelpers';
import {selectFindNickname} from '../vCards/selectors';

export const selectComposingByChannel = makeRecordSelector('composing', 'channelId');

/** Selects the ids of the other users who are typing in a channel. */
export const makeSelectOthersComposingInChannel = () =>
  createStableSelector(
    [selectComposingByChannel, selectCurrentUserId],
    (userIds, currentUserId) => userIds?.filter(userId => userId !== currentUserId) ?? [],
  );

/** Selects the nickname of each user who is typing, or undefined if the vCard isn't loaded. */
export const makeSelectOthersComposingInChannelNicknames = () =>
  createStableSelector(
    [makeSelectOthersComposingInChannel(), selectFindNickname],
    (userIds, findNickname) => userIds.map(findNickname),
  );
