import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import * as actions from './actions';
import * as select from './selectors';
import {auth, tokens} from './slice';

const NOW = 1_700_000_000_000;
jest.useFakeTimers({now: NOW});

/** Returns the state after the given actions. Nobody is signed in before them. */
function after(...dispatched: object[]): RootState {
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
  ['an answer', after(signedIn), {access_token: 'a', expires_in: 3600, isInvalid: false}],
  [
    'an answer without a lifetime keeps the last one',
    after(signedIn, actions.refreshAccessTokenSuccess({access_token: 'b', expires_in: 0})),
    {access_token: 'b', expires_in: 3600, isInvalid: false},
  ],
  [
    'a token by itself',
    after(signedIn, actions.accessTokenInvalid(), actions.setAccessToken('c')),
    {access_token: 'c', expires_in: 3600, isInvalid: true},
  ],
  ['no token any more', after(signedIn, actions.setAccessToken()), {isInvalid: false}],
  [
    'a refresh after the server called the token invalid',
    after(signedIn, actions.accessTokenInvalid(), actions.refreshAccessTokenSuccess(response)),
    {access_token: 'a', expires_in: 3600, isInvalid: false},
  ],
  [
    'a sign-out',
    after(signedIn, actions.accessTokenInvalid(), actions.unauth()),
    {isInvalid: false},
  ],
])('the tokens after %s', (_, state, expected) => {
  const {receivedAt, replacedCount, ...held} = state.tokens;
  expect(held).toEqual(expected);
  expect(select.selectTokenTimeLeft(state)).toBe(
    state.tokens.expires_in ? 3_600_000 : Number.POSITIVE_INFINITY,
  );
});

test.each([
  [0, 0],
  [1, 0],
  [2, 4000],
  [3, 8000],
  [20, 600_000],
])('after %i refused tokens the next has to be %i ms old to be replaced', (refused, age) => {
  const replacement = [actions.accessTokenInvalid(), actions.refreshAccessTokenSuccess(response)];
  const state = after(signedIn, ...Array.from({length: refused}, () => replacement).flat());
  if (age) {
    jest.setSystemTime(NOW + age - 1);
    expect(select.selectIsTokenReplaceable(state)).toBe(false);
  }
  jest.setSystemTime(NOW + age);
  expect(select.selectIsTokenReplaceable(state)).toBe(true);
  jest.setSystemTime(NOW);
});

test('a sign-in is under way from its request to its answer, and leaves the reason of a failure', () => {
  const request = actions.authWithAuthCode({client_id: '', client_secret: '', code: 'x'});
  expect(after(actions.authFailure('no'), request).auth).toMatchObject({
    isFetching: true,
    error: null,
  });
  expect(after(request, actions.clearAuthError()).auth.isFetching).toBe(true);
  expect(after(request, actions.authFailure('no')).auth).toMatchObject({
    isFetching: false,
    error: 'no',
  });
  expect(after(request, signedIn).auth.isFetching).toBe(false);
  expect(after(actions.refreshAccessToken(), signedIn).auth.isFetching).toBe(false);
});

test('a password sign-in can ask for a second factor, which is told from the body alone', () => {
  const body = {error_code: 'AUTH_4'};
  const refused = after(actions.authFailure({status: 401, data: body}));
  expect(select.selectIsTwoFactorRequired(refused)).toBe(true);
  const failed = after(actions.authFailure({response: {data: body}}));
  expect(select.selectIsTwoFactorRequired(failed)).toBe(false);
});
