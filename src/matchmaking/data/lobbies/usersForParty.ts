import {usersEndpointV1} from '#/auth/session/api';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import type {PartyUser, PartyUsers} from './types';

interface UserResponse {
  id: string;
  [field: string]: unknown;
}
type PartyUsersResponse = Partial<Record<keyof PartyUsers, UserResponse[] | null>>;

/** Copies each user's `id` to `guid`, because the app's other user records use the field `guid`. */
const addGuids = (users?: UserResponse[] | null): PartyUser[] =>
  (users ?? []).map(user => ({...user, guid: user.id}));

/**
 * Fetches the users whom this user can invite to a party. Available and unavailable users are in
 * separate lists.
 */
async function fetchUsersForParty({userId}: {userId: string}): Promise<PartyUsers> {
  const path = `/users/${encodePathSegment(userId)}/party`;
  const {data} = await usersEndpointV1.get<{payload?: PartyUsersResponse}>(path);
  return {
    ready_to_party: addGuids(data.payload?.ready_to_party),
    not_ready_to_party: addGuids(data.payload?.not_ready_to_party),
  };
}

export const searchAvailableUsersForParty = createRequest(
  'usersForParty',
  'searchAvailableUsersForParty',
  fetchUsersForParty,
  {defaultOptions: {staleTime: 15_000}},
);

/**
 * Stores the users who can be invited to a party, by id. The `result` of each request contains only
 * their ids.
 */
export const usersForParty = createDomain(
  'usersForParty',
  createEntitiesState<PartyUser>(),
).addRequest(searchAvailableUsersForParty, {
  success(state, action) {
    const storeUsers = (users: PartyUser[]) =>
      users.map(user => {
        storeEntity(state, user.guid, user);
        return user.guid;
      });
    const {ready_to_party, not_ready_to_party} = action.payload;
    setResult(state, action, {
      ready_to_party: storeUsers(ready_to_party),
      not_ready_to_party: storeUsers(not_ready_to_party),
    });
  },
});
