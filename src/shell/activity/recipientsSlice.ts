import {createAction, type Draft} from '@reduxjs/toolkit';
import {createDomain, emptyEntities, setResult, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {makeSocialProfileRecordId} from '#/feed/socialProfiles/types';
import {recipientIdOf} from './activitiesSlice';
import {activityUnreadCountEvent, type UnreadCountPush, unreadActivityCountUpdated} from './events';
import {
  getActivityRecipientsCount,
  markActivitiesAsRead,
  markActivityAsRead,
  markActivityTakeoverAsRead,
} from './requests';
import type {ActivityRecipientCount} from './types';

export type Unread = Pick<ActivityRecipientCount, 'count' | 'takeover'>;
type State = Draft<EntitiesState<Unread>>;

export const setActivityRecipientsCount = createAction<ActivityRecipientCount[]>(
  'setActivityRecipientsCount',
);

function store(state: State, recipients: readonly ActivityRecipientCount[]): string[] {
  return recipients.map(({count, takeover, ...recipient}) => {
    const id = makeSocialProfileRecordId(recipient);
    storeEntity(state, id, {count, ...(takeover && {takeover})});
    return id;
  });
}

/** How much is unread in the feed of each of the user's profiles. */
export const activityRecipients = createDomain('activityRecipients', emptyEntities<Unread>())
  .addRequest(getActivityRecipientsCount, {
    success(state, action) {
      if (!state.requests[action.meta.request.id]) return;
      setResult(state, action, store(state, action.payload));
    },
  })
  .addRequest(markActivityTakeoverAsRead, {
    success(state, {payload}) {
      const {id} = payload.payload;
      delete state.entities[makeSocialProfileRecordId({id, type: 'user'})]?.takeover;
    },
  })
  .addCase(setActivityRecipientsCount, (state, {payload}) => void store(state, payload))
  .addCase(markActivityAsRead.success, (state, {payload}) => {
    const recipient = state.entities[makeSocialProfileRecordId(payload.recipient)];
    if (recipient?.count) recipient.count -= 1;
  })
  .addCase(markActivitiesAsRead.success, (state, {meta}) => {
    const recipient = state.entities[recipientIdOf(meta.request.args)];
    if (recipient) recipient.count = 0;
  });

// A pushed message gets the type of whoever follows the event first.
for (const {dataActionType} of [activityUnreadCountEvent, unreadActivityCountUpdated]) {
  activityRecipients.addSocket<UnreadCountPush>(dataActionType, (state, {payload}) => {
    store(state, [payload.entity]);
  });
}
