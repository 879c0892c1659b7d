/*
 * Sends the REST requests that read and change a user's blocks. Adding, removing and changing a
 * block share one path and one body format and differ in the HTTP method.
 */
import {READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {BlockChange, BlockList, BlockStatusQuery, BlocksPage} from './types';

const users = zelvanApi.createEndpoint('/blocks/v1/users');

export interface BlocksSummaryQuery {
  userId: string;
  limit?: number;
  sort?: string;
}

/**
 * Without the encoding, a slash in an ID would add a segment to the path.
 */
const getBlocksPath = (userId: string) => `${encodePathSegment(userId)}/blocks`;

const createRequestBody = ({entityId, entityType, blockType}: BlockChange) => ({
  blocked: {id: entityId, type: entityType},
  type: blockType,
});

/**
 * `getBlocks` uses the same default to detect further pages: 10 rows mean there may be more, and 9
 * rows end the list.
 */
export const BLOCKS_PAGE_SIZE = 10;

export const getBlocksForUser = ({
  userId,
  limit = BLOCKS_PAGE_SIZE,
  offset = 0,
  type,
}: BlocksPage) => users.get(getBlocksPath(userId), {params: {limit, offset, type}});
export const getBlocksCountForUser = ({userId, blockType}: BlockList) =>
  users.get(`${getBlocksPath(userId)}/count`, {params: {type: blockType}});
export const getBlocksSummaryForUser = ({
  userId,
  limit = 10,
  sort = '-disabled,-updated_at',
}: BlocksSummaryQuery) => users.get(`${getBlocksPath(userId)}/summary`, {params: {limit, sort}});
/**
 * Only reads, but the entities are sent in a body, hence a POST marked as read-only.
 */
export const getBlockStatusesForUser = ({userId, entities}: BlockStatusQuery) =>
  users.post(`${encodePathSegment(userId)}/block-status`, {entities}, READ_ONLY_POST);

export const blockEntity = (change: BlockChange) =>
  users.post(getBlocksPath(change.userId), createRequestBody(change));
/**
 * Unlike `post` and `patch`, `delete` takes its body as `data` within the options.
 */
export const unblockEntity = (change: BlockChange) =>
  users.delete(getBlocksPath(change.userId), {data: createRequestBody(change)});
export const changeBlockTypeForEntity = (change: BlockChange) =>
  users.patch(getBlocksPath(change.userId), createRequestBody(change));
