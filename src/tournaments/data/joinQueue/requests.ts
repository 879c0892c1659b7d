/*
 * Defines the requests for a championship's join queue and for the teams it proposes. Each one
 * wraps a call to `joinQueueApi` and names the slice that stores its result: the queue, the user's
 * entry or the proposal. The slices handle the responses, and `proposalEnded` lets the app end a
 * proposal itself.
 */
import {createAction} from '@reduxjs/toolkit';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {WithChampionshipId} from '../championship/types';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import {joinQueueApi as api} from './api';
import type {JoinQueue, JoinQueueEntry, JoinQueueMatch, QueueMatchRef} from './types';

/**
 * These names have to match the domains in `slices.ts`.
 */
const ENTRIES = 'championshipJoinQueueEntries';
const MATCHES = 'championshipJoinQueueMatches';
/**
 * With a stale time of 0, a stored result is never considered fresh, since the queue changes while
 * the user looks at it.
 */
const ALWAYS_REFETCH = {defaultOptions: {staleTime: 0}};

/**
 * Fetches whether the queue is open. Despite the name `joinChampionshipQueue`, this request doesn't
 * join the queue.
 */
export const getChampionshipQueue = createRequest(
  'championshipJoinQueue',
  'joinChampionshipQueue',
  extractRecord<WithChampionshipId, JoinQueue>(({championshipId}) =>
    api.fetchChampionshipJoinQueue(championshipId),
  ),
  ALWAYS_REFETCH,
);

/**
 * Fails with "not found" if the user isn't queued. The slice then removes the stored entry, unless
 * the user has joined in the meantime.
 */
export const getChampionshipJoinQueueEntry = createRequest(
  ENTRIES,
  'getChampionshipJoinQueueEntry',
  extractRecord<ChampionshipUserArgs, JoinQueueEntry>(({championshipId, userId}) =>
    api.fetchChampionshipJoinQueueEntry(championshipId, userId),
  ),
  ALWAYS_REFETCH,
);
export const joinChampionshipQueue = createMutation(
  ENTRIES,
  'joinChampionshipQueue',
  extractPayload<WithChampionshipId & {userIds: string[]}, JoinQueueEntry>(
    ({championshipId, userIds}) => api.joinChampionshipJoinQueue(championshipId, userIds),
  ),
);
/**
 * The slice uses `championshipId` from the arguments to remove the entry, so the response's
 * content doesn't matter.
 */
export const leaveChampionshipJoinQueue = createMutation(
  ENTRIES,
  'leaveChampionshipJoinQueue',
  extractPayload<WithChampionshipId & {queueEntryId: string}, unknown>(
    ({championshipId, queueEntryId}) =>
      api.leaveChampionshipJoinQueue(championshipId, queueEntryId),
  ),
);

/** Fetches a team that the queue proposes to the user. */
export const getChampionshipJoinQueueMatch = createRequest(
  MATCHES,
  'getChampionshipJoinQueueMatch',
  extractPayload<QueueMatchRef, JoinQueueMatch | undefined>(({championshipId, queueMatchId}) =>
    api.fetchChampionshipJoinQueueMatch(championshipId, queueMatchId),
  ),
);
/**
 * The slice doesn't store this response.
 */
export const acceptChampionshipJoinQueueMatch = createMutation(
  MATCHES,
  'acceptChampionshipJoinQueueMatch',
  extractPayload<QueueMatchRef, unknown>(({championshipId, queueMatchId}) =>
    api.acceptChampionshipJoinQueueMatch(championshipId, queueMatchId),
  ),
);

/** Removes a proposal that has ended without an event, for example because its time ran out. */
export const proposalEnded = createAction<WithChampionshipId>(`${MATCHES}/proposalEnded`);
