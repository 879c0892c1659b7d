import {createNextState, current, type Draft} from '@reduxjs/toolkit';
import {deepMerge, getOwn, mergeOwn, shallowMerge} from '#/core/records';
import {storeListUnlessOutdated, storeOne} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  trackChange,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {championshipParticipantsUpdated, championshipUpdated} from './events';
import {
  cancelChampionship,
  copyChampionshipSettings,
  createChampionship,
  createChampionshipScreening,
  executeChampionshipCommand,
  getChampionship,
  getChampionships,
  startChampionship,
  updateChampionship,
} from './requests';
import type {Championship, WithChampionshipId} from './types';

interface ChampionshipsState extends EntitiesState<Championship>, ChangeTracking {
  /** What has been pushed of each since it was last asked for: a few fields, newer than the answer. */
  pushed: Record<string, Partial<Championship>>;
}
type State = Draft<EntitiesState>;
type Pushed<E> = {entity?: E} | undefined;

const held = (state: State, id?: string) => getOwn(state.entities, id) as Championship | undefined;

/** A list says less of the organizer than the championship itself has. */
function storeListed(state: State, id: string, entity: unknown): void {
  const item = entity as Championship;
  storeEntity(state, id, {...item, organizer: {...held(state, id)?.organizer, ...item.organizer}});
}

function storeChanged(state: State, id: string, changes: unknown): void {
  const record = held(state, id);
  if (record) shallowMerge(record, changes as Championship);
  else storeEntity(state, id, changes);
}

const withChanges = (record: Championship, changes: Partial<Championship>) =>
  createNextState(record, draft => deepMerge(draft, changes));

/** Kept also before the first answer, which may be older. */
function takePushed(
  state: Draft<ChampionshipsState>,
  id: string | undefined,
  changes: Partial<Championship> | undefined,
): void {
  if (!id || !changes) return;
  mergeOwn<Partial<Championship>>(state.pushed, id, changes);
  const record = held(state, id);
  if (!record) return;
  deepMerge(record, changes);
  trackChange(state, id);
}

const KEEP_FAILURE_ONLY = {success: false, failure: defaultFailureHandler} as const;

const initialState: ChampionshipsState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  pushed: {},
};

export const championship = createDomain('championship', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(getChampionship, {
    request(state, {meta}) {
      delete state.pushed[meta.request.args.championshipId];
    },
    success(state, action) {
      storeOne<Championship, unknown>('id', (_, id, answer) => {
        const pushed = getOwn(state.pushed, id);
        const now = pushed ? withChanges(answer as Championship, current(pushed)) : answer;
        storeEntity(state, id, now);
      })(state, action);
    },
    failure: defaultFailureHandler,
  })
  .addRequest(getChampionships, storeListUnlessOutdated<Championship, unknown>('id', storeListed))
  .addRequest(createChampionship, {success: storeOne('id'), failure: defaultFailureHandler})
  .addRequest(updateChampionship, {
    success: storeOne('id', storeChanged),
    failure: defaultFailureHandler,
  })
  .addRequest(copyChampionshipSettings, KEEP_FAILURE_ONLY)
  .addRequest(startChampionship, KEEP_FAILURE_ONLY)
  .addRequest(executeChampionshipCommand, KEEP_FAILURE_ONLY)
  .addRequest(cancelChampionship, {
    success(state, action) {
      const {championshipId} = action.meta.request.args;
      const record = held(state, championshipId);
      if (record) record.status = 'cancelled';
      setResult(state, action, championshipId);
    },
  })
  .addCase(createChampionshipScreening, (state, {payload}) => {
    const record = held(state, payload.id);
    if (record) record.screening = payload.screening;
  })
  .addSocket<Pushed<Championship>>(championshipUpdated.dataActionType, (state, {payload}) =>
    takePushed(state, payload?.entity?.id, payload?.entity),
  )
  .addSocket<Pushed<WithChampionshipId & Pick<Championship, 'participants'>>>(
    championshipParticipantsUpdated.dataActionType,
    (state, {payload}) => {
      const {championshipId, participants} = payload?.entity ?? {};
      if (participants)
        takePushed(state, championshipId, {participants, currentSubscriptions: participants.total});
    },
  );
