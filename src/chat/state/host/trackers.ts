// Requests that a host application can start through the chat.
import {createAction} from '@reduxjs/toolkit';
import {authWithPassword} from '#/auth/account/api';
import {getSetting} from '#/core/config/settings';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {getGames} from '#/games/data/config/api';
import {GamesFilter} from '#/games/data/config/types';
import type {WithUserId} from '../ids';
import {makeRequester} from '../requests/makeRequester';

/**
 * The configuration of the games comes from `getGames` instead, so only the friends request below
 * uses this endpoint.
 */
const core = zelvanApi.createEndpoint('/core/v1');

interface Credentials {
  username: string;
  password: string;
  pin?: string;
}

/** Converts a list to records by id. `result` contains the ids in the order of the list. */
function normalizeList<T>(name: string, items: T[] | null | undefined, getId: (item: T) => string) {
  // Drops null entries, because `getId` reads a field of each item. A missing list gives no
  // entities and an empty `result`. If two items share an id, `result` lists the id twice, but the
  // record keeps the later item.
  const list = (items ?? []).filter(Boolean);
  return {
    entities: {[name]: Object.fromEntries(list.map(item => [getId(item), item]))},
    result: list.map(getId),
  };
}

export const clearLoginError = createAction<{username: string}>('CLEAR_LOGIN_ERROR');

/**
 * Requests are recorded by username, which is also the key under which `clearLoginError` finds an
 * error.
 */
export const loginTracker = makeRequester<Credentials, 'username'>({
  actionId: 'TRY_LOGIN',
  recordKey: 'username',
  stateKey: 'tryLoginRequest',
  secrets: ['password', 'pin'],
  // The client id and secret come after the spread, so they win over fields of the same name in
  // the credentials.
  method: async credentials => {
    // Only test builds support signing in with a password, so other builds lack these settings.
    const client_id = getSetting('__OAUTH_CLIENT_ID__');
    const client_secret = getSetting('__OAUTH_CLIENT_SECRET__');
    return (await authWithPassword({...credentials, client_id, client_secret})).data;
  },
  customHandlers: {
    // Removes the error of one username and leaves those of other usernames. Nothing changes if
    // there is no error.
    [clearLoginError.type]: (state, {username}: {username: string}) => {
      delete state.errors[username];
    },
  },
});

export const gamesConfigTracker = makeRequester<{cache: string}, 'cache'>({
  actionId: 'FETCH_CONFIG',
  recordKey: 'cache',
  stateKey: 'configGamesRequests',
  // Takes no argument, because `cache` only serves as the key of the request's record and has no
  // effect on what is fetched.
  method: async () => {
    const {data} = await getGames({filter: GamesFilter.Frontend});
    return normalizeList('gamesConfigs', data.payload, ({game}) => game);
  },
});

export const friendsTracker = makeRequester<WithUserId, 'userId'>({
  actionId: 'GET_FRIENDS',
  recordKey: 'userId',
  stateKey: 'friendsRequests',
  addQueryId: true,
  // The user id is sent twice: encoded as a part of the path, and as a query parameter.
  method: async ({userId}) => {
    const {data} = await core.get<{payload: {guid: string}[]}>(
      `/users/${encodePathSegment(userId)}/friends`,
      {
        params: {userId},
      },
    );
    // Friends are stored as `users` by their `guid`, and `result` keeps the order of the response.
    return normalizeList('users', data.payload, ({guid}) => guid);
  },
});

export const tryLogin = loginTracker.requestMethod;
export const fetchGamesConfig = gamesConfigTracker.requestMethod;
export const getFriends = friendsTracker.requestMethod;
