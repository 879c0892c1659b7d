import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, requireObjectBody} from '#/core/rest/extract';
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
  // Count the rows of the response, not the stored blocks. Blocks of deleted accounts aren't
  // stored, so a full page can look incomplete.
  {hasMoreSelector: ({limit = api.BLOCKS_PAGE_SIZE}, response) => (response?.length ?? 0) >= limit},
);
export const getBlocksStatus = createRequest<BlockStatusQuery, BlockResponse[]>(
  DOMAIN,
  'getBlocksStatus',
  // Without a body, the user would count as not blocked.
  extractPayload(requireObjectBody(api.getBlockStatusesForUser)),
);

const createBlockMutation = (event: string, callApi: typeof api.blockEntity) =>
  createMutation<BlockChange, BlockRecord>(DOMAIN, event, extractPayload(callApi));

export const blockEntity = createBlockMutation('blockEntity', api.blockEntity);
export const unblockEntity = createBlockMutation('unblockEntity', api.unblockEntity);
export const changeBlockTypeForEntity = createBlockMutation(
  'changeBlockTypeForEntity',
  api.changeBlockTypeForEntity,
);
