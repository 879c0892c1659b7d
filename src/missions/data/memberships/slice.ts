import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {isForEntityType} from './constants';
import {membershipPaused, membershipsUpdated} from './events';
import {cancelRenewal, getMemberships, markNotificationAsRead, setReminder} from './requests';
import type {Membership, MembershipsQuery} from './types';

/** Passed to `trackChange` instead of a membership's id when an event replaces all memberships. */
const ALL_MEMBERSHIPS_KEY = 'all';

type State = Draft<EntitiesState<Membership>>;

const storeMemberships = storeList<Membership, unknown>('subscriptionId');

/**
 * Stores the changed membership from a response under the ID that was sent in the request, even if
 * the membership has changed since then.
 */
function storeChangedMembership(
  state: State,
  action: SucceededAction<{subscriptionId: string}, Membership>,
): void {
  const {subscriptionId} = action.meta.request.args;
  storeOne<Membership, unknown>(() => subscriptionId, storeEntity)(state, action);
  trackChange(state, subscriptionId);
}

/**
 * Removes stored memberships that are missing from a response, because they have ended. Removes
 * nothing if the request had filters besides `entityType`, because the response can then lack
 * active memberships too.
 */
function removeEndedMemberships(
  state: State,
  listed: Membership[],
  {entityType, ...filters}: MembershipsQuery = {},
): void {
  if (Object.keys(filters).length > 0) return;
  for (const [id, membership] of Object.entries(state.entities)) {
    const isRequested = !entityType || isForEntityType(entityType)(membership);
    if (isRequested && !listed.some(({subscriptionId}) => subscriptionId === id))
      delete state.entities[id];
  }
}

function replaceMemberships(state: State, {payload}: {payload: {entity?: Membership[]}}): void {
  if (!Array.isArray(payload.entity)) return;
  trackChange(state, ALL_MEMBERSHIPS_KEY);
  state.entities = {};
  for (const {slots: _, ...membership} of payload.entity) {
    if (membership.subscriptionId) storeEntity(state, membership.subscriptionId, membership);
  }
}

export const memberships_next = createDomain('memberships_next', createEntitiesState<Membership>())
  .addRequest(getMemberships, {
    success(state, action) {
      // If an event has replaced all memberships since the request, ignore the response.
      if (isResponseOutdated(state, action, ALL_MEMBERSHIPS_KEY))
        return setResult(state, action, Object.keys(state.entities));
      if (action.payload) removeEndedMemberships(state, action.payload, action.meta.request.args);
      storeMemberships(state, action);
    },
  })
  .addRequest(cancelRenewal, {success: storeChangedMembership})
  .addRequest(setReminder, {success: storeChangedMembership})
  // The response isn't a membership, so don't store it.
  .addRequest(markNotificationAsRead, {success: false})
  .addSocket(membershipsUpdated.dataActionType, replaceMemberships)
  .addSocket(userSubscriptionsUpdate.dataActionType, replaceMemberships)
  .addSocket<{entity?: Membership}>(membershipPaused.dataActionType, (state, {payload}) => {
    const membership = getOwn(state.entities, payload.entity?.subscriptionId);
    if (!membership) return;
    membership.paused = true;
    trackChange(state, membership.subscriptionId);
  });
