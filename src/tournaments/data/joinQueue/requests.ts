import {createAction} from '@reduxjs/toolkit';
import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {ByChampionship} from '../championship/types';
import type {ByUser} from '../subscriptions/types';
import {joinQueueApi as api} from './api';
import type {ByQueueMatch, JoinQueue, JoinQueueEntry, JoinQueueMatch} from './types';

const ENTRIES = 'championshipJoinQueueEntries';
const MATCHES = 'championshipJoinQueueMatches';
const ALWAYS = {defaultOptions: {staleTime: 0}};

export const getChampionshipQueue = createRequest(
  'championshipJoinQueue',
  'joinChampionshipQueue',
  extractRecord<ByChampionship, JoinQueue>(({championshipId}) =>
    api.fetchChampionshipJoinQueue(championshipId),
  ),
  ALWAYS,
);

export const getChampionshipJoinQueueEntry = createRequest(
  ENTRIES,
  'getChampionshipJoinQueueEntry',
  extractRecord<ByUser & {retries?: number}, JoinQueueEntry>(({championshipId, userId, retries}) =>
    api.fetchChampionshipJoinQueueEntry(championshipId, userId, retries),
  ),
  ALWAYS,
);
export const joinChampionshipQueue = createWrite(
  ENTRIES,
  'joinChampionshipQueue',
  extractPayload<ByChampionship & {userIds: string[]}, JoinQueueEntry>(
    ({championshipId, userIds}) => api.joinChampionshipJoinQueue(championshipId, userIds),
  ),
);
export const leaveChampionshipJoinQueue = createWrite(
  ENTRIES,
  'leaveChampionshipJoinQueue',
  extractPayload<ByChampionship & {queueEntryId: string}, unknown>(
    ({championshipId, queueEntryId}) =>
      api.leaveChampionshipJoinQueue(championshipId, queueEntryId),
  ),
);

export const getChampionshipJoinQueueMatch = createRequest(
  MATCHES,
  'getChampionshipJoinQueueMatch',
  extractPayload<ByQueueMatch, JoinQueueMatch | undefined>(({championshipId, queueMatchId}) =>
    api.fetchChampionshipJoinQueueMatch(championshipId, queueMatchId),
  ),
);
export const acceptChampionshipJoinQueueMatch = createWrite(
  MATCHES,
  'acceptChampionshipJoinQueueMatch',
  extractPayload<ByQueueMatch, unknown>(({championshipId, queueMatchId}) =>
    api.acceptChampionshipJoinQueueMatch(championshipId, queueMatchId),
  ),
);

/** A proposal is over, though nothing that was pushed has said so. */
export const proposalEnded = createAction<ByChampionship>(`${MATCHES}/proposalEnded`);
