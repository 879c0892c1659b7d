/*
 * Reads blocks, their order and their status requests from the store. Keys and queries come from
 * the helpers in `ids`, so equal arguments lead to the same entry everywhere.
 */
import type {RootState} from '#/app/rootReducer';
import {createSelectRequestByArgs} from '#/core/requests/selectors';
import {createStableSelector} from '#/core/store/createStableSelector';
import {createBlockRecordId, createStatusQuery, createUserBlockRecordId} from './ids';
import {getBlocksStatus} from './requests';
import type {BlockList, BlockTarget} from './types';

/**
 * Pages count from 0: page 2 with a size of 10 covers the indexes 20 to 29. IDs without a stored
 * block are left out, so a page can be shorter.
 */
interface BlocksPageArgs extends BlockList {
  page: number;
  pageSize: number;
}

const selectBlocks = (state: RootState) => state.blocks.entities;

/**
 * The key contains no block type, so this finds a block of whichever type is stored.
 */
export const selectBlock = (state: RootState, target: BlockTarget) =>
  selectBlocks(state)[createBlockRecordId(target)];
/**
 * Also false while the block hasn't been loaded.
 */
export const selectIsEntityBlocked = (state: RootState, target: BlockTarget): boolean =>
  Boolean(selectBlock(state, target));

/** Increases whenever a block is added or removed, so that lists can refetch. */
export const selectBlockChangeCount = (state: RootState): number =>
  state.blocks.changeTracking.changeCount;

/**
 * Here the key does contain the block type, so each type has its own list.
 */
export const selectBlocksIndexForUser = (state: RootState, list: BlockList) =>
  state.blocks.indexes[createUserBlockRecordId(list)]?.index;

const selectStatusRequest = createSelectRequestByArgs(getBlocksStatus);
export const selectGetBlockStatusForEntityRequest = (state: RootState, target: BlockTarget) =>
  selectStatusRequest(state, createStatusQuery(target));

/** Creates a selector for one page of blocks. */
export const createSelectResultPage = () =>
  createStableSelector(
    [
      selectBlocks,
      selectBlocksIndexForUser,
      (_: RootState, {page}: BlocksPageArgs) => page,
      (_: RootState, {pageSize}: BlocksPageArgs) => pageSize,
    ],
    (blocks, blockIds, page, pageSize) =>
      blockIds?.slice(page * pageSize, (page + 1) * pageSize).flatMap(id => blocks[id] ?? []),
  );
