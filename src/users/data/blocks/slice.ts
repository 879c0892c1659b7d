/*
 * Keeps the accounts that users have blocked in a Redux slice, as one record per user and entity
 * plus ID lists per user and block type. Responses go through `storeBlocks`, which fills the
 * records. List responses then extend the indexes, while status responses update one request
 * record per entity. Blocking, unblocking and removals found by a status check call `trackChange`,
 * so that responses already in flight can't bring back the earlier state.
 */
import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultDraftRequest,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {
  type EntitiesState,
  type PendingAction,
  type RequestRecord,
  RequestStatus,
  type SucceededAction,
} from '#/core/requests/types';
import {clientTimeNow} from '#/core/time/clock';
import {createBlockRecordId, createStatusQuery, createUserBlockRecordId} from './ids';
import * as requests from './requests';
import {
  type BlockChange,
  type BlockList,
  type BlockRecord,
  type BlockResponse,
  type BlockStatusQuery,
  type BlockTarget,
  BlockType,
} from './types';

/**
 * A record can be in `entities` without being in a list, because status responses store blocks
 * without adding them to `indexes`.
 */
interface BlocksState extends EntitiesState<BlockRecord> {
  /** The block IDs for each user and block type, in the order in which the blocks were stored. */
  indexes: Record<string, {index: string[]}>;
}
type State = Draft<BlocksState>;

/**
 * Stores the blocks from a response. Skips a block if the same entity was blocked or unblocked
 * after the request was sent. Returns the IDs of all blocks from the response that are now in the
 * store.
 */
function storeBlocks(
  state: State,
  action: PendingAction<{userId: string}>,
  records?: BlockResponse[] | null,
): string[] {
  const {userId} = action.meta.request.args;
  return (records ?? []).flatMap(record => {
    if (!record?.blocked) return [];
    const {id: entityId, type: entityType} = record.blocked;
    const id = createBlockRecordId({userId, entityId, entityType});
    if (!isResponseOutdated(state, action, id)) storeEntity(state, id, record);
    // If the entity was blocked while the request was in flight, the newer record stays and its ID
    // is still returned. If it was unblocked, there is no record, so the ID is left out.
    return state.entities[id] ? [id] : [];
  });
}

/**
 * Returns the given `ids` rather than the whole list, so that callers can store them as the result
 * of a single request.
 */
function addToIndex(state: State, list: BlockList, ids: string[]): string[] {
  const key = createUserBlockRecordId(list);
  state.indexes[key] = {index: addIds(state.indexes[key]?.index, ids)};
  return ids;
}

/**
 * Deletes the record and takes its ID out of the user's lists, except the list for `keptType`. If
 * a social block becomes a matchmaking block, `keptType` is `matchmaking`: the ID leaves the
 * social list, and `storeChangedBlock` then adds it to the other one.
 */
function removeBlock(state: State, target: BlockTarget, keptType?: BlockType): void {
  const id = createBlockRecordId(target);
  delete state.entities[id];
  for (const blockType of Object.values(BlockType)) {
    const list = state.indexes[createUserBlockRecordId({userId: target.userId, blockType})];
    if (blockType !== keptType && list?.index.includes(id))
      list.index = removeIds(list.index, [id]);
  }
}

function storeChangedBlock(
  state: State,
  {payload, meta}: SucceededAction<BlockChange, BlockRecord>,
) {
  const change = meta.request.args;
  const id = createBlockRecordId(change);
  trackChange(state, id);
  // This also deletes the stored record, so it must run before `storeEntity`.
  removeBlock(state, change, change.blockType);
  storeEntity(state, id, payload);
  addToIndex(state, change, [id]);
}

const getBlockTargets = ({userId, entities: {users = [], organizers = []}}: BlockStatusQuery) => [
  ...users.map((entityId): BlockTarget => ({userId, entityId, entityType: 'user'})),
  ...organizers.map((entityId): BlockTarget => ({userId, entityId, entityType: 'organizer'})),
];

/**
 * Updates the request record for the block status of a single entity. Hooks read this record, even
 * if the status was requested for several entities at once.
 */
function updateStatusRequest(
  state: State,
  target: BlockTarget,
  progress: Partial<RequestRecord>,
): void {
  // The ID comes from a query for this target alone. A request for two users and one organizer
  // therefore updates three records.
  const {requestId} = requests.getBlocksStatus.getRequestIdAndPagination(createStatusQuery(target));
  // Later spreads win, so fields that `progress` omits keep their values. After a failure, for
  // example, the previous `result` is still there.
  state.requests[requestId] = {...defaultDraftRequest, ...state.requests[requestId], ...progress};
}

const initialState: BlocksState = {...createEntitiesState(), indexes: {}};

export const blocks = createDomain('blocks', initialState, {disableDefaultFailureHandler: true})
  .addRequest(requests.getBlocksSummary, {
    success(state, action) {
      const {userId} = action.meta.request.args;
      const ids = [BlockType.Matchmaking, BlockType.Social].flatMap(blockType => {
        // A block type that is missing from the payload counts as an empty list.
        const storedIds = storeBlocks(state, action, action.payload?.[blockType]?.results);
        return addToIndex(state, {userId, blockType}, storedIds);
      });
      setResult(state, action, ids);
    },
  })
  .addRequest(requests.getBlocks, {
    success(state, action) {
      const {userId, type: blockType} = action.meta.request.args;
      const ids = storeBlocks(state, action, action.payload);
      setResult(state, action, addToIndex(state, {userId, blockType}, ids));
    },
  })
  .addRequest(requests.getBlocksStatus, {
    request(state, action) {
      const progress = {status: RequestStatus.Loading, lastRequested: clientTimeNow()};
      for (const target of getBlockTargets(action.meta.request.args))
        updateStatusRequest(state, target, progress);
    },
    success(state, action) {
      const query = action.meta.request.args;
      // Must run before the loop, which treats a stored block as removed if its ID isn't in
      // `foundIds`.
      const foundIds = storeBlocks(state, action, action.payload);
      setResult(state, action, foundIds);
      for (const target of getBlockTargets(query)) {
        const id = createBlockRecordId(target);
        // If the response lacks a stored block, the entity was unblocked on another device.
        if (
          state.entities[id] &&
          !foundIds.includes(id) &&
          !isResponseOutdated(state, action, id)
        ) {
          trackChange(state, id);
          // Without `keptType`, the ID is removed from the lists of both block types.
          removeBlock(state, target);
        }
        // The result contains the ID even if the entity isn't blocked. `entities` then has no
        // record for it.
        updateStatusRequest(state, target, {status: RequestStatus.Loaded, result: [id]});
      }
    },
    failure(state, {meta}) {
      for (const target of getBlockTargets(meta.request.args)) {
        updateStatusRequest(state, target, {status: RequestStatus.Failed});
      }
    },
  })
  .addRequest(requests.blockEntity, {success: storeChangedBlock})
  .addRequest(requests.changeBlockTypeForEntity, {success: storeChangedBlock})
  .addRequest(requests.unblockEntity, {
    success(state, {meta}) {
      trackChange(state, createBlockRecordId(meta.request.args));
      removeBlock(state, meta.request.args);
    },
  });
