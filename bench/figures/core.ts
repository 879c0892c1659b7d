/*
 * Measures how the request layer scales and how many modules can load at the start. The request
 * figures use the same small Redux slice of matches: one compares the time of its actions at two
 * sizes, the other counts renders after a single record changes.
 */
import {configureStore} from '@reduxjs/toolkit';
import {createElement} from 'react';
import {Provider, type ProviderProps} from 'react-redux';
import {create} from 'react-test-renderer';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {getModulesLoadedAtStart, imports} from '../../scripts/importGraph.mjs';
import {type Figures, measureMedianTime, waitUntilIdle} from '../measure';

/**
 * Stored records have version 0, so `() => 0` repeats the known data, while `run => run` makes the
 * version follow the run number.
 */
export const figures: Figures = {
  'Modules that can be loaded when the app starts, of all modules': () =>
    `${getModulesLoadedAtStart().length} of ${imports.size}`,
  'Request with an unchanged response: 10,000 entities relative to 10': () => compareSizes(() => 0),
  'Request with a new response: 10,000 entities relative to 10': () => compareSizes(run => run),
  'Renders of 100 views with different records after an event for one record': countRerenders,
};

interface Match {
  id: string;
  version: number;
}

const getMatchId = (n: number) => `1-00000000-0000-4000-8000-${String(n).padStart(12, '0')}`;

const getMatch = createRequest('matches', 'getMatch', async ({id}: {id: string}) => ({
  id,
  version: 0,
}));

const createStore = (ids: readonly string[]) => {
  const entities = Object.fromEntries(ids.map(id => [id, {id, version: 0}]));
  // `entities` must come after the spread, or the initial state would overwrite the prepared
  // records.
  const matches = createDomain('matches', {...createEntitiesState<Match>(), entities})
    .addRequest(getMatch)
    .addSocket<Match>('matches/updated/data', (state, {payload}) => {
      // Replaces a single record, so the others remain the same objects for the selectors.
      state.entities[payload.id] = payload;
    });
  return configureStore({
    reducer: {matches},
    // These development checks walk through the state, so their time would grow with the number of
    // entities and distort the comparison.
    middleware: getDefault => getDefault({serializableCheck: false, immutableCheck: false}),
  });
};

/** Compares how long a request's three actions take in slices with 10,000 and 10 entities. */
function compareSizes(getVersion: (run: number) => number): string {
  // ID 1 exists in both sizes, so success replaces a record instead of adding one.
  const args = {id: getMatchId(1)};
  const {requestId} = getMatch.getRequestIdAndPagination(args);
  const error = new Error('down');
  const measure = (size: number) => {
    const {dispatch} = createStore(Array.from({length: size}, (_, n) => getMatchId(n)));
    return measureMedianTime(run => {
      dispatch(getMatch.request(requestId, args));
      dispatch(getMatch.success(requestId, {...args, version: getVersion(run)}, args));
      dispatch(getMatch.failure(requestId, error, args));
    });
  };
  // Warms up the code and drops the result. Otherwise the small size, measured first, would also
  // pay for the first runs and the ratio would look too low.
  measure(10);
  const [small, big] = [measure(10), measure(10_000)];
  return `${(big / small).toFixed(1)} ×  (${big.toFixed(2)} ms)`;
}

async function countRerenders(): Promise<string> {
  const ids = Array.from({length: 100}, (_, n) => getMatchId(n));
  // Starts empty, so the views have to get their records through the request.
  const store = createStore([]);
  const useMatch = createUseRequestHook(getMatch, createSelectEntityByRequest<Match>());
  let renderCount = 0;
  const View = ({id}: {id: string}) => {
    renderCount += 1;
    return useMatch({id}).data?.version;
  };
  const views = ids.map(id => createElement(View, {id, key: id}));

  const app = create(createElement(Provider, {store} as ProviderProps, views));
  await waitUntilIdle();
  // Leaves out the renders for mounting and loading, so that only those after the event count.
  renderCount = 0;
  // Changes only the eighth match. A result of 1 means that only its view rendered again, 100
  // could mean that every view did.
  store.dispatch({type: 'matches/updated/data', payload: {id: ids[7], version: 1}});
  await waitUntilIdle();
  app.unmount();
  return String(renderCount);
}
