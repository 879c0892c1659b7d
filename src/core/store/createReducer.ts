import {createNextState, type Draft, type UnknownAction} from '@reduxjs/toolkit';

// biome-ignore lint/suspicious/noExplicitAny: payload and meta have the form of their action type
type Handler<S> = (state: Draft<S>, payload: any, meta: any) => unknown;

/**
 * A reducer from a table of handlers by action type. A handler changes the working copy that it
 * gets, or returns the next state.
 */
export function createReducer<S>(initialState: S, handlers: Record<string, Handler<S>>) {
  return (state: S = initialState, action: UnknownAction): S => {
    if (!Object.hasOwn(handlers, action.type)) return state;
    const handler = handlers[action.type] as Handler<S>;
    return createNextState(
      state,
      draft => handler(draft, action.payload, action.meta) as undefined,
    );
  };
}

export type PayloadedAction<P> = {type: string; payload?: P};

/** An action creator that takes nothing but an optional payload. */
export function createPayloadedAction<P = void>(type: string) {
  return Object.assign((payload?: P) => ({type, payload}) as PayloadedAction<P>, {type});
}
