import type {Draft} from '@reduxjs/toolkit';
import {getOwn, withoutNulls} from '#/core/records';
import {storeEntity} from '#/core/requests/createDomain';
import {noteChanged, type Overtaking} from '#/core/requests/overtaking';
import type {EntitiesState} from '#/core/requests/types';

/**
 * A push may say no more than which record has changed. A field that is held and wasn't sent may be as
 * it was, or gone: only a read tells.
 */
export function isShort<E extends object>(
  pushed: E,
  held: E | undefined,
  needed: readonly (keyof E)[],
): boolean {
  const said = withoutNulls(pushed);
  const known = Object.keys(withoutNulls(held ?? {})) as (keyof E)[];
  return [...needed, ...known].some(field => said[field] === undefined);
}

/**
 * A pushed record takes the place of the held one. What a short one lacks stays until it is read, and
 * an answer that is on its way has more to tell. Gives whether it was whole.
 */
export function storePushed<E extends object>(
  state: Draft<EntitiesState<E> & Overtaking>,
  id: string,
  pushed: E,
  needed: readonly (keyof E)[],
): boolean {
  const held = getOwn(state.entities, id) as E | undefined;
  const isWhole = !isShort(pushed, held, needed);
  storeEntity(state, id, isWhole ? pushed : {...held, ...withoutNulls(pushed)});
  if (isWhole) noteChanged(state, id);
  return isWhole;
}
