import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from './api';
import type {
  BlockChange,
  BlockRecord,
  BlocksPage,
  BlocksSummary,
  SentBlock,
  StatusQuery,
} from './types';

const DOMAIN = 'blocks';

export const getBlocksSummary = createRequest<api.SummaryQuery, BlocksSummary>(
  DOMAIN,
  'getSummary',
  extractPayload(api.getBlocksSummaryForUser),
);
export const getBlocks = createRequest<BlocksPage, SentBlock[]>(
  DOMAIN,
  'getBlocks',
  extractPayload(api.getBlocksForUser),
  // Not every block that is sent can be shown: a short list may still go on.
  {hasMoreSelector: ({limit = api.PAGE_SIZE}, sent) => (sent?.length ?? 0) >= limit},
);
export const getBlocksStatus = createRequest<StatusQuery, SentBlock[]>(
  DOMAIN,
  'getBlocksStatus',
  extractPayload(api.getBlockStatusesForUser),
);

const write = (event: string, call: typeof api.blockEntity) =>
  createMutation<BlockChange, BlockRecord>(DOMAIN, event, extractPayload(call));

export const blockEntity = write('blockEntity', api.blockEntity);
export const unblockEntity = write('unblockEntity', api.unblockEntity);
export const changeBlockTypeForEntity = write(
  'changeBlockTypeForEntity',
  api.changeBlockTypeForEntity,
);
