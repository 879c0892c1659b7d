/*
 * Holds the summaries of both versions in a slice each, keyed by user ID. A response is stored for
 * all IDs that were requested, and changes to an account are copied into summaries that are
 * already there. The first version also tracks the IDs in flight: they are added when a request
 * starts and removed when it ends, which lets `getMissingUserSummaries` avoid duplicate requests.
 */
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
  /** IDs of the users whose summaries are currently being requested. */
  pendingIds: Record<string, true>;
}

/**
 * Stores the summaries. Users whom the server doesn't know are stored with only their ID, so that
 * they aren't requested again.
 */
function storeSummaries(
  state: Draft<EntitiesState>,
  action: SucceededAction<Ids, Record<string, unknown> | undefined>,
): void {
  // A map finds only IDs from the payload, whereas a lookup in a plain object would also find
  // inherited members such as `constructor`.
  const summariesById = new Map(Object.entries(action.payload ?? {}));
  for (const id of action.meta.request.args) storeEntity(state, id, summariesById.get(id) ?? {id});
  // Lists only the users the server returned. If `a` and `b` are requested and only `b` comes
  // back, both get an entry, but the result is `['b']`.
  setResult(state, action, [...summariesById.keys()]);
}

/**
 * Must run after failures too: an ID left in `pendingIds` would be skipped by later calls of
 * `getMissingUserSummaries`.
 */
function removePendingIds(state: Draft<SummariesState>, {meta}: PendingAction<Ids>): void {
  for (const id of meta.request.args) delete state.pendingIds[id];
}

/** Copies account changes to the user's summary, which isn't refetched after these changes. */
function updateFromAccount(
  state: Draft<EntitiesState<UserSummary | UserSummaryV2>>,
  {payload, meta}: SucceededAction<{userId: string}, Omit<UserSummary, 'id' | 'games'>>,
): void {
  const summary = getOwn(state.entities, meta.request.args.userId);
  const {nickname, avatar, country} = payload;
  // Users without a summary are skipped, since an entry with just these fields would no longer
  // count as missing and the rest wouldn't be fetched.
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

/**
 * Doesn't track pending IDs, which are needed only to fetch missing summaries of the first
 * version.
 */
export const userSummaries_next_v2 = createDomain(
  'userSummaries_next_v2',
  createEntitiesState<UserSummaryV2>(),
)
  .addRequest(getUserSummariesV2, {success: storeSummaries})
  .addCase(updateUser.success, updateFromAccount)
  .addCase(updateUserStore.success, updateFromAccount);
