import {READ_ONLY_POST} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {BlockChange, BlockList, BlocksPage, StatusQuery} from './types';

const users = zelvanApi.createEndpoint('/blocks/v1/users');

export interface SummaryQuery {
  userId: string;
  limit?: number;
  sort?: string;
}

const blocksOf = (userId: string) => `${encodePathSegment(userId)}/blocks`;

const bodyOf = ({entityId, entityType, blockType}: BlockChange) => ({
  blocked: {id: entityId, type: entityType},
  type: blockType,
});

export const PAGE_SIZE = 10;

export const getBlocksForUser = ({userId, limit = PAGE_SIZE, offset = 0, type}: BlocksPage) =>
  users.get(blocksOf(userId), {params: {limit, offset, type}});
export const getBlocksCountForUser = ({userId, blockType}: BlockList) =>
  users.get(`${blocksOf(userId)}/count`, {params: {type: blockType}});
export const getBlocksSummaryForUser = ({
  userId,
  limit = 10,
  sort = '-disabled,-updated_at',
}: SummaryQuery) => users.get(`${blocksOf(userId)}/summary`, {params: {limit, sort}});
export const getBlockStatusesForUser = ({userId, entities}: StatusQuery) =>
  users.post(`${encodePathSegment(userId)}/block-status`, {entities}, READ_ONLY_POST);

export const blockEntity = (change: BlockChange) =>
  users.post(blocksOf(change.userId), bodyOf(change));
export const unblockEntity = (change: BlockChange) =>
  users.delete(blocksOf(change.userId), {data: bodyOf(change)});
export const changeBlockTypeForEntity = (change: BlockChange) =>
  users.patch(blocksOf(change.userId), bodyOf(change));
