import {generateCustomId} from '#/core/requests/requestArgs';
import type {BlockList, BlockStatusQuery, BlockTarget} from './types';

export const createBlockRecordId = ({userId, entityId, entityType}: BlockTarget): string =>
  generateCustomId(userId, entityId, entityType);

export const createUserBlockRecordId = ({userId, blockType}: BlockList): string =>
  generateCustomId(userId, blockType);

/**
 * Creates the query for the block status of one user or organizer. Every caller must use this
 * function, because the request ID is derived from the query.
 */
export const createStatusQuery = ({
  userId,
  entityId,
  entityType,
}: BlockTarget): BlockStatusQuery => ({
  userId,
  entities: entityType === 'organizer' ? {organizers: [entityId]} : {users: [entityId]},
});
