import {generateCustomId} from '#/core/requests/requestArgs';
import type {UserInGame} from '../types';

export const makeUserStatsId = ({gameId, userId}: UserInGame) => `${gameId}/${userId}`;

/** Creates the id of a player's lifetime stats as they were during a certain match. */
export const generateLifetimeStatsId = ({
  matchId,
  game,
  playerId,
}: Partial<Record<'matchId' | 'game' | 'playerId', string>>) =>
  generateCustomId(matchId, game, playerId);
