/*
 * Turns the block requests into React hooks. Each hook pairs a request with a selector that
 * derives `data` from the stored request record. Hooks for lists look up the blocks by the IDs in
 * that record, while hooks for changes return the record itself. The swap at the end chains two of
 * the change hooks.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import type {ArgsOrFunction} from '#/core/requests/requestArgsHooks';
import {createSelectEntityListByRequest, selectRequestRecord} from '#/core/requests/selectors';
import type {EntitiesState, RequestOptions} from '#/core/requests/types';
import {createStatusQuery} from './ids';
import {
  blockEntity,
  changeBlockTypeForEntity,
  getBlocks,
  getBlocksStatus,
  getBlocksSummary,
  unblockEntity,
} from './requests';
import type {BlockRecord, BlockTarget} from './types';
import {BlockType} from './types';

const selectBlocks = createSelectEntityListByRequest<BlockRecord>();

export const useGetBlocksSummary = createUseRequestHook(getBlocksSummary, selectBlocks);
export const useGetBlocks = createUseLoadMoreRequestHook(getBlocks, selectBlocks);
/**
 * The same hook under a second name, so a change to `useGetBlocks` affects both.
 */
export const useGetPaginatedBlocks = useGetBlocks;

/**
 * Maps each ID in the result to its block. If the result is `['a', 'b']` and only `a` is stored,
 * `b` is a key with the value undefined. Without a result the whole value is undefined, so callers
 * can tell "not loaded" from "no blocks".
 */
export const useGetBlockStatuses = createUseRequestHook(getBlocksStatus, (slice, record) => {
  if (!Array.isArray(record?.result)) return undefined;
  const {entities} = slice as EntitiesState<BlockRecord>;
  return Object.fromEntries(record.result.map(id => [id, entities[id]]));
});

/**
 * The response is a list even when the query names one entity, so the first block is the answer.
 * An empty or absent list gives undefined.
 */
const useGetFirstBlock = createUseRequestHook(
  getBlocksStatus,
  (slice, record) => selectBlocks(slice, record)?.[0],
);

/** Checks whether a user or organizer is blocked. `data` is undefined if there is no block. */
export function useGetBlockStatusForEntity(
  target: ArgsOrFunction<BlockTarget>,
  options?: RequestOptions,
) {
  // A target function is called inside this one, so it runs only when the request hook asks for
  // the arguments.
  return useGetFirstBlock(
    () => createStatusQuery(typeof target === 'function' ? target() : target),
    options,
  );
}

export const useBlockEntity = createUseDispatchableRequestHook(blockEntity, selectRequestRecord);
export const useUnblockEntity = createUseDispatchableRequestHook(
  unblockEntity,
  selectRequestRecord,
);
export const useChangeBlockTypeForEntity = createUseDispatchableRequestHook(
  changeBlockTypeForEntity,
  selectRequestRecord,
);
export const useDispatchableGetBlocks = createUseDispatchableRequestHook(getBlocks, selectBlocks);

/**
 * `blockedEntityId` is the player to unblock, and `targetEntityId` is the player to block instead.
 */
interface BlockSwap {
  userId: string;
  blockedEntityId: string;
  targetEntityId: string;
}

/**
 * Removes one matchmaking block and then adds another, because each player can have only a few
 * matchmaking blocks.
 */
export function useMatchmakingBlockSwap() {
  const unblock = useUnblockEntity();
  const block = useBlockEntity();
  // `isLoading` covers both requests, and `error` prefers the failure of the removal.
  return {
    dispatchRequest({userId, blockedEntityId, targetEntityId}: BlockSwap): void {
      const change = {userId, entityType: 'user', blockType: BlockType.Matchmaking} as const;
      // The new block is sent only after the removal succeeds. Sending both at once could exceed
      // the limit, and after a failed removal nothing is added.
      unblock.dispatchAndWait({...change, entityId: blockedEntityId}).then(
        () => block.dispatchRequest({...change, entityId: targetEntityId}),
        // Ignore the failure here, because the hook already returns it as `error`.
        () => {},
      );
    },
    isLoading: unblock.isLoading || block.isLoading,
    error: unblock.error ?? block.error,
  };
}
