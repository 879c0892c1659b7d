import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {
  createDomain,
  defaultDraftRequest,
  emptyEntities,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {
  type EntitiesState,
  type RequestRecord,
  RequestStatus,
  type SucceededAction,
} from '#/core/requests/types';
import {clientTimeNow} from '#/core/time/clock';
import {createBlockRecordId, createUserBlockRecordId, statusQueryOf} from './ids';
import * as requests from './requests';
import {
  type BlockChange,
  type BlockList,
  type BlockRecord,
  type BlockTarget,
  BlockType,
  type StatusQuery,
} from './types';

interface BlocksState extends EntitiesState<BlockRecord> {
  /** The blocks of one user and type, in the order in which they became known. */
  indexes: Record<string, {index: string[]}>;
}
type State = Draft<BlocksState>;

function store(state: State, userId: string, records: BlockRecord[] | undefined): string[] {
  return (records ?? []).map(record => {
    const {id: entityId, type: entityType} = record.blocked;
    const id = createBlockRecordId({userId, entityId, entityType});
    storeEntity(state, id, record);
    return id;
  });
}

function addToIndex(state: State, list: BlockList, ids: string[]): string[] {
  const key = createUserBlockRecordId(list);
  state.indexes[key] = {index: addIds(state.indexes[key]?.index, ids)};
  return ids;
}

function remove(state: State, target: BlockTarget, keptIn?: BlockType): void {
  const id = createBlockRecordId(target);
  delete state.entities[id];
  for (const blockType of Object.values(BlockType)) {
    const list = state.indexes[createUserBlockRecordId({userId: target.userId, blockType})];
    if (blockType !== keptIn && list?.index.includes(id)) list.index = removeIds(list.index, [id]);
  }
}

function storeChange(state: State, {payload, meta}: SucceededAction<BlockChange, BlockRecord>) {
  const change = meta.request.args;
  const id = createBlockRecordId(change);
  remove(state, change, change.blockType);
  storeEntity(state, id, payload);
  addToIndex(state, change, [id]);
}

const targetsOf = ({userId, entities: {users = [], organizers = []}}: StatusQuery) => [
  ...users.map((entityId): BlockTarget => ({userId, entityId, entityType: 'user'})),
  ...organizers.map((entityId): BlockTarget => ({userId, entityId, entityType: 'organizer'})),
];

/** A view that watches one entity follows every question that includes it. */
function reportOn(state: State, target: BlockTarget, progress: Partial<RequestRecord>): void {
  const {requestId} = requests.getBlocksStatus.getRequestIdAndPagination(statusQueryOf(target));
  state.requests[requestId] = {...defaultDraftRequest, ...state.requests[requestId], ...progress};
}

const initialState: BlocksState = {...emptyEntities(), indexes: {}};

export const blocks = createDomain('blocks', initialState, {disableDefaultFailureHandler: true})
  .addRequest(requests.getBlocksSummary, {
    success(state, action) {
      const {userId} = action.meta.request.args;
      const ids = [BlockType.Matchmaking, BlockType.Social].flatMap(blockType => {
        const stored = store(state, userId, action.payload?.[blockType]?.results);
        return addToIndex(state, {userId, blockType}, stored);
      });
      setResult(state, action, ids);
    },
  })
  .addRequest(requests.getBlocks, {
    success(state, action) {
      const {userId, type: blockType} = action.meta.request.args;
      const ids = store(state, userId, action.payload);
      setResult(state, action, addToIndex(state, {userId, blockType}, ids));
    },
  })
  .addRequest(requests.getBlocksStatus, {
    request(state, {meta}) {
      const progress = {status: RequestStatus.Loading, lastRequested: clientTimeNow()};
      for (const target of targetsOf(meta.request.args)) reportOn(state, target, progress);
    },
    success(state, action) {
      const query = action.meta.request.args;
      const found = store(state, query.userId, action.payload);
      setResult(state, action, found);
      for (const target of targetsOf(query)) {
        const id = createBlockRecordId(target);
        // Unblocked on another device.
        if (!found.includes(id)) remove(state, target);
        reportOn(state, target, {status: RequestStatus.Loaded, result: [id]});
      }
    },
    failure(state, {meta}) {
      for (const target of targetsOf(meta.request.args)) {
        reportOn(state, target, {status: RequestStatus.Failed});
      }
    },
  })
  .addRequest(requests.blockEntity, {success: storeChange})
  .addRequest(requests.changeBlockTypeForEntity, {success: storeChange})
  .addRequest(requests.unblockEntity, {
    success: (state, {meta}) => remove(state, meta.request.args),
  });
