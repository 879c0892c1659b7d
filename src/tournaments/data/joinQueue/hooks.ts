/*
 * Binds the join queue's requests and realtime events to hooks. Requests that read data are paired
 * with a selector that picks their result from the store, requests that change something are
 * dispatched by the component, and socket events get hooks of their own. Entries, queues and
 * proposals stay in the store's slices, so these hooks hold no state.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {
  championshipJoinQueueJoined,
  championshipJoinQueueLeft,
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
} from './requests';
import type {JoinQueue, JoinQueueEntry} from './types';

/**
 * Used where a hook should trigger loading without handing the result to its component.
 */
const selectNothing = () => undefined;
/**
 * Fetching an entry and joining both yield a `JoinQueueEntry` in the same slice, so their hooks
 * share this selector.
 */
const selectEntryByRequest = createSelectEntityByRequest<JoinQueueEntry>();

export const useGetChampionshipJoinQueue = createUseRequestHook(
  getChampionshipQueue,
  createSelectEntityByRequest<JoinQueue>(),
);
export const useChampionshipJoinQueueUpdated = createUseSocketActionHook(
  championshipJoinQueueUpdated,
);

export const useGetChampionshipJoinQueueEntry = createUseRequestHook(
  getChampionshipJoinQueueEntry,
  selectEntryByRequest,
);
export const useJoinChampionshipQueue = createUseDispatchableRequestHook(
  joinChampionshipQueue,
  selectEntryByRequest,
);
/**
 * Needs no selector, because a successful response only removes the stored entry.
 */
export const useLeaveChampionshipJoinQueue = createUseDispatchableRequestHook(
  leaveChampionshipJoinQueue,
);
export const useChampionshipJoinQueueJoined = createUseSocketActionHook(
  championshipJoinQueueJoined,
);
export const useChampionshipJoinQueueLeft = createUseSocketActionHook(championshipJoinQueueLeft);

/**
 * The response isn't read here. Replies and the outcome reach the store through the socket events
 * below.
 */
export const useAcceptChampionshipJoinQueueMatch = createUseDispatchableRequestHook(
  acceptChampionshipJoinQueueMatch,
);
/** Loads the proposed team, but doesn't return it. Use `selectJoinQueueMatch` to read the team. */
export const useGetChampionshipJoinQueueMatch = createUseRequestHook(
  getChampionshipJoinQueueMatch,
  selectNothing,
);

export const useChampionshipJoinQueueMatchProposal = createUseSocketActionHook(
  championshipJoinQueueMatchProposal,
);
export const useChampionshipJoinQueueMatchMemberReplied = createUseSocketActionHook(
  championshipJoinQueueMatchMemberReplied,
);
export const useChampionshipJoinQueueMatchReplied = createUseSocketActionHook(
  championshipJoinQueueMatchReplied,
);
