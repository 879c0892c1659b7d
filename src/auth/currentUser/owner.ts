import type {Reducer, UnknownAction} from '@reduxjs/toolkit';
import {FETCH_CURRENT_SESSION_SUCCESS} from '../session/actions';
import type {SessionRecord} from '../session/types';
import {LOGOUT} from '../tokens/actions';

/** The user whose data is stored on the phone. */
export interface PersistedDataOwner {
  guid?: string;
  /**
   * Whether a sign-out must also delete drafts and unsent messages. True after the user has pressed
   * "Logout", but not if the session has expired. Persisted, because the app might be closed before
   * the deletion is complete.
   */
  isLeaving?: boolean;
}

/** Returns the signed-in user's ID if the action contains a newly fetched account. */
const getSignedInUserId = ({type, payload}: UnknownAction): string | undefined =>
  type === FETCH_CURRENT_SESSION_SUCCESS
    ? (payload as Partial<SessionRecord> | null)?.guid
    : undefined;

/** Remembers which user's data is on the phone, and whether a sign-out must delete all of it. */
export function owner(state: PersistedDataOwner = {}, action: UnknownAction): PersistedDataOwner {
  if (action.type === LOGOUT) {
    const logoutOptions = action.payload as {shouldKeepUserContent?: boolean} | undefined;
    return {...state, isLeaving: !logoutOptions?.shouldKeepUserContent};
  }
  const userId = getSignedInUserId(action);
  return userId && userId !== state.guid ? {guid: userId} : state;
}

/** Whether the data of two owners belongs to different users. False if a user is unknown. */
export const hasOwnerChanged = (previous?: PersistedDataOwner, next?: PersistedDataOwner) =>
  Boolean(previous?.guid && next?.guid && previous.guid !== next.guid);

/**
 * Wraps a reducer so that the named slices are cleared when a different user signs in. Needed if
 * the previous user was never signed out, for example because the stored refresh token couldn't be
 * read.
 */
export function cleanForNewUser<S extends {owner: PersistedDataOwner}>(
  reducer: Reducer<S>,
  sliceNames: readonly (keyof S)[],
): Reducer<S> {
  return (state, action: UnknownAction) => {
    const nextOwner = {guid: getSignedInUserId(action)};
    if (!state || !hasOwnerChanged(state.owner, nextOwner)) return reducer(state, action);
    const nextState = {...state};
    for (const name of sliceNames) delete nextState[name];
    return reducer(nextState, action);
  };
}
