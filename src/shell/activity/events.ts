import {getUnreadActivityCountUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ActivityRecipientCount} from './types';

export const getActivityUnreadCountUpdatedEvent = getUnreadActivityCountUpdated;

export interface UnreadCountEvent {
  entity: ActivityRecipientCount;
}

/** The platform says how much of the user's feed is unread. */
export const activityUnreadCountEvent = createSocketAction(
  'activityRecipients',
  'activityUnreadCountEvent',
  getActivityUnreadCountUpdatedEvent,
);

/** The same event for whoever shows the list of activities. */
export const unreadActivityCountUpdated = createSocketAction(
  'activities_next',
  'unreadActivityCountUpdated',
  getUnreadActivityCountUpdated,
);
