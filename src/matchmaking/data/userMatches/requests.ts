/*
 * Defines the request for a user's matches, which arrive grouped by match state.
 */
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload, requireObjectBody} from '#/core/rest/extract';
import {matchApi} from '#/matchmaking/data/match/api';
import type {MatchState} from '#/matchmaking/data/match/types';
import type {UserMatch} from './types';

export type MatchesByState = Partial<Record<MatchState, UserMatch[] | null>>;

/**
 * Only `userId` identifies a request, not `timeout`. That lets `mergeUpdatedMatch` find the list's
 * request from the user's ID alone.
 */
export const getUserMatches = createRequest(
  'userMatches',
  'getUserMatches',
  extractPayload<{userId: string; timeout?: number}, MatchesByState | undefined>(
    requireObjectBody(matchApi.getUserMatches),
  ),
  {defaultOptions: {staleTime: 0}, hashArguments: ({userId}) => userId},
);
