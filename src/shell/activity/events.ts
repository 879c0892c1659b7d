import {getUnreadActivityCountUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ActivityRecipientCount} from './types';

export const getActivityUnreadCountUpdatedEvent = getUnreadActivityCountUpdated;

export interface UnreadCountEvent {
  entity: ActivityRecipientCount;
}

/** Subscribes to the realtime event that reports how many unread activities the user has. */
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
