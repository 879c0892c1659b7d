import type {Draft} from '@reduxjs/toolkit';
import {original} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {createDomain, emptyEntities, setResult, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {ByChampionship} from '../championship/types';
import {championshipLiveResults} from './events';
import {mergeResults, placementsOf} from './mergeResults';
import {getChampionshipResults, getPaginatedChampionshipResults} from './requests';
import type {ChampionshipResults} from './types';

type State = Draft<EntitiesState<ChampionshipResults>>;

function merge(state: State, championshipId: string, groups: unknown, isPage = false): void {
  const held = getOwn(original(state.entities), championshipId);
  storeEntity(state, championshipId, mergeResults(held, groups, {isPage}));
}

const storeAnswer =
  (isPage: boolean) => (state: State, action: SucceededAction<ByChampionship>) => {
    merge(state, action.meta.request.args.championshipId, action.payload, isPage);
    // As many as the answer has places, decided or not: a shorter page is the last.
    setResult(
      state,
      action,
      placementsOf(action.payload).map(({id}) => id ?? ''),
    );
  };

/** The placement groups of each championship, the best first. */
export const championshipResults = createDomain(
  'championshipResults',
  emptyEntities<ChampionshipResults>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipResults, {success: storeAnswer(false)})
  .addRequest(getPaginatedChampionshipResults, {success: storeAnswer(true)})
  .addSocket<(ByChampionship & {placement_groups?: unknown}) | undefined>(
    championshipLiveResults.dataActionType,
    (state, {payload}) => {
      if (Array.isArray(payload?.placement_groups))
        merge(state, payload.championshipId, payload.placement_groups);
    },
  );
