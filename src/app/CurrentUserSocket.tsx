import {selectCurrentUserId} from '#/auth/currentUser/account';
import type {SocketActionCreator} from '#/auth/realtime/socketActions';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {useAppSelector} from '#/core/store/hooks';
import {
  userAccountOperationFailed,
  userAccountOperationSuccess,
} from '#/games/data/accounts/events';
import {hubUserLeft} from '#/hubs/data/memberships/events';
import {
  userMatchCheckinUpdated,
  userMatchPrivateUpdated,
  userMatchRescheduled,
  userMatchResultAgreed,
  userMatchResultProposed,
  userMatchResultRejected,
} from '#/matchmaking/data/match/events';
import {userQueueSubscribed, userQueueUnsubscribed} from '#/matchmaking/data/queues/events';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {membershipPaused, membershipsUpdated} from '#/missions/data/memberships/events';
import {activityUnreadCountEvent} from '#/shell/activity/events';
import {
  championshipJoinQueueJoined,
  championshipJoinQueueLeft,
  championshipJoinQueueMatchMemberReplied,
  championshipJoinQueueMatchProposal,
  championshipJoinQueueMatchReplied,
} from '#/tournaments/data/joinQueue/events';
import {
  competitionRegistrationDeleted,
  competitionRegistrationPlayerRemoved,
  competitionRegistrationUpdated,
} from '#/tournaments/data/registration/events';
import {screeningProgressUpdated} from '#/tournaments/data/screening/events';
import {
  championshipJoined,
  championshipLeft,
  championshipSubscriptionUpdated,
} from '#/tournaments/data/subscriptions/events';
import {
  friendRequestReceived,
  friendRequestsUpdate,
  friendshipRequestAccepted,
} from '#/users/data/friendRequests/events';

interface User {
  userId: string;
}

type UserEvent = SocketActionCreator<User>;

/** A view without looks that follows events of the signed-in user for as long as there is one. */
export function followCurrentUser(events: readonly UserEvent[]) {
  const followers = events.map(event => {
    const useEvent = createUseSocketActionHook<User>(event);
    return function Follower({userId}: User) {
      useEvent({userId});
      return null;
    };
  });
  return function Followers() {
    const userId = useAppSelector(selectCurrentUserId);
    if (!userId) return null;
    return followers.map((Follower, i) => (
      <Follower key={events[i]?.dataActionType} userId={userId} />
    ));
  };
}

/** What reaches the store whatever screen is open. A feature adds its events here, one a line. */
export const CURRENT_USER_EVENTS: readonly UserEvent[] = [
  membershipsUpdated,
  membershipPaused,
  userMatchPrivateUpdated,
  userMatchCheckinUpdated,
  userMatchResultProposed,
  userMatchResultAgreed,
  userMatchResultRejected,
  userMatchRescheduled,
  userMatchesUpdated,
  friendshipRequestAccepted,
  friendRequestReceived,
  friendRequestsUpdate,
  userQueueSubscribed,
  userQueueUnsubscribed,
  championshipJoined,
  championshipLeft,
  championshipSubscriptionUpdated,
  championshipJoinQueueMatchProposal,
  championshipJoinQueueMatchMemberReplied,
  championshipJoinQueueMatchReplied,
  championshipJoinQueueJoined,
  championshipJoinQueueLeft,
  screeningProgressUpdated,
  competitionRegistrationUpdated,
  competitionRegistrationDeleted,
  competitionRegistrationPlayerRemoved,
  userAccountOperationSuccess,
  userAccountOperationFailed,
  activityUnreadCountEvent,
  hubUserLeft,
];

export const CurrentUserSocket = followCurrentUser(CURRENT_USER_EVENTS);
