import type {Draft} from '@reduxjs/toolkit';
import {deepMerge, getOwn} from '#/core/records';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, PendingAction, SucceededAction} from '#/core/requests/types';
import {updateUser, updateUserStore} from '../user/requests';
import {getUserSummaries, getUserSummariesV2} from './requests';
import type {UserSummary, UserSummaryV2} from './types';

type Ids = readonly string[];

interface SummariesState extends EntitiesState<UserSummary> {
  /** The users whose summaries are on their way, in whichever list. */
  pendingIds: Record<string, true>;
}

/** Somebody whom the service doesn't know is stored as a bare id, so that nobody asks again. */
function storeSummaries(
  state: Draft<EntitiesState>,
  action: SucceededAction<Ids, Record<string, unknown> | undefined>,
): void {
  const summariesById = new Map(Object.entries(action.payload ?? {}));
  for (const id of action.meta.request.args) storeEntity(state, id, summariesById.get(id) ?? {id});
  setResult(state, action, [...summariesById.keys()]);
}

function removePendingIds(state: Draft<SummariesState>, {meta}: PendingAction<Ids>): void {
  for (const id of meta.request.args) delete state.pendingIds[id];
}

/** Nobody asks for a summary twice, so it follows what the user saves. */
function updateFromAccount(
  state: Draft<EntitiesState<UserSummary | UserSummaryV2>>,
  {payload, meta}: SucceededAction<{userId: string}, Omit<UserSummary, 'id' | 'games'>>,
): void {
  const summary = getOwn(state.entities, meta.request.args.userId);
  const {nickname, avatar, country} = payload;
  if (summary) deepMerge(summary, {nickname, avatar, country});
}

const initialState: SummariesState = {...createEntitiesState(), pendingIds: {}};

export const userSummaries_next = createDomain('userSummaries_next', initialState)
  .addRequest(getUserSummaries, {
    request(state, {meta}) {
      for (const id of meta.request.args) state.pendingIds[id] = true;
    },
    success: storeSummaries,
  })
  .addCase<PendingAction<Ids>>(
    [getUserSummaries.success, getUserSummaries.failure],
    removePendingIds,
  )
  .addCase(updateUser.success, updateFromAccount)
  .addCase(updateUserStore.success, updateFromAccount);

export const userSummaries_next_v2 = createDomain(
  'userSummaries_next_v2',
  createEntitiesState<UserSummaryV2>(),
)
  .addRequest(getUserSummariesV2, {success: storeSummaries})
  .addCase(updateUser.success, updateFromAccount)
  .addCase(updateUserStore.success, updateFromAccount);
