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
  /**
   * The fields that were changed by events after a championship was last requested, by championship
   * ID. They are merged into the response, because the response can be older than the events.
   */
  changesFromEvents: Record<string, Partial<Championship>>;
}
type State = Draft<EntitiesState>;
type EventPayload<E> = {entity?: E} | undefined;

const getStoredChampionship = (state: State, id?: string) =>
  getOwn(state.entities, id) as Championship | undefined;

/**
 * Stores a championship from a list. Lists contain only some fields of the organizer, so the
 * organizer's other fields are kept from the stored championship.
 */
function storeListedChampionship(state: State, id: string, entity: unknown): void {
  const item = entity as Championship;
  storeEntity(state, id, {
    ...item,
    organizer: {...getStoredChampionship(state, id)?.organizer, ...item.organizer},
  });
}

function storeUpdatedChampionship(state: State, id: string, changes: unknown): void {
  const record = getStoredChampionship(state, id);
  if (record) shallowMerge(record, changes as Championship);
  else storeEntity(state, id, changes);
}

const applyChanges = (record: Championship, changes: Partial<Championship>) =>
  createNextState(record, draft => deepMerge(draft, changes));

/**
 * Merges the changes from an event into the stored championship. Also adds them to
 * `changesFromEvents`, because the response to a pending request can be older than the event.
 */
function storeEventChanges(
  state: Draft<ChampionshipsState>,
  id: string | undefined,
  changes: Partial<Championship> | undefined,
): void {
  if (!id || !changes) return;
  mergeOwn<Partial<Championship>>(state.changesFromEvents, id, changes);
  const record = getStoredChampionship(state, id);
  if (!record) return;
  deepMerge(record, changes);
  trackChange(state, id);
}

const STORE_ERROR_ONLY = {success: false, failure: defaultFailureHandler} as const;

const initialState: ChampionshipsState = {
  ...createEntitiesState(),
  ...createChangeTracking(),
  changesFromEvents: {},
};

export const championship = createDomain('championship', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(getChampionship, {
    request(state, {meta}) {
      delete state.changesFromEvents[meta.request.args.championshipId];
    },
    success(state, action) {
      storeOne<Championship, unknown>('id', (_, id, response) => {
        const changes = getOwn(state.changesFromEvents, id);
        const updatedChampionship = changes
          ? applyChanges(response as Championship, current(changes))
          : response;
        storeEntity(state, id, updatedChampionship);
      })(state, action);
    },
    failure: defaultFailureHandler,
  })
  .addRequest(
    getChampionships,
    storeListUnlessOutdated<Championship, unknown>('id', storeListedChampionship),
  )
  .addRequest(createChampionship, {success: storeOne('id'), failure: defaultFailureHandler})
  .addRequest(updateChampionship, {
    success: storeOne('id', storeUpdatedChampionship),
    failure: defaultFailureHandler,
  })
  .addRequest(copyChampionshipSettings, STORE_ERROR_ONLY)
  .addRequest(startChampionship, STORE_ERROR_ONLY)
  .addRequest(executeChampionshipCommand, STORE_ERROR_ONLY)
  .addRequest(cancelChampionship, {
    success(state, action) {
      const {championshipId} = action.meta.request.args;
      const record = getStoredChampionship(state, championshipId);
      if (record) record.status = 'cancelled';
      setResult(state, action, championshipId);
    },
  })
  .addCase(createChampionshipScreening, (state, {payload}) => {
    const record = getStoredChampionship(state, payload.id);
    if (record) record.screening = payload.screening;
  })
  .addSocket<EventPayload<Championship>>(championshipUpdated.dataActionType, (state, {payload}) =>
    storeEventChanges(state, payload?.entity?.id, payload?.entity),
  )
  .addSocket<EventPayload<WithChampionshipId & Pick<Championship, 'participants'>>>(
    championshipParticipantsUpdated.dataActionType,
    (state, {payload}) => {
      const {championshipId, participants} = payload?.entity ?? {};
      if (participants)
        storeEventChanges(state, championshipId, {
          participants,
          currentSubscriptions: participants.total,
        });
    },
  );
