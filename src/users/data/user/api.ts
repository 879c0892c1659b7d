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

const CAMELIZED = {convertResponseKeys: true};

export const usersEndpointV2 = zelvanApi.createEndpoint('/users/v2', CAMELIZED);
const posts = zelvanApi.createEndpoint('/post/v1/posts');

interface WithUserId {
  userId: string;
}
interface Picture extends WithUserId {
  upload_id: string;
}
export interface Deletion extends WithUserId {
  password: string;
}
export interface EmailChange extends WithUserId {
  email: string;
  confirmEmail: string;
  password: string;
}

const user = (userId: string) => `/users/${encodePathSegment(userId)}`;

const mapping =
  <S, T>(map: (payload: S) => T) =>
  (response: AxiosResponse): AxiosResponse<{payload: T}> => ({
    ...response,
    data: {...response.data, payload: map(response.data.payload)},
  });
const asUser = mapping((sent: UserV1) => convertUserResponseKeys(mapUserV1ToUser(sent)));
const asSavedUser = mapping(mapUserV1ToUser);
const asSession = mapping(mapSessionV1ToSession);

export const getUserById = ({userId}: WithUserId) => v1.get(user(userId)).then(asUser);
export const getUserByNickname = ({nickname}: {nickname: string}) =>
  v1.get(`/nicknames/${encodePathSegment(nickname)}`).then(asUser);

export const createUser = (account: NewAccount) => v1.post('/users', account).then(asSavedUser);
export const createUserV2 = ({captcha_token, ...account}: NewAccount & {captcha_token: string}) =>
  usersEndpointV2
    .post('/users', account, {
      headers: {[CAPTCHA_HEADER]: captcha_token},
      convertResponseKeys: false,
    })
    .then(asSavedUser);
export const deleteUserV2 = ({userId, password}: Deletion) =>
  usersEndpointV2.delete(user(userId), {...NO_RETRIES, data: {password}});

export const updateUser = (userId: string, changes: Partial<UserV1>) =>
  v1.put(user(userId), changes).then(asSavedUser);
export const updateUserReturningSession = (userId: string, changes: Partial<UserV1>) =>
  v1.put(user(userId), changes).then(asSession);
export const updateEmail = ({userId, confirmEmail, ...change}: EmailChange) =>
  v1.put(
    `${user(userId)}/email`,
    {confirm_email: confirmEmail, ...change},
    {...CAMELIZED, ...NO_RETRIES},
  );
export const updateUserAvatar = ({userId, upload_id}: Picture) =>
  v1.put<{avatarUrl?: string}>(`${user(userId)}/avatar`, {id: userId, upload_id}, CAMELIZED);
export const updateUserCover = ({userId, upload_id}: Picture) =>
  v1.put<{coverUrl?: string}>(`${user(userId)}/cover`, {id: userId, upload_id}, CAMELIZED);

export const removeFriend = ({userId, friendId}: WithUserId & {friendId: string}) =>
  v1
    .delete<{payload: SessionRecord | undefined}>(
      `${user(userId)}/friends/${encodePathSegment(friendId)}`,
    )
    .then(answer => (answer.data?.payload ? asSession(answer) : answer));

/** The nickname is free when `status` is "AVAILABLE". */
export async function getNicknameAvailability({nickname}: {nickname: string}) {
  const response = await v1.get<{payload?: {status?: string}}>('/nicknames', {
    ...CAMELIZED,
    params: {nickname},
  });
  return {...response, data: {...response.data.payload, nickname}};
}

export const searchAvailableUsersForTeam = ({userId, q}: WithUserId & {q: string}) =>
  v1
    .get(`${user(userId)}/premade`, {...CAMELIZED, params: {q}})
    .then(
      mapping((users?: {id: string}[] | null) =>
        (users ?? []).map(one => ({...one, guid: one.id})),
      ),
    );

export const getPostsCount = ({id, type}: {id: string; type: string}) =>
  posts.get<{count?: number}>('/count', {params: {profile_id: id, profile_type: type}});
