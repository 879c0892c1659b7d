/*
 * Wraps two stats endpoints as requests. The `userStats` domain in the slice stores their
 * successful results as entities.
 */
import {createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractData} from '#/core/rest/extract';
import * as api from '../api';
import type {MatchPlayers, UserInGame, UserStats} from '../types';

/**
 * The hash depends only on the user id and the game id, which also form the stored entity's key.
 */
export const getUserGameStats = createRequest(
  'userStats',
  'getUserStats',
  extractData<Required<UserInGame>, UserStats>(({userId, gameId}) =>
    api.getUserStats(userId, gameId),
  ),
  {hashArguments: ({userId, gameId}) => generateCustomId(userId, gameId)},
);

export const getUserGameLifetimeStats = createRequest(
  'userStats',
  'getUserLifetimeStats',
  extractData<MatchPlayers, unknown[]>(api.getUserLifetimeStats),
);
