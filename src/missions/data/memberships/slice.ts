import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeListUnlessOutdated, storeOne} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {isOfKind} from './constants';
import {membershipPaused, membershipsUpdated} from './events';
import {cancelRenewal, getMemberships, markNotificationAsRead, setReminder} from './requests';
import type {Membership, MembershipsQuery} from './types';

/** A pushed list changes them all at once. */
const ALL = 'all';

type MembershipsState = EntitiesState<Membership> & ChangeTracking;
type State = Draft<MembershipsState>;

const LIST = storeListUnlessOutdated<Membership, unknown>('subscriptionId');

function storeChanged(
  state: State,
  action: SucceededAction<{subscriptionId: string}, Membership>,
): void {
  const {subscriptionId} = action.meta.request.args;
  storeOne<Membership, unknown>(() => subscriptionId)(state, action);
  trackChange(state, subscriptionId);
}

/** What was asked for and isn't listed has ended. A further filter may have hidden it, though. */
function dropEnded(
  state: State,
  listed: Membership[],
  {entityType, ...filters}: MembershipsQuery = {},
): void {
  if (Object.keys(filters).length > 0) return;
  for (const [id, held] of Object.entries(state.entities)) {
    const wasAsked = !entityType || isOfKind(entityType)(held);
    if (wasAsked && !listed.some(({subscriptionId}) => subscriptionId === id))
      delete state.entities[id];
  }
}

function replaceAll(state: State, {payload}: {payload: {entity?: Membership[]}}): void {
  if (!Array.isArray(payload.entity)) return;
  trackChange(state, ALL);
  state.entities = {};
  for (const {slots: _, ...membership} of payload.entity) {
    if (membership.subscriptionId) storeEntity(state, membership.subscriptionId, membership);
  }
}

const initialState: MembershipsState = {...createEntitiesState(), ...createChangeTracking()};

export const memberships_next = createDomain('memberships_next', initialState)
  .addRequest(getMemberships, {
    request: trackRequestStart,
    success(state, action) {
      if (isResponseOutdated(state, action, ALL))
        return setResult(state, action, Object.keys(state.entities));
      if (action.payload) dropEnded(state, action.payload, action.meta.request.args);
      LIST.success(state, action);
    },
  })
  .addRequest(cancelRenewal, {success: storeChanged})
  .addRequest(setReminder, {success: storeChanged})
  .addRequest(markNotificationAsRead, {success: false})
  .addSocket(membershipsUpdated.dataActionType, replaceAll)
  .addSocket(userSubscriptionsUpdate.dataActionType, replaceAll)
  .addSocket<{entity?: Membership}>(membershipPaused.dataActionType, (state, {payload}) => {
    const held = getOwn(state.entities, payload.entity?.subscriptionId);
    if (!held) return;
    held.paused = true;
    trackChange(state, held.subscriptionId);
  });
