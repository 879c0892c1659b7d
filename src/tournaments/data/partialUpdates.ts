import type {Draft} from '@reduxjs/toolkit';
import {getOwn, omitNulls} from '#/core/records';
import {type ChangeTracking, trackChange} from '#/core/requests/changeTracking';
import {storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';

/**
 * A push may say no more than which record has changed. A field that is held and wasn't sent may be as
 * it was, or gone: only a read tells.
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
 * A pushed record takes the place of the held one. What a short one lacks stays until it is read, and
 * an answer that is on its way has more to tell. Gives whether it was whole.
 */
export function storeUpdate<E extends object>(
  state: Draft<EntitiesState<E> & ChangeTracking>,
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
