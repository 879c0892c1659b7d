import {generateCustomId} from '#/core/requests/requestArgs';
import type {UserInGame} from '../types';

export const makeUserStatsId = ({gameId, userId}: UserInGame) => `${gameId}/${userId}`;

/** Of a player's stats as they were at the time of one match. */
export const generateLifetimeStatsId = ({
  matchId,
  game,
  playerId,
}: Partial<Record<'matchId' | 'game' | 'playerId', string>>) =>
  generateCustomId(matchId, game, playerId);
