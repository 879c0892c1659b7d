import {generateCustomId} from '#/core/requests/requestArgs';
import type {BlockList, BlockStatusQuery, BlockTarget} from './types';

export const createBlockRecordId = ({userId, entityId, entityType}: BlockTarget): string =>
  generateCustomId(userId, entityId, entityType);

export const createUserBlockRecordId = ({userId, blockType}: BlockList): string =>
  generateCustomId(userId, blockType);

/** The one way to ask about one entity: binding, slice and selector must find the same request. */
export const createStatusQuery = ({
  userId,
  entityId,
  entityType,
}: BlockTarget): BlockStatusQuery => ({
  userId,
  entities: entityType === 'organizer' ? {organizers: [entityId]} : {users: [entityId]},
});
