import type {Reducer, Store, UnknownAction} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {makeDecayer} from '#/core/time/backoff';
import {appState} from '#/platform/appState';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {getSessionNumber} from './session';

export const RESTORED = 'persistence/restored';

/** How long to gather changes, by how many writes in a row have failed: a phone may stay full. */
const getWriteDelay = makeDecayer({size: 250, decay: 2, maxSize: 600_000});

type Slices = Record<string, unknown>;

export interface Persistor {
  /** Settles once the stored slices are in the store, or can't be had. */
  restored: Promise<void>;
  /** Writes now what has changed and not been written yet. */
  flush: () => Promise<void>;
}

const getTypeTag = (value: unknown): string => Object.prototype.toString.call(value);

/** An earlier app's copies lie under the same names, in a form of their own: a list may be a text. */
const pickSameType = (stored: object, initial: Slices): Slices =>
  Object.fromEntries(
    Object.entries(stored).filter(
      ([key, value]) => getTypeTag(getOwn(initial, key) ?? value) === getTypeTag(value),
    ),
  );

/**
 * Lets the stored copies of slices take the place of their initial values, each by itself: one that
 * a reducer can't read is left out, and takes no other along.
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
 * Keeps the named slices of a store on the device, each whole under its own name. Signing out
 * writes at once: the next user of the phone must not find the last one's drafts.
 */
export function persistSlices(
  store: Store,
  names: readonly string[],
  /** Names those of the stored slices that outlive the end of a login. */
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
        // The next write tries again.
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
    // A start that finds no login signs out before the copies are here.
    const isSignedOut = session !== getSessionNumber();
    const keptNames = isSignedOut ? selectKeptSlices(stored) : names;
    for (const name of names) if (!keptNames.includes(name)) delete stored[name];
    isRestored = true;
    store.dispatch({type: RESTORED, payload: stored});
    if (isSignedOut) await write();
    // Only what changes from here on needs writing.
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

  // A phone may end an app that is out of sight at any moment.
  appState.onChange(state => {
    if (state !== 'active' && timer) void write();
  });

  return {restored: restore(), flush: () => (isRestored ? write() : Promise.resolve())};
}
