import {createNextState, type Draft, type UnknownAction} from '@reduxjs/toolkit';

// biome-ignore lint/suspicious/noExplicitAny: handlers define the types of payload and meta
type Handler<S> = (state: Draft<S>, payload: any, meta: any) => unknown;

/** Creates a reducer from handlers that change the Immer draft or return a new state. */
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

/** Creates an action creator whose only argument is an optional payload. */
export function createPayloadedAction<P = void>(type: string) {
  return Object.assign((payload?: P) => ({type, payload}) as PayloadedAction<P>, {type});
}
