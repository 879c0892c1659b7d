import {getUnreadActivityCountUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ActivityRecipientCount} from './types';

export const getActivityUnreadCountUpdatedEvent = getUnreadActivityCountUpdated;

export interface UnreadCountPush {
  entity: ActivityRecipientCount;
}

/** The platform says how much of the user's feed is unread. */
export const activityUnreadCountEvent = createSocketAction(
  'activityRecipients',
  'activityUnreadCountEvent',
  getActivityUnreadCountUpdatedEvent,
);

/**
 * The same event for the list of activities. Only the first subscriber of an event hears it, so
 * this one must not be followed beside the other.
 */
export const unreadActivityCountUpdated = createSocketAction(
  'activities_next',
  'unreadActivityCountUpdated',
  getUnreadActivityCountUpdated,
);
