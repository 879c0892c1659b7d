/*
 * Keeps the stored users in step with requests and friend events. Full responses go through
 * `storeUser`, which stores a whole record. Counts, pictures and local changes go through
 * `updateStoredUser`, which only merges into a user who is already stored. Accepted friend
 * requests arrive as actions from outside this domain and extend `friendsIds`. The default failure
 * handler is disabled, so requests whose errors are needed register `storeError` themselves.
 */
import type {Draft} from '@reduxjs/toolkit';
import type {SessionRecord} from '#/auth/session/types';
import {addIds} from '#/core/lists';
import {getOwn, shallowMerge} from '#/core/records';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {
  friendRequestsUpdateAction,
  friendshipRequestAcceptedAction,
} from '../friendRequests/events';
import {acceptFriendRequests} from '../friendRequests/requests';
import {convertUserResponseKeys, mapUserV1ToUser} from './mappers';
import * as requests from './requests';
import type {SavedUser, User, UserV1} from './types';

/**
 * Reducers receive an Immer draft, which is why the functions below change it in place and return
 * nothing.
 */
type State = Draft<EntitiesState<User>>;

/**
 * Stores a user from any response format. Keeps the stored `postsCount` and `steamFriendsCount`,
 * because other requests load them.
 */
function storeUser(
  state: State,
  action: SucceededAction<unknown, User | SavedUser | SessionRecord>,
): void {
  const {payload} = action;
  // `mapUserV1ToUser` sets `entityType`, so a payload that has it is already mapped, and any other
  // one is mapped first. This lets both mutations named `updateUser` share this reducer, although
  // their responses differ.
  const user = convertUserResponseKeys(
    'entityType' in payload ? payload : mapUserV1ToUser(payload as unknown as UserV1),
  );
  // Must be read before the new record is stored. The checks compare with undefined, so that a
  // count of 0 is kept too.
  const {postsCount, steamFriendsCount} = getOwn(state.entities, user.guid) ?? {};
  storeEntity(state, user.guid, {
    ...user,
    ...(postsCount !== undefined && {postsCount}),
    ...(steamFriendsCount !== undefined && {steamFriendsCount}),
  });
  // The request refers to the user by ID, and the data itself stays in `entities`.
  setResult(state, action, user.guid);
}

function updateStoredUser(state: State, userId: string, fields: Partial<User>): void {
  const user = getOwn(state.entities, userId);
  // Does nothing for an unknown user. Otherwise a record could appear that lacks required fields
  // such as `entityType`.
  if (user) shallowMerge(user, fields);
}

function storeCount(state: State, action: SucceededAction<unknown, {id: string}>): void {
  // Whatever remains besides the ID is merged, so the same reducer serves `steamFriendsCount` and
  // `postsCount`.
  const {id, ...count} = action.payload;
  updateStoredUser(state, id, count);
  if (getOwn(state.entities, id)) setResult(state, action, id);
}

/**
 * Creates a reducer that stores the URL of an uploaded picture. Depending on the request, the
 * user's ID is called `id` or `userId`.
 */
function makeStorePicture(
  field: 'avatar' | 'coverImageUrl',
  responseField: 'avatarUrl' | 'coverUrl',
) {
  return (
    state: State,
    {payload, meta}: SucceededAction<{userId: string} | {id: string}, Record<string, unknown>>,
  ) => {
    // The user's ID comes from the request's arguments, because the response is only read for the
    // URL.
    const {args} = meta.request;
    const url = payload?.[responseField];
    // Without a URL in the response, the previous picture stays.
    if (url) updateStoredUser(state, 'id' in args ? args.id : args.userId, {[field]: url});
  };
}
const avatarCases = {success: makeStorePicture('avatar', 'avatarUrl')};
const coverCases = {success: makeStorePicture('coverImageUrl', 'coverUrl')};

/**
 * Adds one friend to the lists of several users. The list of `friendId` itself isn't changed.
 */
function addFriend(state: State, userIds: string[], friendId: string): void {
  for (const id of userIds) {
    // The same friendship can be reported by a response and by an event, but the ID must be listed
    // only once.
    const friendsIds = addIds(getOwn(state.entities, id)?.friendsIds, [friendId]);
    updateStoredUser(state, id, {friendsIds});
  }
}

/** Stores a request's error, so that screens can show its message or detect a 404. */
const storeError = defaultFailureHandler;

/**
 * `success: false` marks requests whose response changes no user here.
 * `updateUserReturningSession` needs no entry of its own, because it dispatches the actions of
 * `updateUser`.
 */
export const users = createDomain('users', createEntitiesState<User>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getUserById, {success: storeUser, failure: storeError})
  .addRequest(requests.getUserByNickname, {success: storeUser, failure: storeError})
  .addRequest(requests.createUser, {success: storeUser})
  .addRequest(requests.createUserV2, {success: storeUser, failure: storeError})
  .addRequest(requests.updateUser, {success: storeUser, failure: storeError})
  .addRequest(requests.updateUserSocials, {success: storeUser, failure: storeError})
  .addRequest(requests.deleteUserV2, {failure: storeError})
  .addRequest(requests.updateUserPassword, {success: false, failure: storeError})
  .addRequest(requests.updateUserEmail, {success: false, failure: storeError})
  .addRequest(requests.removeFriend, {success: false})
  .addRequest(requests.getSteamFriendsCount, {success: storeCount})
  .addRequest(requests.getExtendingUserData, {success: storeCount})
  .addRequest(requests.updateAvatar, avatarCases)
  .addRequest(requests.updateAvatar_next, avatarCases)
  .addRequest(requests.updateCover, coverCases)
  .addRequest(requests.updateCover_next, coverCases)
  .addRequest(requests.updateUserPhoneVerification, {
    // Picks the fields by name, because the payload has `phone_verified` in snake case, which
    // isn't a field of `User`.
    success: (state, {payload: {userId, phone}}) =>
      updateStoredUser(state, userId, {phone, phoneVerified: true}),
  })
  .addRequest(requests.updateUserStore, {
    // `userId` is split off, or else it would be merged into the record as an extra field.
    success: (state, {payload: {userId, ...fields}}) => updateStoredUser(state, userId, fields),
  })
  .addCase(acceptFriendRequests.success, (state, {payload, meta}) =>
    addFriend(state, payload.users, meta.request.args.userId),
  )
  .addCase(friendshipRequestAcceptedAction, (state, {payload}) =>
    addFriend(state, [payload.requested_user.id], payload.receiving_user.id),
  )
  .addCase(friendRequestsUpdateAction, (state, {payload, meta}) =>
    addFriend(state, payload.accepted_users?.map(({id}) => id) ?? [], meta.userId),
  );
