import type {Draft} from '@reduxjs/toolkit';
import {createAction} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, omitNulls, setOwn} from '#/core/records';
import {mergeEntity, storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  createSingletonState,
  defaultFailureHandler,
  storeEntity,
} from '#/core/requests/createDomain';
import {type EntitiesState, RequestStatus} from '#/core/requests/types';
import {isMissingRecordError, isNotFound} from '#/core/rest/errors';
import type {WithChampionshipId} from '../championship/types';
import {
  championshipJoinQueueMatchMemberReplied,
  championshipJoinQueueMatchProposal,
  championshipJoinQueueMatchReplied,
  championshipJoinQueueUpdated,
} from './events';
import {
  acceptChampionshipJoinQueueMatch,
  getChampionshipJoinQueueEntry,
  getChampionshipJoinQueueMatch,
  getChampionshipQueue,
  joinChampionshipQueue,
  leaveChampionshipJoinQueue,
  proposalEnded,
} from './requests';
import type {JoinQueue, JoinQueueEntry, JoinQueueMatch, JoinQueueOutcome} from './types';

// Queues, queue entries and proposals are stored by championship ID.

type EventPayload<E> = {entity?: E} | undefined;

function removeRecord(state: Draft<EntitiesState>, record?: WithChampionshipId): void {
  if (!record) return;
  delete state.entities[record.championshipId];
  trackChange(state, record.championshipId);
}

export const championshipJoinQueue = createDomain(
  'championshipJoinQueue',
  createEntitiesState<JoinQueue>(),
)
  .addRequest(getChampionshipQueue, {
    success: storeOne('championshipId'),
    failure(state, action) {
      const {id, args} = action.meta.request;
      const record = state.requests[id];
      const {championshipId} = args;
      if (!record || !isMissingRecordError(action.payload, getOwn(state.entities, championshipId)))
        return defaultFailureHandler(state, action);
      // The server responds with "not found" until the queue opens for the first time, so store the
      // queue as closed.
      if (!isResponseOutdated(state, action, championshipId))
        storeEntity(state, championshipId, {championshipId, queueOpen: false});
      Object.assign(record, {status: RequestStatus.Loaded, error: null, result: championshipId});
    },
  })
  .addSocket<EventPayload<JoinQueue>>(
    championshipJoinQueueUpdated.dataActionType,
    (state, {payload}) => {
      if (!payload?.entity) return;
      mergeEntity(state, payload.entity.championshipId, payload.entity);
      trackChange(state, payload.entity.championshipId);
    },
  );

/**
 * Whether the players of a queue entry are still in the queue after a proposal has ended. They have
 * left the queue if the proposed team was accepted or if a player of this entry declined.
 */
function shouldStayInQueue(
  {users}: JoinQueueEntry,
  {matchAccepted, usersResponse}: JoinQueueOutcome,
) {
  if (matchAccepted || !usersResponse) return false;
  return !(Array.isArray(users) && users.some(id => usersResponse[id] === false));
}

/**
 * Stores the queue entry from the response to joining. If the same entry was fetched in the
 * meantime, the fetched version is kept, because it might already contain the ID of a proposed
 * team.
 */
const storeJoinedEntry = storeOne<JoinQueueEntry, unknown>('championshipId', (state, id, entry) => {
  const storedEntry = getOwn(state.entities, id);
  if (!storedEntry || storedEntry.id !== entry.id) storeEntity(state, id, entry);
});

