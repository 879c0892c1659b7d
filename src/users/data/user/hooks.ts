/*
 * Binds the user requests to React hooks. The first group takes the request's arguments from the
 * component, and the second provides hooks for requests that a component dispatches itself, such
 * as saving a change. Nearly all of them select the user that belongs to the request from the
 * store, so components work with the stored user and not with the raw response.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import * as requests from './requests';
import type {User} from './types';

const selectUserByRequest = createSelectEntityByRequest<User>();
/**
 * The hooks made here differ only in their request and share the selector for users.
 */
const createDispatchableHook = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectUserByRequest);

export const useGetUser = createUseRequestHook(requests.getUserById, selectUserByRequest);
export const useGetUserByNickname = createUseRequestHook(
  requests.getUserByNickname,
  selectUserByRequest,
);
/**
 * The number is a field of the stored user, so this returns that field and not the whole user.
 */
export const useGetSteamFriendsCount = createUseRequestHook(
  requests.getSteamFriendsCount,
  (slice, record) => selectUserByRequest(slice, record)?.steamFriendsCount,
);
const useGetExtendingUserData = createUseRequestHook(
  requests.getExtendingUserData,
  selectUserByRequest,
);

/** Returns the user with this nickname. `data` is undefined until `postsCount` is also loaded. */
export function useGetExtendedUserByNickname({nickname}: {nickname: string}) {
  const userRequest = useGetUserByNickname({nickname});
  // Undefined until the first request has delivered the user, which holds back the second request
  // below.
  const id = userRequest.data?.guid;
  const extendedRequest = useGetExtendingUserData(() => {
    // Wait until the user is loaded. A request hook sends no request while its argument function
    // throws.
    if (!id) throw new Error("The user hasn't been loaded yet");
    return {id, type: 'user'};
  });
  // `isLoading` covers both requests. The data comes from the second one alone, so callers don't
  // get a user who still lacks `postsCount`.
  return {
    isLoading: userRequest.isLoading || extendedRequest.isLoading,
    data: extendedRequest.data,
  };
}

export const useDispatchableGetUser = createDispatchableHook(requests.getUserById);
export const useDispatchableGetUserByNickname = createDispatchableHook(requests.getUserByNickname);
export const useCreateUser = createDispatchableHook(requests.createUserV2);
export const useUpdateUser = createDispatchableHook(requests.updateUser);
export const useUpdateUserReturningSession = createDispatchableHook(
  requests.updateUserReturningSession,
);
export const useUpdateUserSocial = createDispatchableHook(requests.updateUserSocials);
export const useUpdateUserStore = createDispatchableHook(requests.updateUserStore);
export const useUpdateUserEmail = createDispatchableHook(requests.updateUserEmail);
export const useUpdateUserPassword = createDispatchableHook(requests.updateUserPassword);
export const useUpdateAvatar = createDispatchableHook(requests.updateAvatar);
/**
 * Sends a different request from `useUpdateAvatar`, so check the arguments before replacing one
 * with the other. The same goes for the two cover hooks.
 */
export const useUpdateAvatar_next = createDispatchableHook(requests.updateAvatar_next);
export const useUpdateCover = createDispatchableHook(requests.updateCover);
export const useUpdateCover_next = createDispatchableHook(requests.updateCover_next);
export const useRemoveFriend = createDispatchableHook(requests.removeFriend);
export const useDeleteUserV2 = createDispatchableHook(requests.deleteUserV2);
