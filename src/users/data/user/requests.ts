import {type PasswordChange, updatePassword} from '#/auth/account/api';
import type {SessionRecord} from '#/auth/session/types';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {generateCustomId} from '#/core/requests/requestArgs';
import {extractData, extractPayload} from '#/core/rest/extract';
import {getUserFriends} from '../recommendations/api';
import * as api from './api';
import type {NewAccount, SavedUser, User, UserV1} from './types';

const DOMAIN = 'users';

interface Update {
  userId: string;
  userData: Partial<UserV1>;
}
interface Upload {
  id: string;
  upload_id: string;
}

const payloadOf =
  <A, R>(call: (args: A) => Promise<{data: {payload: R}}>) =>
  async (args: A) =>
    (await call(args)).data.payload;

const byAccount = ({email, nickname}: NewAccount) => generateCustomId(email, nickname);

export const getUserById = createRequest(DOMAIN, 'getUserById', payloadOf(api.getUserById));
export const getUserByNickname = createRequest(
  DOMAIN,
  'getUserByNickname',
  payloadOf(api.getUserByNickname),
);

export const getSteamFriendsCount = createRequest(
  DOMAIN,
  'getSteamFriendsCount',
  async ({id}: {id: string}) => {
    const {data} = await getUserFriends({userId: id, offset: 0, limit: 1, platform: 'steam'});
    return {id, steamFriendsCount: (data as {payload?: {totalCount?: number}}).payload?.totalCount};
  },
);
export const getExtendingUserData = createRequest(
  DOMAIN,
  'getExtendingUserData',
  async ({id}: {id: string; type: string}) => {
    const {data} = await api.getPostsCount({id, type: 'user'});
    return {id, postsCount: data.count};
  },
);

export const createUser = createMutation(DOMAIN, 'createUser', payloadOf(api.createUser), {
  hashArguments: byAccount,
  secretArgs: ['password', 'activation_code'],
});
export const createUserV2 = createMutation(DOMAIN, 'createUserV2', payloadOf(api.createUserV2), {
  hashArguments: byAccount,
  secretArgs: ['password', 'activation_code', 'captcha_token'],
});
export const deleteUserV2 = createMutation<api.Deletion>(
  DOMAIN,
  'deleteUserV2',
  extractPayload(api.deleteUserV2),
  {
    hashArguments: ({userId}) => userId,
    secretArgs: ['password'],
  },
);

/** The session takes in the answer too. */
export const updateUser = createMutation<Update, SavedUser | SessionRecord>(
  DOMAIN,
  'updateUser',
  extractPayload(({userId, userData}) => api.updateUser(userId, userData)),
);
/** The same request to every reducer, with the answer in the session's own form. */
export const updateUserReturningSession = createMutation<Update, SessionRecord>(
  DOMAIN,
  'updateUser',
  extractPayload(({userId, userData}) => api.updateUserReturningSession(userId, userData)),
);
export const updateUserSocials = createMutation(
  DOMAIN,
  'updateUserSocials',
  payloadOf(({id, socials}: {id: string; socials: Record<string, string>}) => {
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

const sendAvatar = async (picture: {userId: string; upload_id: string}) =>
  (await api.updateUserAvatar(picture)).data;
const sendCover = async (picture: {userId: string; upload_id: string}) =>
  (await api.updateUserCover(picture)).data;

export const updateAvatar = createMutation(DOMAIN, 'updateUserAvatar', sendAvatar);
export const updateAvatar_next = createMutation(DOMAIN, 'updateUserAvatar_next', (upload: Upload) =>
  sendAvatar({userId: upload.id, upload_id: upload.upload_id}),
);
export const updateCover = createMutation(DOMAIN, 'updateUserCover', sendCover);
export const updateCover_next = createMutation(DOMAIN, 'updateUserCover_next', (upload: Upload) =>
  sendCover({userId: upload.id, upload_id: upload.upload_id}),
);

/** Leaves the session as it is; `removeFriendRequest` doesn't. */
export const removeFriend = createMutation(DOMAIN, 'removeFriend', payloadOf(api.removeFriend), {
  hashArguments: ({friendId}) => friendId,
});

// These two send nothing: they tell the slice what another service has changed.
export const updateUserPhoneVerification = createMutation(
  DOMAIN,
  'updateUserPhoneVerification',
  async (proved: {userId: string; phone: string}) => ({...proved, phone_verified: true}),
);
export const updateUserStore = createMutation(
  DOMAIN,
  'updateUserStore',
  async (changes: {userId: string} & Partial<User>) => changes,
);
