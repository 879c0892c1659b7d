import {generateCustomId} from '#/core/requests/requestArgs';
import type {UserInGame} from '../types';

export const makeUserStatsId = ({gameId, userId}: UserInGame) => `${gameId}/${userId}`;

/** Creates the id of a record that contains a player's lifetime stats at the time of a match. */
export const generateLifetimeStatsId = ({
  matchId,
  game,
  playerId,
}: Partial<Record<'matchId' | 'game' | 'playerId', string>>) =>
  generateCustomId(matchId, game, playerId);
