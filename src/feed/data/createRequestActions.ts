import type {Draft} from '@reduxjs/toolkit';
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {
  type ChangeTracking,
  type RequestAction,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {isNotFound} from '#/core/rest/errors';

/**
 * Creates the action types and action creators of a request. `map` converts the response body to
 * the payload of the success action.
 */
export function createRequestActions<A extends unknown[], D, P = D>(
  name: string,
  callApi: (...args: A) => Promise<{data: D}>,
  map: (data: D) => P = data => data as unknown as P,
) {
  const [REQUEST, SUCCESS, FAILURE] = [`${name}_REQUEST`, `${name}_SUCCESS`, `${name}_FAILURE`];
  return {REQUEST, SUCCESS, FAILURE, ...createApiModule(REQUEST, SUCCESS, FAILURE, callApi, map)};
}

export type RequestActions<A extends unknown[], P> = ReturnType<
  typeof createRequestActions<A, unknown, P>
>;

interface RequestMeta<A> {
  requestId: number | string;
  parameters: A;
}

const toRequestAction = ({requestId}: RequestMeta<unknown>): RequestAction => ({
  meta: {request: {id: String(requestId)}},
});

/** Creates reducer cases for the actions of `createRequestActions`. */
export const createRequestCases = <S extends ChangeTracking>() => ({
  /** Records when these requests start, so that outdated responses can be recognized. */
  onRequest: (...requests: {REQUEST: string}[]) =>
    Object.fromEntries(
      requests.map(({REQUEST}) => [
        REQUEST,
        (state: Draft<S>, _: unknown, meta: RequestMeta<unknown>) =>
          trackRequestStart(state, toRequestAction(meta)),
      ]),
    ),
  onSuccess: <A extends unknown[], P>(
    {SUCCESS}: RequestActions<A, P>,
    updateState: (state: Draft<S>, payload: P, args: A, requestAction: RequestAction) => void,
  ) => ({
    [SUCCESS]: (state: Draft<S>, payload: P, meta: RequestMeta<A>) =>
      updateState(state, payload, meta.parameters, toRequestAction(meta)),
  }),
  /** Handles a request that failed because its post or comment doesn't exist. */
  onNotFound: <A extends unknown[], P>(
    {FAILURE}: RequestActions<A, P>,
    updateState: (state: Draft<S>, args: A) => void,
  ) => ({
    [FAILURE]: (state: Draft<S>, error: unknown, {parameters}: RequestMeta<A>) => {
      if (isNotFound(error)) updateState(state, parameters);
    },
  }),
});
