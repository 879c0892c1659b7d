import type {Reducer, Store, UnknownAction} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {makeDecayer} from '#/core/time/backoff';
import {appState} from '#/platform/appState';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {getSessionNumber} from './session';

export const RESTORED = 'persistence/restored';

/**
 * Returns how long to collect changes before writing them. The delay grows with each failed write,
 * because the device's storage can be full for a long time.
 */
const getWriteDelay = makeDecayer({size: 250, decay: 2, maxSize: 600_000});

type Slices = Record<string, unknown>;

export interface Persistor {
  /** Resolves when the stored slices are in the store, or couldn't be read. */
  restored: Promise<void>;
  /** Writes all unsaved changes immediately. */
  flush: () => Promise<void>;
}

const getTypeTag = (value: unknown): string => Object.prototype.toString.call(value);

/**
 * Removes stored fields whose type differs from the initial state, such as a string instead of a
 * list. An older version of the app might have stored them.
 */
const pickSameType = (stored: object, initial: Slices): Slices =>
  Object.fromEntries(
    Object.entries(stored).filter(
      ([key, value]) => getTypeTag(getOwn(initial, key) ?? value) === getTypeTag(value),
    ),
  );

/**
 * Merges the stored slices into the state. Each slice is restored separately, so that an invalid
 * slice doesn't affect the others.
 */
export function withRestoredSlices<S extends object>(
  reducer: Reducer<S>,
  onError: (error: unknown) => void,
): Reducer<S> {
  return (state, action: UnknownAction) => {
    let next = reducer(state, action);
    if (action.type !== RESTORED) return next;
    for (const [name, stored] of Object.entries(action.payload as Slices)) {
      const initial = (next as Slices)[name] as Slices;
      try {
        const slice = {...initial, ...pickSameType(stored as object, initial)};
        // Run the reducer again, because some slices handle `RESTORED`. For example, `drafts` then
        // restores the forms that were open.
        next = reducer({...next, [name]: slice}, action);
      } catch (error) {
        onError(error);
      }
    }
    return next;
  };
}

async function readSlice(name: string): Promise<object | undefined> {
  const text = await keyValueStorage.get(name);
  const slice: unknown = text ? JSON.parse(text) : undefined;
  return slice && typeof slice === 'object' ? slice : undefined;
}

/**
 * Persists the named slices on the device. A sign-out is written immediately, so that the next user
 * of the phone doesn't find the previous user's drafts.
 */
export function persistSlices(
  store: Store,
  names: readonly string[],
  /** Returns the names of the stored slices that are kept after a sign-out. */
  selectKeptSlices: (stored: Slices) => readonly string[],
  onError: (error: unknown) => void,
): Persistor {
  const getSlices = () => store.getState() as Slices;
  let session = getSessionNumber();
  let isRestored = false;
  let failures = 0;
  let writtenSlices: Slices = {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  let pendingWrite = Promise.resolve();

  async function writeSlices(state: Slices, changed: readonly string[]): Promise<void> {
    let hasFailed = false;
    for (const name of changed) {
      try {
        await keyValueStorage.set(name, JSON.stringify(state[name]));
      } catch (error) {
        // Mark the slice as changed, so that the next write includes it again.
        delete writtenSlices[name];
        hasFailed = true;
        onError(error);
      }
    }
    failures = hasFailed ? failures + 1 : 0;
  }

  function write(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    const state = getSlices();
    const changed = names.filter(name => state[name] !== writtenSlices[name]);
    writtenSlices = {...state};
    pendingWrite = pendingWrite.then(() => writeSlices(state, changed));
    return pendingWrite;
  }

  async function restore(): Promise<void> {
    const copies = await Promise.all(
      names.map(async name => [name, await readSlice(name).catch(onError)] as const),
    );
    const stored = Object.fromEntries(copies.filter(([, slice]) => slice));
    // The user might have been signed out while the slices were being read, for example because no
    // login was stored.
    const isSignedOut = session !== getSessionNumber();
    const keptNames = isSignedOut ? selectKeptSlices(stored) : names;
    for (const name of names) if (!keptNames.includes(name)) delete stored[name];
    isRestored = true;
    store.dispatch({type: RESTORED, payload: stored});
    if (isSignedOut) await write();
    // The restored slices are already stored, so only later changes need to be written.
    else writtenSlices = {...getSlices()};
  }

  store.subscribe(() => {
    if (!isRestored) return;
    if (session !== getSessionNumber()) {
      session = getSessionNumber();
      void write();
    } else if (!timer && names.some(name => getSlices()[name] !== writtenSlices[name])) {
      timer = setTimeout(write, getWriteDelay(failures));
    }
  });

  // The system can close an app in the background at any time, so write without delay.
  appState.onChange(state => {
    if (state !== 'active' && timer) void write();
  });

  return {restored: restore(), flush: () => (isRestored ? write() : Promise.resolve())};
}
