/*
 * Defines the calls to the users service, and one to the posts service. A call builds its path and
 * its body or parameters from named arguments. Many calls then pass the response through a mapper
 * that turns the payload into the app's own user or session format. Others ask the client to
 * convert the response's keys instead.
 */
import type {AxiosResponse} from 'axios';
import {CAPTCHA_HEADER} from '#/auth/account/api';
import {usersEndpointV1 as v1} from '#/auth/session/api';
import {mapSessionV1ToSession} from '#/auth/session/mapSession';
import type {SessionRecord} from '#/auth/session/types';
import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {convertUserResponseKeys, mapUserV1ToUser} from './mappers';
import type {NewAccount, UserV1} from './types';

const CAMEL_CASE_KEYS = {convertResponseKeys: true};

export const usersEndpointV2 = zelvanApi.createEndpoint('/users/v2', CAMEL_CASE_KEYS);
const postsEndpoint = zelvanApi.createEndpoint('/post/v1/posts');

interface WithUserId {
  userId: string;
}
interface PictureUpload extends WithUserId {
  upload_id: string;
}
export interface UserDeletion extends WithUserId {
  password: string;
}
export interface EmailChange extends WithUserId {
  email: string;
  confirmEmail: string;
  password: string;
}

/**
 * Encodes the ID, so that a character such as a slash can't change the path.
 */
const getUserPath = (userId: string) => `/users/${encodePathSegment(userId)}`;

/**
 * Builds a function that replaces only `data.payload`. The status, the headers and the other
 * fields of `data` stay as they were.
 */
const mapPayload =
  <S, T>(map: (payload: S) => T) =>
  (response: AxiosResponse): AxiosResponse<{payload: T}> => ({
    ...response,
    data: {...response.data, payload: map(response.data.payload)},
  });
/**
 * Unlike `mapToSavedUser`, this also converts the keys after the mapping. Responses to saves keep
 * the keys that `mapUserV1ToUser` gives them.
 */
const mapToUser = mapPayload((response: UserV1) =>
  convertUserResponseKeys(mapUserV1ToUser(response)),
);
const mapToSavedUser = mapPayload(mapUserV1ToUser);
const mapToSession = mapPayload(mapSessionV1ToSession);

export const getUserById = ({userId}: WithUserId) => v1.get(getUserPath(userId)).then(mapToUser);
export const getUserByNickname = ({nickname}: {nickname: string}) =>
  v1.get(`/nicknames/${encodePathSegment(nickname)}`).then(mapToUser);

export const createUser = (account: NewAccount) => v1.post('/users', account).then(mapToSavedUser);
/**
 * The captcha token travels in a header and is left out of the body. Key conversion, which this
 * endpoint does by default, is turned off so that `mapUserV1ToUser` gets the keys as the server
 * sent them.
 */
export const createUserV2 = ({captcha_token, ...account}: NewAccount & {captcha_token: string}) =>
  usersEndpointV2
    .post('/users', account, {
      headers: {[CAPTCHA_HEADER]: captcha_token},
      convertResponseKeys: false,
    })
    .then(mapToSavedUser);
/**
 * `delete` takes no separate body argument, so the password goes in the `data` option.
 */
export const deleteUserV2 = ({userId, password}: UserDeletion) =>
  usersEndpointV2.delete(getUserPath(userId), {...NO_RETRIES, data: {password}});

export const updateUser = (userId: string, changes: Partial<UserV1>) =>
  v1.put(getUserPath(userId), changes).then(mapToSavedUser);
/**
 * Sends the same request as `updateUser` but reads the payload as a session.
 */
export const updateUserReturningSession = (userId: string, changes: Partial<UserV1>) =>
  v1.put(getUserPath(userId), changes).then(mapToSession);
/**
 * Only `confirmEmail` has to be renamed for the server. `email` and `password` are passed on as
 * they are.
 */
export const updateEmail = ({userId, confirmEmail, ...change}: EmailChange) =>
  v1.put(
    `${getUserPath(userId)}/email`,
    {confirm_email: confirmEmail, ...change},
    {...CAMEL_CASE_KEYS, ...NO_RETRIES},
  );
/**
 * The body names the picture by its `upload_id` and repeats the user's ID from the path.
 */
export const updateUserAvatar = ({userId, upload_id}: PictureUpload) =>
  v1.put<{avatarUrl?: string}>(
    `${getUserPath(userId)}/avatar`,
    {id: userId, upload_id},
    CAMEL_CASE_KEYS,
  );
export const updateUserCover = ({userId, upload_id}: PictureUpload) =>
  v1.put<{coverUrl?: string}>(
    `${getUserPath(userId)}/cover`,
    {id: userId, upload_id},
    CAMEL_CASE_KEYS,
  );

/**
 * The response can lack a payload. It is then returned unchanged, because there is no session to
 * map.
 */
export const removeFriend = ({userId, friendId}: WithUserId & {friendId: string}) =>
  v1
    .delete<{payload: SessionRecord | undefined}>(
      `${getUserPath(userId)}/friends/${encodePathSegment(friendId)}`,
    )
    .then(response => (response.data?.payload ? mapToSession(response) : response));

/** Resolves to the nickname's `status`, which is "AVAILABLE" if nobody uses the nickname yet. */
export async function getNicknameAvailability({nickname}: {nickname: string}) {
  const response = await v1.get<{payload?: {status?: string}}>('/nicknames', {
    ...CAMEL_CASE_KEYS,
    params: {nickname},
  });
  // Moves the payload's fields up into `data` and adds the requested nickname, so that the result
  // tells which nickname the status belongs to.
  return {...response, data: {...response.data.payload, nickname}};
}

/** Copies the `id` of each user to `guid`, because the app identifies users by `guid`. */
export const searchAvailableUsersForTeam = ({userId, q}: WithUserId & {q: string}) =>
  v1
    .get(`${getUserPath(userId)}/premade`, {...CAMEL_CASE_KEYS, params: {q}})
    .then(
      mapPayload((users?: {id: string}[] | null) =>
        (users ?? []).map(user => ({...user, guid: user.id})),
      ),
    );

/**
 * The count belongs to a profile, which is identified by both an ID and a type.
 */
export const getPostsCount = ({id, type}: {id: string; type: string}) =>
  postsEndpoint.get<{count?: number}>('/count', {params: {profile_id: id, profile_type: type}});
