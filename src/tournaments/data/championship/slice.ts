/*
 * Keeps championship records by ID in the store and merges request responses and socket events
 * into them. Both socket handlers go through `storeEventChanges`, which writes each change to the
 * stored record and also collects it in `newerChanges`. `getChampionship` empties that collection
 * for its championship when it starts and lays whatever has been collected since over the response
 * when it succeeds. An event that arrives while the request is running therefore survives an older
 * response.
 */
import {createNextState, current, type Draft} from '@reduxjs/toolkit';
import {deepMerge, getOwn, mergeOwn, shallowMerge} from '#/core/records';
import {storeList, storeOne, type WriteEntity} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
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

interface ChampionshipsState extends EntitiesState<Championship> {
  /**
   * The fields that have changed since a championship was last requested, by championship ID. They
   * are applied again to the response, because it might be older.
   */
  newerChanges: Record<string, Partial<Championship>>;
}
type State = Draft<EntitiesState>;
type EventPayload<E> = {entity?: E} | undefined;

const getStoredChampionship = (state: State, id?: string) =>
  getOwn(state.entities, id) as Championship | undefined;

/**
 * Stores a championship from a list. Lists contain only some fields of the organizer, so the
 * organizer's other fields are kept from the stored championship.
 */
const storeListedChampionship: WriteEntity<Championship> = (state, id, item, isOutdated) => {
  // An outdated list item is dropped as a whole, so the stored record stays as it is.
  if (isOutdated) return;
  // Fields of the listed organizer win over stored ones. Spreading null or undefined adds nothing,
  // so this also works if either organizer is missing.
  const organizer = {...getOwn(state.entities, id)?.organizer, ...item.organizer};
  storeEntity(state, id, {...item, organizer});
};

function storeUpdatedChampionship(state: State, id: string, changes: unknown): void {
  const record = getStoredChampionship(state, id);
  if (record) shallowMerge(record, changes as Championship);
  else storeEntity(state, id, changes);
}

/**
 * Immer applies the merge to a draft, so the passed `record` itself isn't mutated.
 */
const applyChanges = (record: Championship, changes: Partial<Championship>) =>
  createNextState(record, draft => deepMerge(draft, changes));

/** Merges the changes from an event into the stored championship, and into `newerChanges`. */
function storeEventChanges(
  state: Draft<ChampionshipsState>,
  id: string | undefined,
  changes: Partial<Championship> | undefined,
): void {
  if (!id || !changes) return;
  // This must come before the check for a stored record. Otherwise, an event that arrives during a
  // championship's first request would be lost.
  mergeOwn<Partial<Championship>>(state.newerChanges, id, changes);
  const record = getStoredChampionship(state, id);
  if (!record) return;
  deepMerge(record, changes);
  trackChange(state, id);
}

const STORE_ERROR_ONLY = {success: false, failure: defaultFailureHandler} as const;

const initialState: ChampionshipsState = {...createEntitiesState(), newerChanges: {}};

/**
 * With the default failure handler disabled, requests that need it name `defaultFailureHandler`
 * themselves.
 */
export const championship = createDomain('championship', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(getChampionship, {
    request(state, {meta}) {
      // Only changes that arrive after this point are applied to the response. For example, if an
      // event raises `participants.total` to 12 during the request and the response still says 11,
      // 12 is stored.
      delete state.newerChanges[meta.request.args.championshipId];
    },
    success(state, action) {
      storeOne<Championship, unknown>('id', (_, id, response) => {
        // `changes` is a draft of this reducer's state. `current` turns it into a plain copy, so
        // that no part of that draft ends up in the separate draft of `applyChanges`.
        const changes = getOwn(state.newerChanges, id);
        storeEntity(state, id, changes ? applyChanges(response, current(changes)) : response);
      })(state, action);
    },
    failure: defaultFailureHandler,
  })
  .addRequest(getChampionships, {success: storeList('id', storeListedChampionship)})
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
      // The status is set without reading the response. If the championship isn't stored, only the
      // result is set.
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
      // The fallback to an empty object lets an event without a payload or entity pass through
      // without an error.
      const {championshipId, participants} = payload?.entity ?? {};
      if (participants)
        storeEventChanges(state, championshipId, {
          participants,
          currentSubscriptions: participants.total,
        });
    },
  );
