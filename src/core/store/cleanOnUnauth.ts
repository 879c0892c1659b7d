import type {Reducer, UnknownAction} from '@reduxjs/toolkit';
import {UNAUTH} from './session';

/** Slices that describe the device or the running app instead of the user. */
const DEVICE_SLICES = ['internetConnection', 'init'] as const;

/**
 * Resets the state after a sign-out. Keeps `DEVICE_SLICES`, and also the slices that
 * `selectKeptSlices` returns, because the same user might sign in again.
 */
export function cleanOnUnauth<S extends object>(
  reducer: Reducer<S>,
  selectKeptSlices: (state: S) => readonly (keyof S)[] = () => [],
): Reducer<S> {
  return (state, action: UnknownAction) => {
    if (action.type !== UNAUTH || !state) return reducer(state, action);
    const names = [...DEVICE_SLICES.filter(name => name in state), ...selectKeptSlices(state)];
    const kept = Object.fromEntries(names.map(name => [name, state[name as keyof S]]));
    return reducer(kept as S, action);
  };
}
