import {createNextState, type Reducer, type Store, type UnknownAction} from '@reduxjs/toolkit';
import isEqual from 'fast-deep-equal';
import {deepMerge, getOwn} from '#/core/records';
import {getStorageRetryDelay, makeDecayer} from '#/core/time/backoff';
import {appState} from '#/platform/appState';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {getSessionNumber} from './session';

export const RESTORED = 'persistence/restored';

/**
 * Returns how long to collect changes before writing them. The delay grows with each failed write,
 * because the device's storage can be full for a long time.
 */
const getWriteDelay = makeDecayer({size: 250, decay: 2, maxSize: 600_000});

/** The app starts without the stored slices if they can't be read for this long. */
const MAX_START_DELAY_MS = 3000;

/** How often to read a slice that can't be read although others can. This takes half a minute. */
const MAX_READS_OF_DAMAGED_SLICE = 10;

const pause = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms));

type Slices = Record<string, unknown>;

export interface Persistor {
  /** Resolves when the stored slices are in the store, or can't be read for some seconds. */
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
 * Merges the changes that were made before the slice could be read into the restored slice. Usually
 * there are none, because the screens open only after `MAX_START_DELAY_MS` without the stored slices.
 */
function mergeEarlyChanges(restored: Slices, current: Slices, initial: Slices): Slices {
  const changes = Object.entries(current).filter(([key, value]) => !isEqual(value, initial[key]));
  if (!changes.length) return restored;
  return createNextState(restored, draft => deepMerge(draft, Object.fromEntries(changes)));
}

/**
 * Merges the stored slices into the state. Each slice is restored separately, so that an invalid
 * slice doesn't affect the others.
 */
export function withRestoredSlices<S extends object>(
  reducer: Reducer<S>,
  onError: (error: unknown) => void,
  /** Removes the records from a stored slice that would make the app fail. */
  removeInvalidRecords: (name: string, slice: Slices) => Slices = (_, slice) => slice,
): Reducer<S> {
  return (state, action: UnknownAction) => {
    if (!state || action.type !== RESTORED) return reducer(state, action);
    const initialState = reducer(undefined, {type: 'persistence/initial'});
    const next = {...state} as Slices;
    for (const [name, stored] of Object.entries(action.payload as Slices)) {
      const initial = (initialState as Slices)[name] as Slices;
      try {
        const slice = {...initial, ...pickSameType(stored as object, initial)};
        // Some slices handle `RESTORED`. For example, `drafts` then restores the forms that were
        // open. Pass only the stored slice, because the current one can contain newer records.
        const restored = reducer(
          {...initialState, [name]: removeInvalidRecords(name, slice)},
          action,
        ) as Slices;
        next[name] = mergeEarlyChanges(restored[name] as Slices, next[name] as Slices, initial);
      } catch (error) {
        onError(error);
      }
    }
    return next as S;
  };
}

interface PersistOptions {
  /** Returns the names of the stored slices that are kept after a sign-out. */
  selectKeptSlices: (slices: Slices) => readonly string[];
  /** Whether the stored slices belong to another user than the one who is signed in now. */
  hasUserChanged: (stored: Slices, current: Slices) => boolean;
  onError: (error: unknown) => void;
}

/**
 * Persists the named slices on the device. A sign-out is written immediately, so that the next user
 * of the phone doesn't find the previous user's drafts. Nothing is written before all slices could
 * be read, because that would delete what they contain.
 */
export function persistSlices(
  store: Store,
  names: readonly string[],
  {selectKeptSlices, hasUserChanged, onError}: PersistOptions,
): Persistor {
  const getSlices = () => store.getState() as Slices;
  const initialSlices = getSlices();
  let session = getSessionNumber();
  /** Whether the stored slices are in the store, or no longer needed. */
  let canOverwrite = false;
  let hasReadSlice = false;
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
    if (hasFailed) timer ??= setTimeout(write, getWriteDelay(failures));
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

  /** Retries until the storage can be read, or until its content is no longer needed. */
  async function readText(name: string): Promise<string | null> {
    for (let attempt = 0; !canOverwrite; attempt++) {
      try {
        const text = await keyValueStorage.get(name);
        hasReadSlice = true;
        return text;
      } catch (error) {
        if (attempt === 0) onError(error);
        // If the storage works for other slices, this one is damaged. Give it up, because until then
        // the others can be neither restored nor written.
        if (hasReadSlice && attempt + 1 >= MAX_READS_OF_DAMAGED_SLICE) break;
        await pause(getStorageRetryDelay(attempt));
      }
    }
    return null;
  }

  async function readSlice(name: string): Promise<object | undefined> {
    const text = await readText(name);
    const slice: unknown = text ? JSON.parse(text) : undefined;
    return slice && typeof slice === 'object' ? slice : undefined;
  }

  async function restore(): Promise<void> {
    const copies = await Promise.all(
      // This only catches the error of invalid JSON, which no retry could read.
      names.map(async name => [name, await readSlice(name).catch(onError)] as const),
    );
    if (canOverwrite) return;
    const stored = Object.fromEntries(copies.filter(([, slice]) => slice));
    // The user might have been signed out while the slices were being read, for example because no
    // login was stored.
    const isSignedOut = session !== getSessionNumber();
    const earlySlices = getSlices();
    const isOtherUser = hasUserChanged(stored, earlySlices);
    const keptNames = isOtherUser ? [] : isSignedOut ? selectKeptSlices(stored) : names;
    for (const name of names) if (!keptNames.includes(name)) delete stored[name];
    canOverwrite = true;
    store.dispatch({type: RESTORED, payload: stored});
    if (isSignedOut || isOtherUser) return write();
    // The other restored slices are already stored, so only later changes need to be written.
    const changedEarly = names.filter(name => earlySlices[name] !== initialSlices[name]);
    writtenSlices = {...getSlices()};
    for (const name of changedEarly) delete writtenSlices[name];
  }

  store.subscribe(() => {
    // After "Logout", overwrite the stored slices even if they couldn't be read.
    if (!canOverwrite && !selectKeptSlices(getSlices()).length) canOverwrite = true;
    if (!canOverwrite) return;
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

  return {
    restored: Promise.race([restore(), pause(MAX_START_DELAY_MS)]),
    flush: () => (canOverwrite ? write() : Promise.resolve()),
  };
}
