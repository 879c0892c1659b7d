/*
 * Builds three groups of request, success and failure actions for changes to users. Each group
 * ties its action types to one API call, and takes the `payload` of the response data as its
 * result.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import {createUser, removeFriend, updateUserReturningSession} from './api';

export const REMOVE_FRIEND_REQUEST = 'REMOVE_FRIEND_REQUEST';
export const REMOVE_FRIEND_SUCCESS = 'REMOVE_FRIEND_SUCCESS';
export const REMOVE_FRIEND_FAILURE = 'REMOVE_FRIEND_FAILURE';

/** Actions that end a friendship. The session replaces its list of friends with the response. */
export const {
  request: removeFriendRequest,
  success: removeFriendSuccess,
  failure: removeFriendFailure,
} = createApiModule(
  REMOVE_FRIEND_REQUEST,
  REMOVE_FRIEND_SUCCESS,
  REMOVE_FRIEND_FAILURE,
  removeFriend,
  data => data.payload,
);

export const UPDATE_USER_REQUEST = 'UPDATE_USER_REQUEST';
export const UPDATE_USER_SUCCESS = 'UPDATE_USER_SUCCESS';
export const UPDATE_USER_FAILURE = 'UPDATE_USER_FAILURE';

/** Actions that save the account. The response replaces the whole session. */
export const {
  request: updateUserRequest,
  success: updateUserSuccess,
  failure: updateUserFailure,
} = createApiModule(
  UPDATE_USER_REQUEST,
  UPDATE_USER_SUCCESS,
  UPDATE_USER_FAILURE,
  updateUserReturningSession,
  data => data.payload,
);

/**
 * Unlike the update above, creating a user responds with a user and not with a session.
 */
export const CREATE_USER_REQUEST = 'CREATE_USER_REQUEST';
export const CREATE_USER_SUCCESS = 'CREATE_USER_SUCCESS';
export const CREATE_USER_FAILURE = 'CREATE_USER_FAILURE';

/**
 * The argument is the whole new account, so its confidential fields are named in `secretArgs`.
 * Another field of this kind has to be added there too.
 */
export const {
  request: createUserRequest,
  success: createUserSuccess,
  failure: createUserFailure,
} = createApiModule(
  CREATE_USER_REQUEST,
  CREATE_USER_SUCCESS,
  CREATE_USER_FAILURE,
  createUser,
  data => data.payload,
  {secretArgs: ['password', 'activation_code']},
);
