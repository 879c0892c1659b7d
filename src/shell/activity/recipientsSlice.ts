import {createAction, type Draft} from '@reduxjs/toolkit';
import {
  isResponseOutdated,
  type RequestAction,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {makeSocialProfileRecordId} from '#/feed/data/socialProfiles/types';
import {getRecipientId} from './activitiesSlice';
import {
  activityUnreadCountEvent,
  type UnreadCountEvent,
  unreadActivityCountUpdated,
} from './events';
import {
  getActivityRecipientsCount,
  markActivitiesAsRead,
  markActivityAsRead,
  markActivityTakeoverAsRead,
} from './requests';
import type {ActivityRecipientCount} from './types';

export type UnreadCount = Pick<ActivityRecipientCount, 'count' | 'takeover'>;
type State = Draft<EntitiesState<UnreadCount>>;

export const setActivityRecipientsCount = createAction<ActivityRecipientCount[]>(
  'setActivityRecipientsCount',
);

/**
 * Stores the unread count of each recipient and returns the recipients' keys in the store. Skips
 * counts that have changed since the request was sent, because those in the response are outdated.
 */
function storeUnreadCounts(
  state: State,
  recipients: readonly (ActivityRecipientCount | null)[],
  responseAction?: RequestAction,
): string[] {
  return recipients.flatMap(row => {
    if (!row) return [];
    const {count, takeover, ...recipient} = row;
    const id = makeSocialProfileRecordId(recipient);
    if (!responseAction || !isResponseOutdated(state, responseAction, id))
      storeEntity(state, id, {count, ...(takeover && {takeover})});
    return [id];
  });
}

/** The number of unread activities for each of the user's profiles. */
export const activityRecipients = createDomain(
  'activityRecipients',
  createEntitiesState<UnreadCount>(),
)
  .addRequest(getActivityRecipientsCount, {
    success(state, action) {
      if (!state.requests[action.meta.request.id]) return;
      setResult(state, action, storeUnreadCounts(state, action.payload, action));
    },
  })
  .addRequest(markActivityTakeoverAsRead, {
    success(state, {payload}) {
      const {id} = payload.payload;
      delete state.entities[makeSocialProfileRecordId({id, type: 'user'})]?.takeover;
    },
  })
  .addCase(setActivityRecipientsCount, (state, {payload}) => void storeUnreadCounts(state, payload))
  .addCase(markActivityAsRead.success, (state, {payload}) => {
    const recipient = state.entities[makeSocialProfileRecordId(payload.recipient)];
    if (recipient?.count) recipient.count -= 1;
  })
  .addCase(markActivitiesAsRead.request, trackRequestStart)
  .addCase(markActivitiesAsRead.success, (state, action) => {
    const id = getRecipientId(action.meta.request.args);
    const recipient = state.entities[id];
    // Don't set the count to 0 if it has changed since the request was sent, because there might be
    // new unread activities. `watchUnreadCount` refetches the count in this case.
    if (!recipient || isResponseOutdated(state, action, id)) return;
    recipient.count = 0;
    trackChange(state, id);
  });

// Two domains subscribe to the same realtime event, but only the action of the first subscriber is
// dispatched. Handle both actions, because either domain can be the first.
for (const {dataActionType} of [activityUnreadCountEvent, unreadActivityCountUpdated]) {
  activityRecipients.addSocket<UnreadCountEvent>(dataActionType, (state, {payload}) => {
    for (const id of storeUnreadCounts(state, [payload.entity])) trackChange(state, id);
  });
}
