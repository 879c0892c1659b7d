import {createAction, type Draft} from '@reduxjs/toolkit';
import {
  mergeEntity,
  storeErrorCode,
  storeList,
  storeListUnlessOutdated,
  storeOne,
} from '#/core/requests/caseReducers';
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

type State = Draft<EntitiesState<HubMembership> & ChangeTracking>;

const getMembershipId = ({hubId, userId}: HubMemberRef) => generateHubMembershipId(hubId, userId);

const mergeMembership = storeOne<HubMembership, HubMemberRef>(
  (_, member) => getMembershipId(member),
  mergeEntity,
);

const storeMembers = storeList<HubMembership, {hubId: string}>(
  ({user}, {hubId}) => user?.guid && getMembershipId({hubId, userId: user.guid}),
  mergeEntity,
);

/** The lists of the user's hubs lack one that was joined after they were read: they are stale. */
function storeMembership(state: State, action: SucceededAction<HubMemberRef, HubMembership>): void {
  if (!state.entities[getMembershipId(action.meta.request.args)]) {
    for (const [id, record] of Object.entries(state.requests)) {
      if (id.startsWith(`${getHubMemberships.event}/`)) record.lastRequested = null;
    }
  }
  mergeMembership(state, action);
}

/** The read goes too: else it would count as fresh, and the next one wouldn't be sent. */
function removeMembership(state: State, member: HubMemberRef): void {
  delete state.requests[getHubMembership.getRequestIdAndPagination(member).requestId];
  delete state.entities[getMembershipId(member)];
  trackChange(state, getMembershipId(member));
}

/** A user is a member of a hub for as long as a record is held for the two. */
export const hubMemberships_next = createDomain(
  'hubMemberships_next',
  {...createEntitiesState<HubMembership>(), ...createChangeTracking()},
  {disableDefaultFailureHandler: true},
)
  .addRequest(getHubMembership, {
    request: trackRequestStart,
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
      // That is the service's way to say "no member".
      if (!isNotFound(error)) return;
      const record = state.requests[request.id];
      if (record) Object.assign(record, {status: RequestStatus.Loaded, error: null});
      const id = getMembershipId(request.args);
      if (!isResponseOutdated(state, action, id)) delete state.entities[id];
    },
  })
  .addRequest(
    getHubMemberships,
    storeListUnlessOutdated(
      ({competition}, {userId}) =>
        competition?.guid && getMembershipId({hubId: competition.guid, userId}),
    ),
  )
  .addRequest(getHubMembers, {
    // An empty answer leaves the list that was read before.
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
