/*
 * Runs a tracker without a store: the thunk is called by hand with a mock dispatch, and the
 * reducer is fed lists of actions. Together the tests cover what reaches the actions, what the
 * state keeps per record, and the argument check.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {reconnectedAction} from '../connectionState';
import {makeRequester} from './makeRequester';

type Args = {id: string; password?: string};

const makeTracker = (method: (args: Args) => Promise<object>) =>
  makeRequester<Args, 'id'>({
    actionId: 'X',
    recordKey: 'id',
    stateKey: 'x',
    secrets: ['password'],
    method,
  });

test('passes secrets to the method, but not to any action', async () => {
  const method = jest.fn(() => Promise.reject(new Error('No network')));
  const dispatch = jest.fn();
  await makeTracker(method).requestMethod({id: 'a', password: 'secret'})(
    dispatch,
    jest.fn(),
    {} as never,
  );
  expect(method).toHaveBeenCalledWith({id: 'a', password: 'secret'}, expect.anything());
  expect(dispatch.mock.calls.map(([{type}]) => type)).toEqual(['X_REQUEST', 'X_FAILURE']);
  // Serializing the calls also covers the nested request and the arguments spread into the failure
  // action.
  expect(JSON.stringify(dispatch.mock.calls)).not.toContain('secret');
});

const {actions, reducer, requestMethod} = makeTracker(async () => ({}));
const request = {id: 'a', recordId: 'a'};
const failure = (status?: number | string) => actions.failure({request, status});

// Each case lists the actions that follow the initial request, then the state maps that still hold
// record "a", in the key order of the initial state. A 503 lies above 500, so it removes the
// pending request but leaves no mark.
test.each<[string, UnknownAction[], string[]]>([
  ['a success', [actions.success({request})], ['hasRequested']],
  ['a client error', [failure('404')], ['hasRequested', 'hasFailed']],
  ['a failure without a status', [failure()], ['hasRequested', 'hasFailed']],
  ['a temporary server error', [failure(503)], []],
  ['a success after a client error', [failure(404), actions.success({request})], ['hasRequested']],
  [
    'a reconnect',
    [failure(404), actions.request(request), reconnectedAction()],
    ['requests', 'hasFailed'],
  ],
])('stores the state of the request after %s', (_, events, marks) => {
  const state = events.reduce(reducer, reducer(undefined, actions.request(request)));
  expect(Object.entries(state).flatMap(([name, map]) => (map.a ? [name] : []))).toEqual(marks);
});

// The check runs before the thunk is returned, so no dispatch is needed to trigger it.
test('throws an error if the record id is missing', () => {
  expect(() => requestMethod({} as Args)).toThrow('recordKey: id must be present');
});
