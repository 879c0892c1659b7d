import type {Draft} from '@reduxjs/toolkit';
import {createAction} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, omitNulls, setOwn} from '#/core/records';
import {mergeEntity, storeOne, storeOneUnlessOutdated} from '#/core/requests/caseReducers';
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

// All three keep their records by championship.

type EventPayload<E> = {entity?: E} | undefined;

type QueueState<E> = EntitiesState<E> & ChangeTracking;
const createQueueState = <E>(): QueueState<E> => ({
  ...createEntitiesState<E>(),
  ...createChangeTracking(),
});

function removeRecord(state: Draft<QueueState<unknown>>, record?: WithChampionshipId): void {
  if (!record) return;
  delete state.entities[record.championshipId];
  trackChange(state, record.championshipId);
}

export const championshipJoinQueue = createDomain(
  'championshipJoinQueue',
  createQueueState<JoinQueue>(),
)
  .addRequest(getChampionshipQueue, {
    ...storeOneUnlessOutdated<JoinQueue, unknown>('championshipId'),
    failure(state, action) {
      const {id, args} = action.meta.request;
      const record = state.requests[id];
      const {championshipId} = args;
      if (!record || !isMissingRecordError(action.payload, getOwn(state.entities, championshipId)))
        return defaultFailureHandler(state, action);
      // The service has no queue before it first opens.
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

/** Only who has not let the team down waits for the next one. */
function shouldStayInQueue(
  {users}: JoinQueueEntry,
  {matchAccepted, usersResponse}: JoinQueueOutcome,
) {
  if (matchAccepted || !usersResponse) return false;
  return !(Array.isArray(users) && users.some(id => usersResponse[id] === false));
}

/** What has been read since the join was sent may tell of a proposed team, which its answer doesn't. */
const storeJoinedEntry = storeOne<JoinQueueEntry, unknown>('championshipId', (state, id, entry) => {
  const storedEntry = getOwn(state.entities, id) as JoinQueueEntry | undefined;
  if (!storedEntry || storedEntry.id !== (entry as JoinQueueEntry).id)
    storeEntity(state, id, entry);
});

export const championshipJoinQueueEntries = createDomain(
  'championshipJoinQueueEntries',
  createQueueState<JoinQueueEntry>(),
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
    ...storeOneUnlessOutdated<JoinQueueEntry, unknown>('championshipId'),
    failure(state, action) {
      const {args} = action.meta.request;
      const {championshipId} = args;
      // That there is none may have been said while the join was under way.
      const keys = [championshipId, getOwn(state.entities, championshipId)?.id];
      if (isNotFound(action.payload) && !keys.some(key => isResponseOutdated(state, action, key)))
        removeRecord(state, args);
      // Whoever asked can tell "not queued" from "not known".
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

interface ProposalsState extends QueueState<JoinQueueMatch> {
  /** By championship, the one that was settled last. What is still heard of it comes too late. */
  endedProposalIds: Record<string, string>;
}

/** The newest proposal stands last. */
function storeProposal(state: Draft<ProposalsState>, proposal?: JoinQueueMatch): void {
  if (!proposal || getOwn(state.endedProposalIds, proposal.championshipId) === proposal.id) return;
  if (getOwn(state.entities, proposal.championshipId)?.id !== proposal.id)
    removeRecord(state, proposal);
  mergeEntity(state, proposal.championshipId, omitNulls(proposal));
  trackChange(state, proposal.championshipId);
}

/** An outcome needn't name its proposal: then it is the one that is held. */
function markProposalEnded(
  {entities, endedProposalIds}: Draft<ProposalsState>,
  outcome?: JoinQueueOutcome,
): void {
  const id = outcome?.id ?? getOwn(entities, outcome?.championshipId)?.id;
  if (id) setOwn(endedProposalIds, outcome?.championshipId, id);
}

export const championshipJoinQueueMatches = createDomain('championshipJoinQueueMatches', {
  ...createQueueState<JoinQueueMatch>(),
  endedProposalIds: {},
} as ProposalsState)
  .addRequest(acceptChampionshipJoinQueueMatch, {success: false})
  .addRequest(getChampionshipJoinQueueMatch, {
    request: trackRequestStart,
    success(state, action) {
      // It would ask again for a team that is decided, or take a member's answer back.
      const {championshipId, queueMatchId} = action.meta.request.args;
      if ([championshipId, queueMatchId].some(key => isResponseOutdated(state, action, key)))
        return;
      // The service still has the user in it: the outcome was that of the last one, and came late.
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
    // Only this one is over: the next may be on its way.
    trackChange(state, getOwn(state.entities, payload.championshipId)?.id);
    delete state.entities[payload.championshipId];
  });

export const joinQueueAdded = createAction<string>('awaitedJoinQueues/added');
export const joinQueueRemoved = createAction<string>('awaitedJoinQueues/removed');

/** The championships in whose queues the user waits. It outlives the app: no service lists them. */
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
