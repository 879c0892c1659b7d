import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectPendingFriendRequests} from '#/auth/currentUser/friends';
import {useSessionRefresh} from '#/auth/session/useSessionRefresh';
import {getOwn} from '#/core/records';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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

/**
 * Refetches the session, which contains the friends and pending requests. All screens share one
 * request ID, so that they don't send the request twice.
 */
export const useFriendsRefresh = (): LoadingState => useSessionRefresh('session_friends');

/** Returns up to three recommended friends, or none while `isEnabled` is false. */
export const useSuggestedFriends = (isEnabled = true): Person[] =>
  toPeople(
    useGetRecommendedFriends(() => skipIfMissing(isEnabled && {}), {pagination: {pageSize: 3}})
      .data,
  );

const ERROR_MESSAGES = {
  freq_br1: sharedMessages.friendRequestsLimitReached,
  freq_br2: sharedMessages.friendsLimitReached,
  freq_br3: sharedMessages.friendRequestsErrorNoCommonGames,
};

export const getError = (code: string) => ({
  code,
  description: getOwn(ERROR_MESSAGES, code) ?? sharedMessages.errorOccurredOperation,
});

/**
 * Returns a function that sends a friend request, or accepts the other user's request if there is
 * one. Shows a toast if the server rejects this.
 */
export function useAddFriend() {
  const {formatMessage} = useIntl();
  const {showFailure} = useResultToasts();
  const currentUserId = useAppSelector(selectCurrentUserId);
  const incomingRequestIds = useAppSelector(selectPendingFriendRequests);
  const createRequest = useCreateFriendRequest();
  const acceptRequest = useAcceptFriendRequests();
  return (userId: string): void => {
    if (!currentUserId) return;
    const result = incomingRequestIds?.includes(userId)
      ? acceptRequest.dispatchAndWait({userId: currentUserId, requestIds: [userId]})
      : createRequest.dispatchAndWait({currentUserId, userIds: [userId]});
    result.catch(error => {
      const code = getServerError(error)?.code;
      if (code) showFailure(formatMessage(getError(code).description));
    });
  };
}

/** Returns functions that accept or reject the friend requests from these users. */
export function useAnswerFriendRequests(requestIds: string[]) {
  const userId = useAppSelector(selectCurrentUserId);
  const acceptRequest = useAcceptFriendRequests();
  const rejectRequest = useRejectFriendRequests();
  const getArgs = () => ({userId: skipIfMissing(userId), requestIds});
  return {
    accept: () => void acceptRequest.dispatchRequest(getArgs),
    reject: () => void rejectRequest.dispatchRequest(getArgs),
    isAccepting: acceptRequest.isLoading,
    isRejecting: rejectRequest.isLoading,
  };
}
