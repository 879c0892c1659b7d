import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeList, storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {isOfKind} from './constants';
import {membershipPaused, membershipsUpdated} from './events';
import {cancelRenewal, getMemberships, markNotificationAsRead, setReminder} from './requests';
import type {Membership, MembershipsQuery} from './types';

type State = Draft<EntitiesState<Membership>>;

const storeFetched = storeList<Membership, unknown>('subscriptionId');
const storeChanged = storeOne<Membership, {subscriptionId: string}>(
  (_, args) => args.subscriptionId,
);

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
  state.entities = {};
  for (const {slots: _, ...membership} of payload.entity) {
    if (membership.subscriptionId) storeEntity(state, membership.subscriptionId, membership);
  }
}

export const memberships_next = createDomain('memberships_next', emptyEntities<Membership>())
  .addRequest(getMemberships, {
    success(state, action) {
      if (action.payload) dropEnded(state, action.payload, action.meta.request.args);
      storeFetched(state, action);
    },
  })
  .addRequest(cancelRenewal, {success: storeChanged})
  .addRequest(setReminder, {success: storeChanged})
  .addRequest(markNotificationAsRead, {success: false})
  .addSocket(membershipsUpdated.dataActionType, replaceAll)
  .addSocket(userSubscriptionsUpdate.dataActionType, replaceAll)
  .addSocket<{entity?: Membership}>(membershipPaused.dataActionType, (state, {payload}) => {
    const held = getOwn(state.entities, payload.entity?.subscriptionId);
    if (held) held.paused = true;
  });
