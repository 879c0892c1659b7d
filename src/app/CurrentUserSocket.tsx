/*
 * Keeps the realtime subscriptions in step with the signed-in user. A factory turns a list of
 * events into one parent component with a tiny child per event. The parent reads the user's ID
 * from the store and passes it to the children, whose hooks subscribe and unsubscribe. Without a
 * user there are no children, and therefore no subscriptions.
 */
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

interface WithUserId {
  userId: string;
}

/**
 * The argument is fixed to a user ID, because that is all that `EventSubscriber` can pass on.
 */
type UserEvent = SocketActionCreator<WithUserId>;

/**
 * Creates a component that subscribes to the signed-in user's realtime events while it is mounted.
 * The component renders nothing.
 */
export function createUserEventSubscriber(events: readonly UserEvent[]) {
  // Give each event its own component, because hooks can't be called in a loop.
  const subscribers = events.map(event => {
    // The hook and its component are created once per event, when the factory runs. If they were
    // created during a render, React would see a new component type each time and remount the
    // subscriber.
    const useEvent = createUseSocketActionHook<WithUserId>(event);
    return function EventSubscriber({userId}: WithUserId) {
      useEvent({userId});
      return null;
    };
  });
  return function UserEventSubscriber() {
    const userId = useAppSelector(selectCurrentUserId);
    // Signing out unmounts all children, which ends their subscriptions.
    if (!userId) return null;
    // The user's ID isn't part of the key. When the user changes from a to b, the children stay
    // mounted and their hooks swap the subscriptions. Each `dataActionType` must be unique in the
    // list, because React needs distinct keys.
    return subscribers.map((EventSubscriber, i) => (
      <EventSubscriber key={events[i]?.dataActionType} userId={userId} />
    ));
  };
}

/** The realtime events that update the store no matter which screen is open. */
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

/**
 * Created at module level, so that the component type stays the same between renders.
 */
export const CurrentUserSocket = createUserEventSubscriber(CURRENT_USER_EVENTS);
