import type {Draft} from '@reduxjs/toolkit';
import {getOwn, omitNulls} from '#/core/records';
import {trackChange} from '#/core/requests/changeTracking';
import {storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';

/**
 * Whether a record from an event lacks a required field, or a field that the stored record has. The
 * missing field might be unchanged or removed, so the record must be refetched.
 */
export function isPartialUpdate<E extends object>(
  update: E,
  storedRecord: E | undefined,
  requiredFields: readonly (keyof E)[],
): boolean {
  const updatedFields = omitNulls(update);
  const storedFields = Object.keys(omitNulls(storedRecord ?? {})) as (keyof E)[];
  return [...requiredFields, ...storedFields].some(field => updatedFields[field] === undefined);
}

/**
 * Stores a record from an event, and returns whether the record was complete. If fields are
 * missing, their stored values are kept. The kept values might be outdated, so the response to a
 * pending request can still replace the record.
 */
export function storeUpdate<E extends object>(
  state: Draft<EntitiesState<E>>,
  id: string,
  update: E,
  requiredFields: readonly (keyof E)[],
): boolean {
  const storedRecord = getOwn(state.entities, id) as E | undefined;
  const isComplete = !isPartialUpdate(update, storedRecord, requiredFields);
  storeEntity(state, id, isComplete ? update : {...storedRecord, ...omitNulls(update)});
  if (isComplete) trackChange(state, id);
  return isComplete;
}
