import type {UnknownAction} from '@reduxjs/toolkit';
import {currentSession} from '#/core/store/session';
import type {ChatCommand} from './services';

/** How long the chat server has to answer a query or a join. */
export const ANSWER_TIME_LIMIT = 15_000;

type Timers = Map<string, ReturnType<typeof setTimeout>>;

/** A store is known by its state getter. */
const timersByStore = new WeakMap<object, Timers>();

/** Dispatches later, in place of one that waits under the same key, and for the same user. */
export const later =
  (key: string, milliseconds: number, command: ChatCommand<unknown> | UnknownAction): ChatCommand =>
  (dispatch, getState) => {
    const timers: Timers = timersByStore.get(getState) ?? new Map();
    timersByStore.set(getState, timers);
    const session = currentSession();
    clearTimeout(timers.get(key));
    const timer = setTimeout(() => {
      timers.delete(key);
      if (session === currentSession()) dispatch(command);
    }, milliseconds);
    timers.set(key, timer);
  };

export const stopTimers = (): ChatCommand => (_dispatch, getState) => {
  for (const timer of timersByStore.get(getState)?.values() ?? []) clearTimeout(timer);
  timersByStore.delete(getState);
};
