/*
 * Defines the requests that load and change users. Each definition wraps an API call or a local
 * function and reduces its response to the payload that reducers receive, which the users slice
 * then stores. Mutations that take a password also name their secret arguments and build the
 * request's ID from harmless ones, so that neither ends up in the store.
 */
import {type PasswordChange, updatePassword} from '#/auth/account/api';
import type {SessionRecord} from '#/auth/session/types';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractData, extractPayload} from '#/core/rest/extract';
import {getUserFriends} from '../recommendations/api';
import * as api from './api';
import type {NewAccount, SavedUser, User, UserV1} from './types';

const DOMAIN = 'users';

/**
 * The changes are in the network format, with keys such as `postal_code`.
 */
interface UserUpdate {
  userId: string;
  userData: Partial<UserV1>;
}
/**
 * The `_next` mutations call the user's ID `id`, whereas the older ones call it `userId`.
 */
interface PictureUpload {
  id: string;
  upload_id: string;
}

/**
 * Adapts an API function whose response body wraps the result in `payload`. Errors aren't caught
 * here, so they reach the code that runs the request.
 */
const unwrapPayload =
  <A, R>(callApi: (args: A) => Promise<{data: {payload: R}}>) =>
  async (args: A) =>
    (await callApi(args)).data.payload;

/** Identifies the request by the e-mail address and nickname, without any of the secrets. */
const hashAccount = ({email, nickname}: NewAccount) => generateCustomId(email, nickname);

export const getUserById = createRequest(DOMAIN, 'getUserById', unwrapPayload(api.getUserById));
export const getUserByNickname = createRequest(
  DOMAIN,
  'getUserByNickname',
  unwrapPayload(api.getUserByNickname),
);

export const getSteamFriendsCount = createRequest(
  DOMAIN,
  'getSteamFriendsCount',
  async ({id}: {id: string}) => {
    // One friend is enough, because only the total is read and not the list.
    const {data} = await getUserFriends({userId: id, offset: 0, limit: 1, platform: 'steam'});
    // The reducer needs the ID to find the user. The count is undefined if the response has no
    // payload.
    return {id, steamFriendsCount: (data as {payload?: {totalCount?: number}}).payload?.totalCount};
  },
);
export const getExtendingUserData = createRequest(
  DOMAIN,
  'getExtendingUserData',
  async ({id}: {id: string; type: string}) => {
    const {data} = await api.getPostsCount({id, type: 'user'});
    // The slice merges everything except `id` into the user, so this key must be the name of a
    // field of `User`.
    return {id, postsCount: data.count};
  },
);

/**
 * A new secret field must be added to `secretArgs` by hand, because `NewAccount` accepts any field
 * and the compiler won't point it out.
 */
export const createUser = createMutation(DOMAIN, 'createUser', unwrapPayload(api.createUser), {
  hashArguments: hashAccount,
  secretArgs: ['password', 'activation_code'],
});
export const createUserV2 = createMutation(
  DOMAIN,
  'createUserV2',
  unwrapPayload(api.createUserV2),
  {
    hashArguments: hashAccount,
    secretArgs: ['password', 'activation_code', 'captcha_token'],
  },
);
export const deleteUserV2 = createMutation<api.UserDeletion>(
  DOMAIN,
  'deleteUserV2',
  extractPayload(api.deleteUserV2),
  {
    // The result becomes part of the request's ID in the store, such as `deleteUserV2/me` for the
    // user `me`, so it must not contain the password.
    hashArguments: ({userId}) => userId,
    secretArgs: ['password'],
  },
);

/** Saves changes to the account. The response is also merged into the session. */
export const updateUser = createMutation<UserUpdate, SavedUser | SessionRecord>(
  DOMAIN,
  'updateUser',
  extractPayload(({userId, userData}) => api.updateUser(userId, userData)),
);
/** Dispatches the same actions as `updateUser`, but the response has the session's format. */
export const updateUserReturningSession = createMutation<UserUpdate, SessionRecord>(
  DOMAIN,
  'updateUser',
  extractPayload(({userId, userData}) => api.updateUserReturningSession(userId, userData)),
);
export const updateUserSocials = createMutation(
  DOMAIN,
  'updateUserSocials',
  unwrapPayload(({id, socials}: {id: string; socials: Record<string, string>}) => {
    // Wraps each value in an object, as in the `Socials` type: `{youtube: 'oona'}` becomes
    // `{youtube: {value: 'oona'}}`.
    const links = Object.entries(socials).map(([network, value]) => [network, {value}]);
    return api.updateUser(id, {socials: Object.fromEntries(links)});
  }),
);
export const updateUserEmail = createMutation<api.EmailChange>(
  DOMAIN,
  'updateUserEmail',
  extractPayload(api.updateEmail),
  {hashArguments: ({userId}) => userId, secretArgs: ['password']},
);
export const updateUserPassword = createMutation<PasswordChange>(
  DOMAIN,
  'updateUserPassword',
  extractData(updatePassword),
  {
    hashArguments: ({userId}) => userId,
    secretArgs: ['oldPassword', 'newPassword', 'newPasswordConfirm'],
  },
);

/**
 * Returns the response body itself instead of a `payload` in it, because `makeStorePicture` looks
 * for `avatarUrl` at the top level.
 */
const updateAvatarUrl = async (picture: {userId: string; upload_id: string}) =>
  (await api.updateUserAvatar(picture)).data;
const updateCoverUrl = async (picture: {userId: string; upload_id: string}) =>
  (await api.updateUserCover(picture)).data;

export const updateAvatar = createMutation(DOMAIN, 'updateUserAvatar', updateAvatarUrl);
/**
 * Renames `id` to `userId` for the API only. The action keeps the original arguments, so the
 * reducer has to accept both names.
 */
export const updateAvatar_next = createMutation(
  DOMAIN,
  'updateUserAvatar_next',
  (upload: PictureUpload) => updateAvatarUrl({userId: upload.id, upload_id: upload.upload_id}),
);
export const updateCover = createMutation(DOMAIN, 'updateUserCover', updateCoverUrl);
export const updateCover_next = createMutation(
  DOMAIN,
  'updateUserCover_next',
  (upload: PictureUpload) => updateCoverUrl({userId: upload.id, upload_id: upload.upload_id}),
);

/** Ends a friendship without updating the session. Use `removeFriendRequest` to update both. */
export const removeFriend = createMutation(
  DOMAIN,
  'removeFriend',
  unwrapPayload(api.removeFriend),
  {
    // Removals of different friends get different request IDs this way.
    hashArguments: ({friendId}) => friendId,
  },
);

// The next two requests aren't sent to the server. They only update the stored user after another
// request has changed the user on the server.
export const updateUserPhoneVerification = createMutation(
  DOMAIN,
  'updateUserPhoneVerification',
  async (verification: {userId: string; phone: string}) => ({
    ...verification,
    phone_verified: true,
  }),
);
/**
 * `userId` picks the stored user. The other fields are merged as they are, so they must be in
 * camel case already.
 */
export const updateUserStore = createMutation(
  DOMAIN,
  'updateUserStore',
  async (changes: {userId: string} & Partial<User>) => changes,
);
