import {createAction, type Draft} from '@reduxjs/toolkit';
import {mergeEntity, storeErrorCode, storeList, storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
} from '#/core/requests/createDomain';
import {type EntitiesState, RequestStatus, type SucceededAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {HubMemberRef} from '../hub/types';
import {hubUserLeft} from './events';
import {
  generateHubMembershipId,
  getHubMembers,
  getHubMembership,
  getHubMemberships,
  joinHub,
  leaveHub,
  setHubMembershipRoles,
} from './requests';
import type {HubMembership} from './types';

export const clearHubMembership = createAction(
  'clearHubMembership',
  (userId: string, hubId: string) => ({payload: {userId, hubId}}),
);

type State = Draft<EntitiesState<HubMembership>>;

const getMembershipId = ({hubId, userId}: HubMemberRef) => generateHubMembershipId(hubId, userId);

const mergeMembership = storeOne<HubMembership, HubMemberRef>(
  (_, member) => getMembershipId(member),
  mergeEntity,
);

const storeMembers = storeList<HubMembership, {hubId: string}>(
  ({user}, {hubId}) => user?.guid && getMembershipId({hubId, userId: user.guid}),
  mergeEntity,
);

/**
 * Stores a membership. If the player has just joined the hub, the cached lists of the player's hubs
 * lack the new hub. Mark these lists as stale, so that they are refetched.
 */
function storeMembership(state: State, action: SucceededAction<HubMemberRef, HubMembership>): void {
  if (!state.entities[getMembershipId(action.meta.request.args)]) {
    for (const [id, record] of Object.entries(state.requests)) {
      if (id.startsWith(`${getHubMemberships.event}/`)) record.lastRequested = null;
    }
  }
  mergeMembership(state, action);
}

/**
 * Deletes a membership and the record of its request. If the record stayed, the old result would
 * count as fresh, and the next request would be skipped.
 */
function removeMembership(state: State, member: HubMemberRef): void {
  delete state.requests[getHubMembership.getRequestIdAndPagination(member).requestId];
  delete state.entities[getMembershipId(member)];
  trackChange(state, getMembershipId(member));
}

/** The hub memberships of users. If a user isn't a member of a hub, there is no record. */
export const hubMemberships_next = createDomain(
  'hubMemberships_next',
  createEntitiesState<HubMembership>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getHubMembership, {
    success(state, action) {
      const id = getMembershipId(action.meta.request.args);
      if (isResponseOutdated(state, action, id)) setResult(state, action, id);
      else storeMembership(state, action);
    },
    failure(state, action) {
      const {
        payload: error,
        meta: {request},
      } = action;
      // The service returns 404 if the user isn't a member, so this isn't a failure.
      if (!isNotFound(error)) return;
      const record = state.requests[request.id];
      if (record) Object.assign(record, {status: RequestStatus.Loaded, error: null});
      const id = getMembershipId(request.args);
      if (!isResponseOutdated(state, action, id)) delete state.entities[id];
    },
  })
  .addRequest(getHubMemberships, {
    success: storeList(
      ({competition}, {userId}) =>
        competition?.guid && getMembershipId({hubId: competition.guid, userId}),
    ),
  })
  .addRequest(getHubMembers, {
    // If the response is empty, keep the list that was loaded before.
    success(state, action) {
      if (action.payload?.items?.length) storeMembers(state, action);
    },
  })
  .addRequest(joinHub, {
    success(state, action) {
      storeMembership(state, action);
      trackChange(state, getMembershipId(action.meta.request.args));
    },
    failure: defaultFailureHandler,
  })
  .addRequest(leaveHub, {
    success(state, action) {
      removeMembership(state, action.meta.request.args);
      setResult(state, action, getMembershipId(action.meta.request.args));
    },
    failure: storeErrorCode,
  })
  .addRequest(setHubMembershipRoles, {
    success(state, action) {
      if (state.entities[getMembershipId(action.meta.request.args)]) mergeMembership(state, action);
    },
  })
  .addCase(clearHubMembership, (state, {payload}) => removeMembership(state, payload))
  .addSocket<{entity?: {guid?: string}} | null, {userId: string}>(
    hubUserLeft.dataActionType,
    (state, {payload, meta: {userId}}) => {
      const hubId = payload?.entity?.guid;
      if (hubId) removeMembership(state, {hubId, userId});
    },
  );
