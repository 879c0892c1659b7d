import {getUnreadActivityCountUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ActivityRecipientCount} from './types';

export const getActivityUnreadCountUpdatedEvent = getUnreadActivityCountUpdated;

export interface UnreadCountEvent {
  entity: ActivityRecipientCount;
}

/** Subscribes to the realtime event that contains the number of the user's unread activities. */
export const activityUnreadCountEvent = createSocketAction(
  'activityRecipients',
  'activityUnreadCountEvent',
  getActivityUnreadCountUpdatedEvent,
);

/** Subscribes to the same event as `activityUnreadCountEvent`, for the `activities_next` domain. */
export const unreadActivityCountUpdated = createSocketAction(
  'activities_next',
  'unreadActivityCountUpdated',
  getUnreadActivityCountUpdated,
);
