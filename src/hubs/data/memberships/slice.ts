import {createAction, type Draft} from '@reduxjs/toolkit';
import {
  keepErrorCode,
  mergeEntity,
  storeList,
  storeListUnlessOvertaken,
  storeOne,
} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  setResult,
} from '#/core/requests/createDomain';
import {
  isOvertaken,
  noOvertaking,
  noteAsked,
  noteChanged,
  type Overtaking,
} from '#/core/requests/overtaking';
import {type EntitiesState, RequestStatus, type SucceededAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {OfHubMember} from '../hub/types';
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

type State = Draft<EntitiesState<HubMembership> & Overtaking>;

const idOf = ({hubId, userId}: OfHubMember) => generateHubMembershipId(hubId, userId);

const mergeMembership = storeOne<HubMembership, OfHubMember>(
  (_, member) => idOf(member),
  mergeEntity,
);

const storeMembers = storeList<HubMembership, {hubId: string}>(
  ({user}, {hubId}) => user?.guid && idOf({hubId, userId: user.guid}),
  mergeEntity,
);

/** The lists of the user's hubs lack one that was joined after they were read: they are stale. */
function storeMembership(state: State, action: SucceededAction<OfHubMember, HubMembership>): void {
  if (!state.entities[idOf(action.meta.request.args)]) {
    for (const [id, record] of Object.entries(state.requests)) {
      if (id.startsWith(`${getHubMemberships.event}/`)) record.lastRequested = null;
    }
  }
  mergeMembership(state, action);
}

/** The read goes too: else it would count as fresh, and the next one wouldn't be sent. */
function removeMembership(state: State, member: OfHubMember): void {
  delete state.requests[getHubMembership.getRequestIdAndPagination(member).requestId];
  delete state.entities[idOf(member)];
  noteChanged(state, idOf(member));
}

/** A user is a member of a hub for as long as a record is held for the two. */
export const hubMemberships_next = createDomain(
  'hubMemberships_next',
  {...emptyEntities<HubMembership>(), ...noOvertaking()},
  {disableDefaultFailureHandler: true},
)
  .addRequest(getHubMembership, {
    request: noteAsked,
    success(state, action) {
      const id = idOf(action.meta.request.args);
      if (isOvertaken(state, action, id)) setResult(state, action, id);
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
      const id = idOf(request.args);
      if (!isOvertaken(state, action, id)) delete state.entities[id];
    },
  })
  .addRequest(
    getHubMemberships,
    storeListUnlessOvertaken(
      ({competition}, {userId}) => competition?.guid && idOf({hubId: competition.guid, userId}),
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
      noteChanged(state, idOf(action.meta.request.args));
    },
    failure: defaultFailureHandler,
  })
  .addRequest(leaveHub, {
    success(state, action) {
      removeMembership(state, action.meta.request.args);
      setResult(state, action, idOf(action.meta.request.args));
    },
    failure: keepErrorCode,
  })
  .addRequest(setHubMembershipRoles, {
    success(state, action) {
      if (state.entities[idOf(action.meta.request.args)]) mergeMembership(state, action);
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
