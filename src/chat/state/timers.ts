import type {UnknownAction} from '@reduxjs/toolkit';
import {getSessionNumber} from '#/core/store/session';
import {makeDecayer} from '#/core/time/backoff';
import type {ChatThunk} from './services';

/** How long the app waits for the chat server's response to a query or a join. */
export const RESPONSE_TIMEOUT_MS = 15_000;

type Timers = Map<string, ReturnType<typeof setTimeout>>;

/** Thunks receive `getState` but not the store, so `getState` serves as the key. */
const timersByStore = new WeakMap<object, Timers>();

/**
 * Dispatches an action after a delay, and replaces an earlier timer with the same key. Nothing is
 * dispatched if the user's session has ended by then.
 */
export const dispatchDebounced =
  (key: string, milliseconds: number, action: ChatThunk<unknown> | UnknownAction): ChatThunk =>
  (dispatch, getState) => {
    const timers: Timers = timersByStore.get(getState) ?? new Map();
    timersByStore.set(getState, timers);
    const session = getSessionNumber();
    clearTimeout(timers.get(key));
    const timer = setTimeout(() => {
      timers.delete(key);
      if (session === getSessionNumber()) dispatch(action);
    }, milliseconds);
    timers.set(key, timer);
  };

const getRetryDelay = makeDecayer({size: 5000, decay: 2, maxSize: 600_000});

/**
 * Repeats a request with increasing delays until its thunk resolves with true. Use this function
 * for data that no view requests again.
 */
export const retryUntilLoaded =
  (key: string, loadThunk: ChatThunk<Promise<boolean>>, attempt = 0): ChatThunk<Promise<void>> =>
  async dispatch => {
    const session = getSessionNumber();
    const isLoaded = await dispatch(loadThunk);
    if (isLoaded || session !== getSessionNumber()) return;
    dispatch(
      dispatchDebounced(key, getRetryDelay(attempt), retryUntilLoaded(key, loadThunk, attempt + 1)),
    );
  };

export const stopTimers = (): ChatThunk => (_dispatch, getState) => {
  for (const timer of timersByStore.get(getState)?.values() ?? []) clearTimeout(timer);
  timersByStore.delete(getState);
};
