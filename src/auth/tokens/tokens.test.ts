/*
 * Checks the token and sign-in reducers together with the selectors that read their state. Each
 * test builds a state by running actions through both reducers, without a store, and then inspects
 * that state or a selector's result. Token ages depend on the faked clock, which must be set
 * before the first state is built, because storing a token response records the current time.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import * as actions from './actions';
import * as select from './selectors';
import {auth, tokens} from './slice';

const NOW = 1_700_000_000_000;
jest.useFakeTimers({now: NOW});

/** Returns the state after the given actions. Nobody is signed in before them. */
function getStateAfter(...dispatched: object[]): RootState {
  // The explicit undefined start value makes reduce pass this action to the reducers first, so
  // that they begin with their initial state.
  const begin = {type: 'begin'} as UnknownAction;
  const all = [begin, ...(dispatched as UnknownAction[])];
  return {
    auth: all.reduce(auth, undefined as never),
    tokens: all.reduce(tokens, undefined as never),
  } as RootState;
}

const response = {access_token: 'a', expires_in: 3600};
const signedIn = actions.authSuccess(response);

test.each<[name: string, state: RootState, tokens: object]>([
  ['a sign-in', getStateAfter(signedIn), {access_token: 'a', expires_in: 3600, isInvalid: false}],
  [
    'a response without a lifetime, which keeps the previous lifetime',
    getStateAfter(signedIn, actions.refreshAccessTokenSuccess({access_token: 'b', expires_in: 0})),
    {access_token: 'b', expires_in: 3600, isInvalid: false},
  ],
  [
    'a new access token without a lifetime',
    getStateAfter(signedIn, actions.accessTokenInvalid(), actions.setAccessToken('c')),
    {access_token: 'c', expires_in: 3600, isInvalid: true},
  ],
  ['a removed access token', getStateAfter(signedIn, actions.setAccessToken()), {isInvalid: false}],
  [
    'a refresh of a rejected token',
    getStateAfter(
      signedIn,
      actions.accessTokenInvalid(),
      actions.refreshAccessTokenSuccess(response),
    ),
    {access_token: 'a', expires_in: 3600, isInvalid: false},
  ],
  [
    'a sign-out',
    getStateAfter(signedIn, actions.accessTokenInvalid(), actions.unauth()),
    {isInvalid: false},
  ],
])('stores the right tokens after %s', (_, state, expected) => {
  const {receivedAt, replacedCount, ...storedTokens} = state.tokens;
  expect(storedTokens).toEqual(expected);
  // The clock stands still, so the token's age is 0 and the 3600 seconds give 3,600,000 ms.
  // Without a token, the lifetime is gone as well, and the result is infinite.
  expect(select.selectTokenTimeLeft(state)).toBe(
    state.tokens.expires_in ? 3_600_000 : Number.POSITIVE_INFINITY,
  );
});

// The second number is the minimum age in ms. The first two replacements are free, then the age
// doubles from 4000 until the cap of 600,000 applies.
test.each([
  [0, 0],
  [1, 0],
  [2, 4000],
  [3, 8000],
  [20, 600_000],
])(
  'after %i rejected tokens, replaces the next token only if it is at least %i ms old',
  (refused, age) => {
    // The rejection must come first, because a token response only raises replacedCount while
    // isInvalid is true.
    const replacement = [actions.accessTokenInvalid(), actions.refreshAccessTokenSuccess(response)];
    const state = getStateAfter(
      signedIn,
      ...Array.from({length: refused}, () => replacement).flat(),
    );
    if (age) {
      jest.setSystemTime(NOW + age - 1);
      expect(select.selectIsTokenReplaceable(state)).toBe(false);
    }
    jest.setSystemTime(NOW + age);
    expect(select.selectIsTokenReplaceable(state)).toBe(true);
    // The next row builds its state with this clock. If it still stood at NOW + 4000, the token of
    // the 8000 ms row would seem only 4000 ms old at the last check.
    jest.setSystemTime(NOW);
  },
);

test('marks a sign-in as pending until the response, and stores the error of a failure', () => {
  const request = actions.authWithAuthCode({client_id: '', client_secret: '', code: 'x'});
  expect(getStateAfter(actions.authFailure('no'), request).auth).toMatchObject({
    isFetching: true,
    error: null,
  });
  expect(getStateAfter(request, actions.clearAuthError()).auth.isFetching).toBe(true);
  expect(getStateAfter(request, actions.authFailure('no')).auth).toMatchObject({
    isFetching: false,
    error: 'no',
  });
  expect(getStateAfter(request, signedIn).auth.isFetching).toBe(false);
  expect(getStateAfter(actions.refreshAccessToken(), signedIn).auth.isFetching).toBe(false);
});

test('detects in the response body that a second factor is required', () => {
  const body = {error_code: 'AUTH_4'};
  // The selector reads error.data.error_code, so the same body nested under "response" doesn't
  // count.
  const refused = getStateAfter(actions.authFailure({status: 401, data: body}));
  expect(select.selectIsTwoFactorRequired(refused)).toBe(true);
  const failed = getStateAfter(actions.authFailure({response: {data: body}}));
  expect(select.selectIsTwoFactorRequired(failed)).toBe(false);
});
