import type {Reducer, UnknownAction} from '@reduxjs/toolkit';
import {UNAUTH} from './session';

/** What is true of the device and the process, whoever is signed in. */
const DEVICE_SLICES = ['internetConnection', 'init'] as const;

/**
 * The end of a login returns every other slice to its beginning, but for those that its player may
 * find again.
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
