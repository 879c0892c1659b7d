import type {Reducer, Store, UnknownAction} from '@reduxjs/toolkit';
import {appState} from '#/platform/appState';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {currentSession} from './session';

export const RESTORED = 'persistence/restored';
const WRITE_DELAY_MS = 250;

type Slices = Record<string, unknown>;

export interface Persistor {
  /** Settles once the stored slices are in the store, or can't be had. */
  restored: Promise<void>;
  /** Writes now what has changed and not been written yet. */
  flush: () => Promise<void>;
}

/** Lets the stored copies of slices take the place of their initial values. */
export function restorable<S extends object>(reducer: Reducer<S>): Reducer<S> {
  return (state, action: UnknownAction) => {
    if (action.type !== RESTORED || !state) return reducer(state, action);
    const next: Slices = {...(state as Slices)};
    for (const [name, stored] of Object.entries(action.payload as Slices)) {
      next[name] = {...(next[name] as object), ...(stored as object)};
    }
    return reducer(next as S, action);
  };
}

async function readSlice(name: string): Promise<object | undefined> {
  const text = await keyValueStorage.get(name);
  const slice: unknown = text ? JSON.parse(text) : undefined;
  return slice && typeof slice === 'object' ? slice : undefined;
}

/**
 * Keeps the named slices of a store on the device, each whole under its own name. Signing out
 * writes at once: the next user of the phone must not find the last one's drafts.
 */
export function persistSlices(
  store: Store,
  names: readonly string[],
  onError: (error: unknown) => void,
): Persistor {
  const slices = () => store.getState() as Slices;
  let session = currentSession();
  let isRestored = false;
  let written: Slices = {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve();

  async function writeSlice(name: string, slice: unknown): Promise<void> {
    try {
      await keyValueStorage.set(name, JSON.stringify(slice));
    } catch (error) {
      // The next write tries again.
      delete written[name];
      onError(error);
    }
  }

  function write(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    const state = slices();
    const changed = names.filter(name => state[name] !== written[name]);
    written = {...state};
    writing = writing.then(async () => {
      for (const name of changed) await writeSlice(name, state[name]);
    });
    return writing;
  }

  async function restore(): Promise<void> {
    const copies = await Promise.all(
      names.map(async name => [name, await readSlice(name).catch(onError)] as const),
    );
    const stored = Object.fromEntries(copies.filter(([, slice]) => slice));
    isRestored = true;
    if (session === currentSession()) {
      store.dispatch({type: RESTORED, payload: stored});
      // Only what changes from here on needs writing.
      written = {...slices()};
    } else {
      // Somebody signed out meanwhile: the old copies are overwritten, not brought back.
      await write();
    }
  }

  store.subscribe(() => {
    if (!isRestored) return;
    if (session !== currentSession()) {
      session = currentSession();
      void write();
    } else if (!timer && names.some(name => slices()[name] !== written[name])) {
      timer = setTimeout(write, WRITE_DELAY_MS);
    }
  });

  // A phone may end an app that is out of sight at any moment.
  appState.onChange(state => {
    if (state !== 'active' && timer) void write();
  });

  return {restored: restore(), flush: () => (isRestored ? write() : Promise.resolve())};
}
