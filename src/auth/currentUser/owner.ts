import type {Reducer, UnknownAction} from '@reduxjs/toolkit';
import {FETCH_CURRENT_SESSION_SUCCESS} from '../session/actions';
import type {SessionRecord} from '../session/types';
import {LOGOUT} from '../tokens/actions';

/** Whose the slices are that outlive the app. */
export interface PersistedDataOwner {
  guid?: string;
  /** They have pressed "Logout", and nothing stays. The app may end before all of it is gone. */
  isLeaving?: boolean;
}

const getSignedInUserId = ({type, payload}: UnknownAction): string | undefined =>
  type === FETCH_CURRENT_SESSION_SUCCESS
    ? (payload as Partial<SessionRecord> | null)?.guid
    : undefined;

export function owner(state: PersistedDataOwner = {}, action: UnknownAction): PersistedDataOwner {
  if (action.type === LOGOUT) {
    const logoutOptions = action.payload as {isComingBack?: boolean} | undefined;
    return {...state, isLeaving: !logoutOptions?.isComingBack};
  }
  const guid = getSignedInUserId(action);
  return guid && guid !== state.guid ? {guid} : state;
}

/**
 * A login can change without a sign-out: a phone that can't read the stored one asks for another. The
 * next player finds nothing in the named slices.
 */
export function cleanForNewUser<S extends {owner: PersistedDataOwner}>(
  reducer: Reducer<S>,
  names: readonly (keyof S)[],
): Reducer<S> {
  return (state, action: UnknownAction) => {
    const [previousUserId, nextUserId] = [state?.owner?.guid, getSignedInUserId(action)];
    if (!state || !previousUserId || !nextUserId || previousUserId === nextUserId)
      return reducer(state, action);
    const nextState = {...state};
    for (const name of names) delete nextState[name];
    return reducer(nextState, action);
  };
}
