import type {Draft} from '@reduxjs/toolkit';
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {
  type ChangeTracking,
  type RequestAction,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {isNotFound} from '#/core/rest/errors';

/** A request with its three creators and their types. `map` makes the payload of its answer. */
export function family<A extends unknown[], D, P = D>(
  name: string,
  call: (...args: A) => Promise<{data: D}>,
  map: (data: D) => P = data => data as unknown as P,
) {
  const [REQUEST, SUCCESS, FAILURE] = [`${name}_REQUEST`, `${name}_SUCCESS`, `${name}_FAILURE`];
  return {REQUEST, SUCCESS, FAILURE, ...createApiModule(REQUEST, SUCCESS, FAILURE, call, map)};
}

export type Family<A extends unknown[], P> = ReturnType<typeof family<A, unknown, P>>;

interface Meta<A> {
  requestId: number | string;
  parameters: A;
}

const callOf = ({requestId}: Meta<unknown>): RequestAction => ({
  meta: {request: {id: String(requestId)}},
});

/** Writes the cases of a slice that follows requests. */
export const casesOf = <S extends ChangeTracking>() => ({
  /** Whose answers may be late. */
  asked: (...families: {REQUEST: string}[]) =>
    Object.fromEntries(
      families.map(({REQUEST}) => [
        REQUEST,
        (state: Draft<S>, _: unknown, meta: Meta<unknown>) =>
          trackRequestStart(state, callOf(meta)),
      ]),
    ),
  answered: <A extends unknown[], P>(
    {SUCCESS}: Family<A, P>,
    change: (state: Draft<S>, answer: P, args: A, call: RequestAction) => void,
  ) => ({
    [SUCCESS]: (state: Draft<S>, answer: P, meta: Meta<A>) =>
      change(state, answer, meta.parameters, callOf(meta)),
  }),
  /** The service says that there is no such thing. */
  notFound: <A extends unknown[], P>(
    {FAILURE}: Family<A, P>,
    change: (state: Draft<S>, args: A) => void,
  ) => ({
    [FAILURE]: (state: Draft<S>, error: unknown, {parameters}: Meta<A>) => {
      if (isNotFound(error)) change(state, parameters);
    },
  }),
});