export const championshipJoinQueueEntries = createDomain(
  'championshipJoinQueueEntries',
  createEntitiesState<JoinQueueEntry>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(joinChampionshipQueue, {
    request: (state, {meta}) => trackChange(state, meta.request.args.championshipId),
    success(state, action) {
      storeJoinedEntry(state, action);
      trackChange(state, action.payload?.id ?? action.meta.request.args.championshipId);
    },
    failure: defaultFailureHandler,
  })
  .addRequest(leaveChampionshipJoinQueue, {
    success: (state, {meta}) => removeRecord(state, meta.request.args),
  })
  .addRequest(getChampionshipJoinQueueEntry, {
    success: storeOne('championshipId'),
    failure(state, action) {
      const {args} = action.meta.request;
      const {championshipId} = args;
      // If the user joined while this request was in flight, "not found" might be outdated.
      const keys = [championshipId, getOwn(state.entities, championshipId)?.id];
      if (isNotFound(action.payload) && !keys.some(key => isResponseOutdated(state, action, key)))
        removeRecord(state, args);
      // Store the whole error, so that callers can distinguish "not queued" from a failed request.
      defaultFailureHandler(state, action);
    },
  })
  .addSocket<EventPayload<JoinQueue>>(
    championshipJoinQueueUpdated.dataActionType,
    (state, {payload}) => {
      if (payload?.entity?.queueOpen === false) removeRecord(state, payload.entity);
    },
  )
  .addSocket<EventPayload<JoinQueueOutcome>>(
    championshipJoinQueueMatchReplied.dataActionType,
    (state, {payload}) => {
      const outcome = payload?.entity;
      const entry = getOwn(state.entities, outcome?.championshipId);
      trackChange(state, outcome?.championshipId);
      if (!outcome || !entry) return;
      if (shouldStayInQueue(entry, outcome)) entry.queueMatchId = null;
      else removeRecord(state, outcome);
    },
  );

interface ProposalsState extends EntitiesState<JoinQueueMatch> {
  /**
   * The ID of the last proposal that has ended, by championship ID. Late events for this proposal
   * are ignored.
   */
  endedProposalIds: Record<string, string>;
}

/**
 * Stores a proposal. The championship's previous proposal is removed first, so that a new one is
 * added at the end. The selectors expect the newest proposal there.
 */
function storeProposal(state: Draft<ProposalsState>, proposal?: JoinQueueMatch): void {
  if (!proposal || getOwn(state.endedProposalIds, proposal.championshipId) === proposal.id) return;
  if (getOwn(state.entities, proposal.championshipId)?.id !== proposal.id)
    removeRecord(state, proposal);
  mergeEntity(state, proposal.championshipId, omitNulls(proposal));
  trackChange(state, proposal.championshipId);
}

/** Remembers that a proposal has ended. An outcome without an ID belongs to the stored proposal. */
function markProposalEnded(
  {entities, endedProposalIds}: Draft<ProposalsState>,
  outcome?: JoinQueueOutcome,
): void {
  const id = outcome?.id ?? getOwn(entities, outcome?.championshipId)?.id;
  if (id) setOwn(endedProposalIds, outcome?.championshipId, id);
}

export const championshipJoinQueueMatches = createDomain('championshipJoinQueueMatches', {
  ...createEntitiesState<JoinQueueMatch>(),
  endedProposalIds: {},
} as ProposalsState)
  .addRequest(acceptChampionshipJoinQueueMatch, {success: false})
  .addRequest(getChampionshipJoinQueueMatch, {
    success(state, action) {
      // Ignore outdated responses, because they could reopen a decided proposal or undo a member's
      // reply.
      const {championshipId, queueMatchId} = action.meta.request.args;
      if ([championshipId, queueMatchId].some(key => isResponseOutdated(state, action, key)))
        return;
      // The server still returns this proposal, so it hasn't ended. It was marked as ended by
      // mistake, because an outcome without an ID belonged to the previous proposal.
      if (getOwn(state.endedProposalIds, championshipId) === queueMatchId)
        delete state.endedProposalIds[championshipId];
      storeProposal(state, action.payload);
    },
  })
  .addSocket<EventPayload<JoinQueueMatch>>(
    championshipJoinQueueMatchProposal.dataActionType,
    (state, {payload}) => storeProposal(state, payload?.entity),
  )
  .addSocket<EventPayload<JoinQueueMatch>>(
    championshipJoinQueueMatchMemberReplied.dataActionType,
    (state, {payload}) => storeProposal(state, payload?.entity),
  )
  .addSocket<EventPayload<JoinQueueOutcome>>(
    championshipJoinQueueMatchReplied.dataActionType,
    (state, {payload}) => {
      markProposalEnded(state, payload?.entity);
      removeRecord(state, payload?.entity);
    },
  )
  .addCase(proposalEnded, (state, {payload}) => {
    markProposalEnded(state, payload);
    // Track the change by the proposal's ID. If it were tracked by the championship's ID, a pending
    // response with the next proposal would be ignored as outdated.
    trackChange(state, getOwn(state.entities, payload.championshipId)?.id);
    delete state.entities[payload.championshipId];
  });

export const joinQueueAdded = createAction<string>('awaitedJoinQueues/joinQueueAdded');
export const joinQueueRemoved = createAction<string>('awaitedJoinQueues/joinQueueRemoved');

/**
 * The IDs of the championships for which the user waits in a queue. This list is persisted, because
 * the server can't return it.
 */
export const awaitedJoinQueues = createDomain(
  'awaitedJoinQueues',
  createSingletonState<string[]>([]),
)
  .addCase(joinQueueAdded, (state, {payload}) => {
    if (!state.entity.includes(payload)) state.entity = addIds(state.entity, [payload]);
  })
  .addCase(joinQueueRemoved, (state, {payload}) => {
    if (state.entity.includes(payload)) state.entity = removeIds(state.entity, [payload]);
  });
