import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {
  BlockChange,
  BlockRecord,
  BlockResponse,
  BlockStatusQuery,
  BlocksPage,
  BlocksSummary,
} from './types';

const DOMAIN = 'blocks';

export const getBlocksSummary = createRequest<api.BlocksSummaryQuery, BlocksSummary>(
  DOMAIN,
  'getSummary',
  extractPayload(api.getBlocksSummaryForUser),
);
export const getBlocks = createRequest<BlocksPage, BlockResponse[]>(
  DOMAIN,
  'getBlocks',
  extractPayload(api.getBlocksForUser),
  // Not every block that is sent can be shown: a short list may still go on.
  {hasMoreSelector: ({limit = api.BLOCKS_PAGE_SIZE}, response) => (response?.length ?? 0) >= limit},
);
export const getBlocksStatus = createRequest<BlockStatusQuery, BlockResponse[]>(
  DOMAIN,
  'getBlocksStatus',
  extractPayload(api.getBlockStatusesForUser),
);

const createBlockMutation = (event: string, callApi: typeof api.blockEntity) =>
  createMutation<BlockChange, BlockRecord>(DOMAIN, event, extractPayload(callApi));

export const blockEntity = createBlockMutation('blockEntity', api.blockEntity);
export const unblockEntity = createBlockMutation('unblockEntity', api.unblockEntity);
export const changeBlockTypeForEntity = createBlockMutation(
  'changeBlockTypeForEntity',
  api.changeBlockTypeForEntity,
);
