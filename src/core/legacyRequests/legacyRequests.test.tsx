/*
 * Runs API modules in a real store with the saga middleware, while the tests settle each request's
 * promise by hand. A dispatched request goes through `record` to the reducers, then
 * `watchAllRequests` starts its saga, whose success or failure action takes the same path. So
 * `actions` lists requests and responses in the order in which they reached the reducers. The
 * store is shared by the tests and keeps its request records between them, so assertions look up
 * requests by id.
 */
import {
  combineReducers,
  configureStore,
  type Middleware,
  type UnknownAction,
} from '@reduxjs/toolkit';
import {act, renderHook} from '@testing-library/react-native';
import type {PropsWithChildren} from 'react';
import {Provider} from 'react-redux';
import createSagaMiddleware from 'redux-saga';
import {createReducer} from '#/core/store/createReducer';
import {endSession} from '#/core/store/session';
import {
  allRequestsReducer,
  createApiModule,
  isRequestFailureWithInvalidToken,
  type LegacyAction,
  watchAllRequests,
  withRequestId,
} from './createApiModule';
import {selectHasRequested, selectHasRequestedSuccessfully, selectIsFetching} from './selectors';
import {useApiModule} from './useApiModule';

type Answer = {resolve: (data: unknown) => void; reject: (error: unknown) => void};

/**
 * Creates a module whose requests stay pending until a test settles them. Each call of the fetch
 * function appends to `answers`, so `answers[1]` belongs to the second request. Each module needs
 * its own name, because sagas are registered by request type.
 */
function createPostsModule(name: string) {
  const answers: Answer[] = [];
  const fetchPosts = (..._args: [userId: string, limit?: number]) =>
    new Promise<{data: unknown}>((resolve, reject) =>
      answers.push({resolve: data => resolve({data}), reject}),
    );
  const types = ['REQUEST', 'SUCCESS', 'FAILURE'].map(end => `FETCH_${name}_${end}`);
  const [request = '', success = '', failure = ''] = types;
  // The cast isn't checked at runtime. An answer that isn't a list makes `map` throw inside the
  // saga's `try`, which turns it into a failure action.
  const posts = createApiModule(request, success, failure, fetchPosts, data =>
    (data as string[]).map(text => text.toUpperCase()),
  );
  return {...posts, answers, success};
}

const first = createPostsModule('POSTS');
const actions: LegacyAction[] = [];
const sagas = createSagaMiddleware();
/**
 * Records an action before the reducers run, so an action is listed even if a reducer throws on
 * it.
 */
const record: Middleware = () => next => action => {
  actions.push(action as LegacyAction);
  return next(action);
};
const store = configureStore({
  reducer: combineReducers({
    requests: allRequestsReducer,
    posts: createReducer<string[]>([], {
      [first.success]: (state, payload: string[]) => {
        if (payload.includes('BROKEN')) throw new Error('not to be reduced');
        state.push(...payload);
      },
      CLEAR_POSTS: () => [],
    }),
  }),
  // Failure actions contain Error objects, which the check for serializable values would complain
  // about.
  middleware: getDefault =>
    getDefault({thunk: false, serializableCheck: false}).concat(sagas, record),
});
// The middleware must belong to a store before a saga can run, so this has to follow
// `configureStore`.
sagas.run(watchAllRequests);

/**
 * The timer fires after the promise callbacks that are already queued, so the sagas have
 * dispatched their responses by then.
 */
const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 0)));
// biome-ignore lint/suspicious/noExplicitAny: the selectors expect the whole app's state
const state = (): any => store.getState();

// Empties the arrays in place, because the middleware and the fetch function hold references to
// these same arrays.
beforeEach(() => {
  actions.length = 0;
  first.answers.length = 0;
});

test('parallel requests of one module get their own responses', async () => {
  const [a, b] = [store.dispatch(first.request('a', 5)), store.dispatch(first.request('b'))];
  expect(b.meta.requestId).toBe(Number(a.meta.requestId) + 1);
  expect(selectHasRequestedSuccessfully(state(), a.meta.requestId)).toBe(true);
  const failure = new Error('down');
  // Answers the second request first, so that matching responses by order instead of by id would
  // fail the test.
  first.answers[1]?.reject(failure);
  first.answers[0]?.resolve(['hi']);
  await settle();
  expect(actions.slice(2)).toEqual([
    {type: 'FETCH_POSTS_FAILURE', payload: failure, meta: {...b.meta, parameters: ['b']}},
    {type: 'FETCH_POSTS_SUCCESS', payload: ['HI'], meta: {...a.meta, parameters: ['a', 5]}},
  ]);
  expect(state()).toMatchObject({
    posts: ['HI'],
    requests: {
      [String(a.meta.requestId)]: {isFetching: false},
      [String(b.meta.requestId)]: {isFetching: false, error: failure},
    },
  });
  expect(selectHasRequestedSuccessfully(state(), b.meta.requestId)).toBe(false);
  store.dispatch({type: 'CLEAR_POSTS'});
  expect(state().posts).toEqual([]);
});

