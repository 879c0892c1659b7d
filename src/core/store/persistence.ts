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
  /** Resolves when the stored slices are in the store, or after three seconds of failed reads. */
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
 * Merges the changes that were made before the slice could be read into the restored slice. There
 * are such changes only if the app has started without the slice.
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
 * of the phone doesn't find the previous user's drafts. A slice isn't written before it could be
 * read, because that would delete what it contains.
 */
export function persistSlices(
  store: Store,
  names: readonly string[],
  {selectKeptSlices, hasUserChanged, onError}: PersistOptions,
): Persistor {
  const getSlices = () => store.getState() as Slices;
  const initialSlices = getSlices();
  const initialSession = getSessionNumber();
  let session = initialSession;
  /** The slices that were read. A damaged slice is undefined. */
  const storedSlices: Slices = {};
  /** The slices whose stored content isn't in the store yet. They must not be overwritten. */
  const unrestoredNames = new Set(names);
  let failures = 0;
  const writtenSlices: Slices = {};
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

  const isUnsaved = (name: string) =>
    !unrestoredNames.has(name) && getSlices()[name] !== writtenSlices[name];

  function write(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    const state = getSlices();
    const changed = names.filter(isUnsaved);
    for (const name of changed) writtenSlices[name] = state[name];
    pendingWrite = pendingWrite.then(() => writeSlices(state, changed));
    return pendingWrite;
  }

  /**
   * Retries until the slice can be read, or until its content is no longer needed. Returns an empty
   * slice if nothing is stored, and undefined if the slice is damaged.
   */
  async function readText(name: string): Promise<string | undefined> {
    for (let attempt = 0; unrestoredNames.has(name); attempt++) {
      try {
        return (await keyValueStorage.get(name)) ?? '{}';
      } catch (error) {
        if (attempt === 0) onError(error);
        // If the storage works for other slices, this one is damaged. Give it up, because it could
        // otherwise never be written again.
        const canReadOthers = Object.keys(storedSlices).length > 0;
        if (canReadOthers && attempt + 1 >= MAX_READS_OF_DAMAGED_SLICE) break;
        await pause(getStorageRetryDelay(attempt));
      }
    }
    return undefined;
  }

  async function readSlice(name: string): Promise<void> {
    const text = await readText(name);
    let slice: unknown;
    try {
      if (text !== undefined) slice = JSON.parse(text);
    } catch (error) {
      onError(error);
    }
    storedSlices[name] = slice && typeof slice === 'object' ? slice : undefined;
  }

  /** After "Logout" or the sign-in of another user, the stored slices must be overwritten. */
  function giveUpOutdatedSlices(): void {
    const slices = getSlices();
    if (!selectKeptSlices(slices).length || hasUserChanged(storedSlices, slices))
      unrestoredNames.clear();
  }

  /** Adds the slices to the store that were read since the last call. */
  function restoreReadSlices(): void {
    giveUpOutdatedSlices();
    const readNames = names.filter(name => unrestoredNames.has(name) && name in storedSlices);
    // The user might have been signed out while the slices were being read, for example because no
    // login was stored.
    const isSignedOut = initialSession !== getSessionNumber();
    const keptNames = isSignedOut ? selectKeptSlices(storedSlices) : names;
    const payload = Object.fromEntries(
      readNames
        .filter(name => storedSlices[name] && keptNames.includes(name))
        .map(name => [name, storedSlices[name]]),
    );
    const earlySlices = getSlices();
    for (const name of readNames) unrestoredNames.delete(name);
    store.dispatch({type: RESTORED, payload});
    // The restored slices are already stored, so only write early changes, and replace slices that
    // are damaged or no longer needed.
    for (const name of Object.keys(payload))
      if (earlySlices[name] === initialSlices[name]) writtenSlices[name] = getSlices()[name];
    void write();
  }

  async function restore(): Promise<void> {
    // Phones read one slice after another. Start with the last slice, which says whose data the
    // others contain. Otherwise the app could start with another user's data if the storage is slow.
    const reads = Promise.all([...names].reverse().map(readSlice));
    await Promise.race([reads, pause(MAX_START_DELAY_MS)]);
    restoreReadSlices();
    if (unrestoredNames.size) void reads.then(restoreReadSlices);
  }

  store.subscribe(() => {
    if (unrestoredNames.size) giveUpOutdatedSlices();
    if (session !== getSessionNumber()) {
      session = getSessionNumber();
      void write();
    } else if (!timer && names.some(isUnsaved)) {
      timer = setTimeout(write, getWriteDelay(failures));
    }
  });

  // The system can close an app in the background at any time, so write without delay.
  appState.onChange(state => {
    if (state !== 'active' && timer) void write();
  });

  return {restored: restore(), flush: write};
}
