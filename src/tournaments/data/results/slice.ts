/*
 * Keeps the merged results of each championship in a Redux domain that is fed by two requests and
 * a socket event. All of them end in `mergeIntoState`, which combines the incoming groups with the
 * stored ones. A response is first checked for being outdated and complete, whereas an event calls
 * `trackChange` and then merges with the default flags.
 */
import type {Draft} from '@reduxjs/toolkit';
import {original} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {WithChampionshipId} from '../championship/types';
import {championshipLiveResults} from './events';
import {getPlacements, getRawPlacements, mergeResults} from './mergeResults';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';
import type {ChampionshipResults} from './types';

type State = Draft<EntitiesState<ChampionshipResults>>;

/**
 * Removes stored participants who are missing from `groups`, because they were disqualified.
 * `groups` must be the complete results, not a single page.
 */
function removeUnlistedPlacements(storedResults: ChampionshipResults | undefined, groups: unknown) {
  const listedIds = new Set(getPlacements(groups).map(({id}) => id));
  // A placement without a name is kept even if its ID isn't listed, because its place is still
  // undecided. If a, b and an unnamed placement are stored and only a is listed, b is dropped and
  // the other two remain.
  return storedResults?.map(group => ({
    ...group,
    placements: group.placements.filter(({id, name}) => !name || listedIds.has(id)),
  }));
}

function mergeIntoState(
  state: State,
  championshipId: string,
  groups: unknown,
  {isOutdated = false, isComplete = false} = {},
): void {
  // `original` returns the state from before this reducer ran, so the merge works on plain objects
  // instead of Immer drafts. Changes made earlier in the same reducer aren't visible here.
  const storedResults = getOwn(original(state.entities), championshipId);
  // Being absent from a single page or from an outdated response doesn't prove a disqualification,
  // so in both cases the stored groups go into the merge unfiltered.
  const remainingResults =
    isComplete && !isOutdated ? removeUnlistedPlacements(storedResults, groups) : storedResults;
  storeEntity(state, championshipId, mergeResults(remainingResults, groups, isOutdated));
}

function storeResults(state: State, action: SucceededAction<WithChampionshipId>): void {
  const {championshipId} = action.meta.request.args;
  const isOutdated = isResponseOutdated(state, action, championshipId);
  // A payload that isn't an array doesn't count as complete, so it can't cause any removals.
  const isComplete =
    action.type === getChampionshipResults.success.type && Array.isArray(action.payload);
  mergeIntoState(state, championshipId, action.payload, {isOutdated, isComplete});
  // Store one ID per placement, including undecided ones. Otherwise, the page would be shorter than
  // its limit and count as the last page.
  setResult(
    state,
    action,
    getRawPlacements(action.payload).map(placement => placement?.id ?? ''),
  );
}

/** The placement groups of each championship, best first. */
export const championshipResults = createDomain(
  'championshipResults',
  createEntitiesState<ChampionshipResults>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipResults, {success: storeResults})
  .addRequest(getPaginatedChampionshipResults, {success: storeResults})
  .addSocket<(WithChampionshipId & {placement_groups?: unknown}) | undefined>(
    championshipLiveResults.dataActionType,
    (state, {payload}) => {
      // An event without an array of groups is ignored before `trackChange`, so it doesn't count
      // as a change either.
      if (!Array.isArray(payload?.placement_groups)) return;
      trackChange(state, payload.championshipId);
      // With the default flags, the event counts as current but not as the complete list, so no
      // stored participant is filtered out beforehand.
      mergeIntoState(state, payload.championshipId, payload.placement_groups);
    },
  );
