import {getUnreadActivityCountUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ActivityRecipientCount} from './types';

export const getActivityUnreadCountUpdatedEvent = getUnreadActivityCountUpdated;

export interface UnreadCountEvent {
  entity: ActivityRecipientCount;
}

/** The number of the user's unread activities has changed. */
export const activityUnreadCountEvent = createSocketAction(
  'activityRecipients',
  'activityUnreadCountEvent',
  getActivityUnreadCountUpdatedEvent,
);

/** The same realtime event, for subscribers in the `activities_next` domain. */
export const unreadActivityCountUpdated = createSocketAction(
  'activities_next',
  'unreadActivityCountUpdated',
  getUnreadActivityCountUpdated,
);
