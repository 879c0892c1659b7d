import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectPendingFriendRequests} from '#/auth/currentUser/friends';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {getOwn} from '#/core/records';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {getServerError} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {LoadingState} from '#/ui/async/loadingState';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {
  useAcceptFriendRequests,
  useCreateFriendRequest,
  useRejectFriendRequests,
} from '#/users/data/friendRequests/hooks';
import {useGetRecommendedFriends} from '#/users/data/recommendations/hooks';
import {type Person, toPeople} from './people';

/** Friends and pending requests stand in the session. All who refresh them share one request. */
export const useFriendsRefresh = (): LoadingState => useSessionRefresh('session_friends');

export const useSuggestedFriends = (isWanted = true): Person[] =>
  toPeople(
    useGetRecommendedFriends(() => requireArg(isWanted && {}), {pagination: {pageSize: 3}}).data,
  );

const REFUSALS = {
  freq_br1: sharedMessages.friendRequestsLimitReached,
  freq_br2: sharedMessages.friendsLimitReached,
  freq_br3: sharedMessages.friendRequestsErrorNoCommonGames,
};

export const getError = (code: string) => ({
  code,
  description: getOwn(REFUSALS, code) ?? sharedMessages.errorOccurredOperation,
});

/** Asks somebody to be a friend, or accepts who has asked, and says why when the service refuses. */
export function useAddFriend() {
  const {formatMessage} = useIntl();
  const {showFailure} = useResultToasts();
  const currentUserId = useAppSelector(selectCurrentUserId);
  const askedBy = useAppSelector(selectPendingFriendRequests);
  const asking = useCreateFriendRequest();
  const accepting = useAcceptFriendRequests();
  return (userId: string): void => {
    if (!currentUserId) return;
    const adding = askedBy?.includes(userId)
      ? accepting.dispatchAndWait({userId: currentUserId, requestIds: [userId]})
      : asking.dispatchAndWait({currentUserId, userIds: [userId]});
    adding.catch(error => {
      const code = getServerError(error)?.code;
      if (code) showFailure(formatMessage(getError(code).description));
    });
  };
}

/** The two answers to the requests of these users. */
export function useFriendRequestAnswers(requestIds: string[]) {
  const userId = useAppSelector(selectCurrentUserId);
  const accepting = useAcceptFriendRequests();
  const rejecting = useRejectFriendRequests();
  const args = () => ({userId: requireArg(userId), requestIds});
  return {
    accept: () => void accepting.dispatchRequest(args),
    reject: () => void rejecting.dispatchRequest(args),
    isAccepting: accepting.isLoading,
    isRejecting: rejecting.isLoading,
  };
}
