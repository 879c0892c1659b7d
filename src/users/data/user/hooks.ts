import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import * as requests from './requests';
import type {User} from './types';

const user = createSelectEntityByRequest<User>();
const dispatchable = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, user);

export const useGetUser = createUseRequestHook(requests.getUserById, user);
export const useGetUserByNickname = createUseRequestHook(requests.getUserByNickname, user);
export const useGetSteamFriendsCount = createUseRequestHook(
  requests.getSteamFriendsCount,
  (slice, record) => user(slice, record)?.steamFriendsCount,
);
const useGetExtendingUserData = createUseRequestHook(requests.getExtendingUserData, user);

/** The user, once the number of their posts is known too. */
export function useGetExtendedUserByNickname({nickname}: {nickname: string}) {
  const found = useGetUserByNickname({nickname});
  const id = found.data?.guid;
  const extended = useGetExtendingUserData(() => {
    if (!id) throw new Error('The user is not known yet');
    return {id, type: 'user'};
  });
  return {isLoading: found.isLoading || extended.isLoading, data: extended.data};
}

export const useDispatchableGetUser = dispatchable(requests.getUserById);
export const useDispatchableGetUserByNickname = dispatchable(requests.getUserByNickname);
export const useCreateUser = dispatchable(requests.createUserV2);
export const useUpdateUser = dispatchable(requests.updateUser);
export const useUpdateUserReturningSession = dispatchable(requests.updateUserReturningSession);
export const useUpdateUserSocial = dispatchable(requests.updateUserSocials);
export const useUpdateUserStore = dispatchable(requests.updateUserStore);
export const useUpdateUserEmail = dispatchable(requests.updateUserEmail);
export const useUpdateUserPassword = dispatchable(requests.updateUserPassword);
export const useUpdateAvatar = dispatchable(requests.updateAvatar);
export const useUpdateAvatar_next = dispatchable(requests.updateAvatar_next);
export const useUpdateCover = dispatchable(requests.updateCover);
export const useUpdateCover_next = dispatchable(requests.updateCover_next);
export const useRemoveFriend = dispatchable(requests.removeFriend);
export const useDeleteUserV2 = dispatchable(requests.deleteUserV2);
