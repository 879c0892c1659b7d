import type {Reducer, UnknownAction} from '@reduxjs/toolkit';
import {UNAUTH} from './session';

/** What is true of the device and the process, whoever is signed in. */
const KEPT = ['internetConnection', 'init'] as const;

/** Signing out returns every other slice to its beginning. */
export function cleanOnUnauth<S extends object>(reducer: Reducer<S>): Reducer<S> {
  return (state, action: UnknownAction) => {
    if (action.type !== UNAUTH || !state) return reducer(state, action);
    const kept = Object.fromEntries(
      KEPT.filter(name => name in state).map(name => [name, state[name as keyof S]]),
    );
    return reducer(kept as S, action);
  };
}
