/*
 * Builds a small store around one request, whose responses are controlled by the test. Each fetch
 * returns a promise that stays pending until the test settles it, so responses can arrive late,
 * fail or come in a different order than their requests. The store records the actions on their
 * way to the reducers.
 */
import {
  combineReducers,
  configureStore,
  type Middleware,
  type UnknownAction,
} from '@reduxjs/toolkit';
import {pollTickCount, resumeCount} from '#/core/device/resumeCount';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {type CreateRequestOptions, createRequest} from '#/core/requests/createRequest';
import type {RequestOptions} from '#/core/requests/types';

export interface Team {
  id: string;
  name?: string;
}

/** Creates a store with a single request. Tests resolve the request through `pendingResponses`. */
export function createTeamStore<A = unknown>(options?: CreateRequestOptions<A, unknown>) {
  // Entries are in the order of the calls and stay here after they are settled, so the second
  // fetch is always `pendingResponses[1]`.
  const pendingResponses: {resolve: (result: unknown) => void; reject: (error: unknown) => void}[] =
    [];
  const fetchTeam = jest.fn(
    (_args: A) => new Promise((resolve, reject) => pendingResponses.push({resolve, reject})),
  );
  const getTeam = createRequest('teams', 'getTeam', fetchTeam, options);
  const teams = createDomain('teams', createEntitiesState<Team>()).addRequest(getTeam);
  const actions: UnknownAction[] = [];
  const record: Middleware = () => next => action => {
    actions.push(action as UnknownAction);
    return next(action);
  };
  const store = configureStore({
    reducer: combineReducers({teams, resumeCount, pollTickCount}),
    middleware: getDefault =>
      getDefault({serializableCheck: false, immutableCheck: false}).concat(record),
  });
  return {
    pendingResponses,
    fetchTeam,
    getTeam,
    teams,
    actions,
    store,
    requestTeam: (...args: [args?: A, options?: RequestOptions]) =>
      store.dispatch(getTeam(...args)),
    getSlice: () => store.getState().teams,
  };
}