test('an invalid response fails its request, but not the next one', async () => {
  // The string fails in `transform`. The list `['broken']` becomes `['BROKEN']`, on which the
  // posts reducer throws, so the saga's `put` throws and the same request gets a success and then
  // a failure action. The last answer shows that the watcher still runs.
  for (const answer of ['no list', ['broken'], ['fine']]) {
    store.dispatch(first.request('a'));
    first.answers.at(-1)?.resolve(answer);
    await settle();
  }
  expect(actions.map(({type, payload}) => [type.split('_').pop(), String(payload)])).toEqual([
    ['REQUEST', 'a'],
    ['FAILURE', 'TypeError: data.map is not a function'],
    ['REQUEST', 'a'],
    ['SUCCESS', 'BROKEN'],
    ['FAILURE', 'Error: not to be reduced'],
    ['REQUEST', 'a'],
    ['SUCCESS', 'FINE'],
  ]);
});

test('responses are ignored after a sign-out', async () => {
  store.dispatch(first.request('a'));
  store.dispatch(first.request('b'));
  endSession();
  first.answers[0]?.resolve([]);
  first.answers[1]?.reject(new Error('late'));
  await settle();
  // Neither the result nor the error is dispatched, so only the two requests were recorded.
  expect(actions).toHaveLength(2);
});

test('a module that is created later works too, and accepts a custom request id', async () => {
  const late = createPostsModule('LATE_POSTS');
  store.dispatch(withRequestId(late.request)('mine', 'a'));
  expect(selectIsFetching(state(), 'mine')).toBe(true);
  late.answers[0]?.resolve([]);
  await settle();
  expect(selectIsFetching(state(), 'mine')).toBe(false);
  const {requests} = state();
  // The action has a request id, so it reaches the reducer of each module. None of them knows its
  // type, so the state must remain the same object.
  store.dispatch({type: 'FOREIGN', meta: {requestId: 'other'}});
  expect(state().requests).toBe(requests);
  expect(selectHasRequested(state(), 'other')).toBe(false);
});

test('useApiModule returns the state of the last request', async () => {
  const wrapper = ({children}: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const {result} = renderHook(() => useApiModule(first.request), {wrapper});
  expect(result.current.slice(1)).toEqual(['unrequested', undefined, undefined]);
  act(() => void result.current[0]('a'));
  expect(result.current[1]).toBe('requesting');
  const failure = new Error('down');
  first.answers[0]?.reject(failure);
  await settle();
  expect(result.current.slice(1, 3)).toEqual(['requested', failure]);
  // The new request has another id and thus a record of its own, so the first request's error
  // disappears.
  act(() => void result.current[0]('b'));
  first.answers[1]?.resolve([]);
  await settle();
  expect(result.current.slice(1, 3)).toEqual(['requested', undefined]);
});

// Only the first row has both a type ending in `_FAILURE` and the error code in a field of the
// response data. The last row has the same payload, but its type ends in `/failed`.
test.each([
  ['FETCH_POSTS_FAILURE', {config: {}, response: {data: {error: 'invalid_token'}}}, true],
  ['FETCH_POSTS_FAILURE', {config: {}, response: {data: 'invalid_token'}}, false],
  ['FETCH_POSTS_FAILURE', {config: {}, code: 'ERR_NETWORK'}, false],
  ['FETCH_POSTS_FAILURE', {}, false],
  ['teams/getTeam/failed', {config: {}, response: {data: {error: 'invalid_token'}}}, false],
])('%s with %j means an invalid token: %s', (type, details, isInvalid) => {
  const action: UnknownAction = {type, payload: Object.assign(new Error('401'), details)};
  expect(isRequestFailureWithInvalidToken(action as LegacyAction)).toBe(isInvalid);
});

test('secret arguments are sent, but not stored in actions', async () => {
  const send = jest.fn(async (_pin: string, _login: {name: string; password: string}) => ({
    data: 1,
  }));
  // Position 0 hides the whole first argument, and `password` hides the field of that name. The
  // action therefore contains `[undefined, {name: 'shown'}]`.
  const {request} = createApiModule('S_REQUEST', 'S_SUCCESS', 'S_FAILURE', send, data => data, {
    secretArgs: [0, 'password'],
  });
  // `withRequestId` copies the action but keeps its `payload` array. The saga finds the original
  // arguments by the identity of that array.
  store.dispatch(withRequestId(request)('mine', 'hidden', {name: 'shown', password: 'hidden'}));
  await settle();
  expect(send).toHaveBeenCalledWith('hidden', {name: 'shown', password: 'hidden'});
  expect(actions.at(-1)?.meta.parameters).toEqual([undefined, {name: 'shown'}]);
  expect(JSON.stringify(actions)).not.toContain('hidden');
});
