import type {Draft} from '@reduxjs/toolkit';
import {original} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {WithChampionshipId} from '../championship/types';
import {championshipLiveResults} from './events';
import {listPlaces, mergeResults, placementsOf} from './mergeResults';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';
import type {ChampionshipResults} from './types';

type State = Draft<EntitiesState<ChampionshipResults> & ChangeTracking>;

/** Whom the complete results don't name has been struck off. A page can't tell. */
function keepNamed(held: ChampionshipResults | undefined, groups: unknown) {
  const named = new Set(placementsOf(groups).map(({id}) => id));
  return held?.map(group => ({
    ...group,
    placements: group.placements.filter(({id, name}) => !name || named.has(id)),
  }));
}

function merge(
  state: State,
  championshipId: string,
  groups: unknown,
  {isLate = false, isWhole = false} = {},
): void {
  const held = getOwn(original(state.entities), championshipId);
  const kept = isWhole && !isLate ? keepNamed(held, groups) : held;
  storeEntity(state, championshipId, mergeResults(kept, groups, isLate));
}

const storeAnswer = {
  request: trackRequestStart,
  success(state: State, action: SucceededAction<WithChampionshipId>) {
    const {championshipId} = action.meta.request.args;
    const isLate = isResponseOutdated(state, action, championshipId);
    const isWhole =
      action.type === getChampionshipResults.success.type && Array.isArray(action.payload);
    merge(state, championshipId, action.payload, {isLate, isWhole});
    // As many as the answer has places, decided or not: a shorter page is the last.
    setResult(
      state,
      action,
      listPlaces(action.payload).map(place => place?.id ?? ''),
    );
  },
};

/** The placement groups of each championship, the best first. */
export const championshipResults = createDomain(
  'championshipResults',
  {...createEntitiesState<ChampionshipResults>(), ...createChangeTracking()},
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipResults, storeAnswer)
  .addRequest(getPaginatedChampionshipResults, storeAnswer)
  .addSocket<(WithChampionshipId & {placement_groups?: unknown}) | undefined>(
    championshipLiveResults.dataActionType,
    (state, {payload}) => {
      if (!Array.isArray(payload?.placement_groups)) return;
      trackChange(state, payload.championshipId);
      merge(state, payload.championshipId, payload.placement_groups);
    },
  );
