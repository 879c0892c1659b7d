/*
 * Defines the actions that fetch or change the stored account. The fetch actions wrap
 * `fetchAccount` and pick the `payload` out of its result, while the others carry a new value
 * straight to the session reducer. That reducer lists most of these types as plain strings, so a
 * renamed type must be changed there too.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {createPayloadedAction} from '#/core/store/createReducer';
import {fetchAccount} from './fetchAccount';
import type {GameProfile, SessionRecord} from './types';

// These actions fetch the signed-in user's account, which the service calls a session.
export const FETCH_CURRENT_SESSION_REQUEST = 'FETCH_CURRENT_SESSION_REQUEST';
export const FETCH_CURRENT_SESSION_SUCCESS = 'FETCH_CURRENT_SESSION_SUCCESS';
export const FETCH_CURRENT_SESSION_FAILURE = 'FETCH_CURRENT_SESSION_FAILURE';

export const {
  request: fetchCurrentSessionRequest,
  success: fetchCurrentSessionSuccess,
  failure: fetchCurrentSessionFailure,
} = createApiModule(
  FETCH_CURRENT_SESSION_REQUEST,
  FETCH_CURRENT_SESSION_SUCCESS,
  FETCH_CURRENT_SESSION_FAILURE,
  fetchAccount,
  data => data.payload,
);

export const SET_ACCOUNT = 'SET_ACCOUNT';
/**
 * Without an argument the payload is null, which the reducer ignores, so only `clearAccount`
 * empties the account.
 */
export const setAccount = (account?: Partial<SessionRecord>) => ({
  type: SET_ACCOUNT,
  payload: account ?? null,
});
export const clearAccount = createPayloadedAction('CLEAR_ACCOUNT');
export const setGames = createPayloadedAction<Record<string, GameProfile>>('SET_GAMES');
export const setPlatforms = createPayloadedAction<Record<string, unknown>>('SET_PLATFORMS');
export const addUserTag = createPayloadedAction<string>('ADD_USER_TAG');
