import type {Draft} from '@reduxjs/toolkit';
import {getOwn, omitNulls} from '#/core/records';
import {type ChangeTracking, trackChange} from '#/core/requests/changeTracking';
import {storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';

/**
 * A push may say no more than which record has changed. A field that is held and wasn't sent may be as
 * it was, or gone: only a read tells.
 */
export function isPartialPush<E extends object>(
  pushed: E,
  held: E | undefined,
  needed: readonly (keyof E)[],
): boolean {
  const said = omitNulls(pushed);
  const known = Object.keys(omitNulls(held ?? {})) as (keyof E)[];
  return [...needed, ...known].some(field => said[field] === undefined);
}

/**
 * A pushed record takes the place of the held one. What a short one lacks stays until it is read, and
 * an answer that is on its way has more to tell. Gives whether it was whole.
 */
export function storePushed<E extends object>(
  state: Draft<EntitiesState<E> & ChangeTracking>,
  id: string,
  pushed: E,
  needed: readonly (keyof E)[],
): boolean {
  const held = getOwn(state.entities, id) as E | undefined;
  const isWhole = !isPartialPush(pushed, held, needed);
  storeEntity(state, id, isWhole ? pushed : {...held, ...omitNulls(pushed)});
  if (isWhole) trackChange(state, id);
  return isWhole;
}
