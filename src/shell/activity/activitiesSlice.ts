import {addIds} from '#/core/lists';
import {getOwn} from '#/core/records';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {makeSocialProfileRecordId} from '#/feed/data/socialProfiles/types';
import {getActivityList, markActivitiesAsRead, markActivityAsRead} from './requests';
import type {Activity, Recipient} from './types';

export interface ActivitiesState extends EntitiesState<Activity> {
  /** The IDs of each recipient's activities, in the order in which they were loaded. */
  indexes: {byRecipient: {index: Record<string, string[]>}};
}

const initialState: ActivitiesState = {
  ...createEntitiesState<Activity>(),
  indexes: {byRecipient: {index: {}}},
};

/** Returns the ID by which a recipient's activities and unread count are stored. */
export const getRecipientId = ({recipient_id: id, recipient_type: type}: Recipient) =>
  makeSocialProfileRecordId({id, type});

/** Things that happened to the user, such as new followers or invitations. */
export const activities_next = createDomain('activities_next', initialState)
  .addRequest(getActivityList, {
    success(state, action) {
      const {payload, meta} = action;
      if (!state.requests[meta.request.id]) return;
      for (const [id, activity] of Object.entries(payload.entities.activities)) {
        storeEntity(state, id, activity);
        trackChange(state, id);
      }
      setResult(state, action, payload.result);
      if (payload.result.length === 0) return;
      const {index} = state.indexes.byRecipient;
      const recipientId = getRecipientId(meta.request.args);
      index[recipientId] = addIds(index[recipientId], payload.result);
    },
  })
  .addRequest(markActivityAsRead, {
    success(state, action) {
      const {id, status} = action.payload;
      const activity = getOwn(state.entities, id);
      if (!activity || !state.requests[action.meta.request.id]) return;
      activity.status = status;
      setResult(state, action, id);
    },
  })
  .addRequest(markActivitiesAsRead, {
    success(state, action) {
      const {request} = action.meta;
      const ids = state.indexes.byRecipient.index[getRecipientId(request.args)];
      if (!ids || !state.requests[request.id]) return;
      for (const id of ids) {
        const activity = getOwn(state.entities, id);
        // An activity that arrived after this request was sent can still be unread, so keep its
        // status.
        if (activity && !isResponseOutdated(state, action, id)) activity.status = 'read';
      }
      setResult(state, action, ids);
    },
  });
