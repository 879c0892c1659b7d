/*
 * Reduces actions from sign-in, profile edits, linked accounts and friendships into a single
 * account record. Actions that carry account fields go through `mergeSession`, which can also turn
 * a null state into an account. Narrower actions go through `whenSignedIn`, whose handlers edit
 * the draft in place and are skipped while the state is null. The friend handlers share
 * `addFriends` and `addSentRequests`, so that a player who becomes a friend also leaves the
 * pending lists.
 */
import type {Draft} from '@reduxjs/toolkit';
import {verifyEmail} from '#/auth/account/emailVerification';
import {authWithAccessToken, preAuthWithAccessToken} from '#/auth/account/requests';
import {
  addUserTag,
  clearAccount,
  FETCH_CURRENT_SESSION_SUCCESS,
  SET_ACCOUNT,
  setGames,
  setPlatforms,
} from '#/auth/session/actions';
import type {GameProfile, SessionRecord} from '#/auth/session/types';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {deletePlatform} from '#/games/data/accounts/requests';
import {updateGameRegion} from '#/games/data/profile/requests';
import {updateUserNicknameViaBenefit} from '#/missions/data/monetization/requests';
import {
  friendRequestReceived,
  friendRequestsUpdate,
  friendshipRequestAccepted,
} from '#/users/data/friendRequests/events';
import {
  acceptFriendRequests,
  createFriendRequest,
  rejectFriendRequests,
} from '#/users/data/friendRequests/requests';
import {REMOVE_FRIEND_SUCCESS, UPDATE_USER_SUCCESS} from '#/users/data/user/legacyRequests';
import {updateUser} from '#/users/data/user/requests';

type State = SessionRecord | null;
type Change = Partial<SessionRecord> | null | undefined;
/**
 * `never` is assignable to every type, so handlers with different payload and meta types all fit
 * here. Nothing checks the payload at run time, so the type that a handler declares has to match
 * what its action carries.
 */
type Handler = (session: Draft<SessionRecord>, payload: never, meta: never) => void;

interface User {
  id: string;
}

/**
 * Merges top-level fields only: a nested value such as `games` in the change replaces the stored
 * one whole. A null or missing change keeps the state as it is. Spreading a null state adds
 * nothing, so after sign-out `{guid: 'me'}` becomes the whole account.
 */
const mergeSession = (session: Draft<State>, change: Change) =>
  change ? ({...session, ...change} as SessionRecord) : session;

/** Wraps a handler so that it is only called while a user is signed in. */
const whenSignedIn =
  (change: Handler) => (session: Draft<State>, payload: unknown, meta: unknown) => {
    // The handler's return value is dropped, so a handler has to change the draft itself.
    // Returning a new object would have no effect.
    if (session) change(session, payload as never, meta as never);
  };

const getIds = (users?: User[]): string[] => (users ?? []).map(({id}) => id);

interface GameRegionResponse {
  game?: string;
  gameId?: string;
  gameName?: string;
  tags?: string[];
  skillLevel?: number;
  elo?: number;
  region?: string;
  regionUpdatedByUserAt?: string;
}

/**
 * Updates only a game that the account already has. Fields missing from the response are
 * overwritten with undefined: if `skill_level` was 3 and the response has no `skillLevel`, the 3
 * is gone afterwards.
 */
function updateRegion({games}: Draft<SessionRecord>, response: GameRegionResponse): void {
  const profile = getOwn(games, response.game);
  if (!profile) return;
  profile.game_id = response.gameId;
  profile.game_name = response.gameName;
  profile.tags = response.tags;
  profile.skill_level = response.skillLevel;
  profile.zelvan_elo = response.elo;
  profile.region = response.region;
  // A missing or empty time falls back to the current time of the device.
  profile.region_updated_at = response.regionUpdatedByUserAt || new Date().toString();
}

interface AccountOperation {
  operation: string;
  user?: GameProfile;
  entity?: {game?: string; platform?: string};
}

/** Stores the player's new profile after a game or platform account was linked or updated. */
function applyAccountOperation(
  session: Draft<SessionRecord>,
  {operation, user: profile, entity}: AccountOperation,
): void {
  // Other operations, such as 'refresh', and events without a profile leave the account unchanged.
  if (!profile || !['updategameprofile', 'register'].includes(operation)) return;
  if (entity?.game) {
    session.games ??= {};
    // The new profile replaces the stored one instead of being merged into it. An entity that
    // names both a game and a platform is stored under both.
    setOwn(session.games, entity.game, profile);
  }
  if (entity?.platform) {
    session.platforms ??= {};
    setOwn<unknown>(session.platforms, entity.platform, profile);
  }
}

/**
 * These responses list plain IDs, whereas the events contain user objects that go through `getIds`
 * first. A null response or list counts as empty.
 */
type UsersResponse = {users?: string[] | null} | null | undefined;

interface FriendRequestsUpdate {
  accepted_users?: User[];
  rejected_users?: User[];
  requested_users?: User[];
}

/**
 * Adds friends. Removes pending requests in both directions, because both players might have sent
 * one.
 */
function addFriends(session: Draft<SessionRecord>, ids: string[]): void {
  // With the friends ['ann'] and the received requests ['bob', 'cid', 'dan'], adding 'cid' gives
  // ['ann', 'cid'] and ['bob', 'dan'].
  session.friends_ids = addIds(session.friends_ids, ids);
  session.pending_friend_requests = removeIds(session.pending_friend_requests, ids);
  session.pending_friendship = removeIds(session.pending_friendship, ids);
}

/**
 * Adds friend requests that the user has sent. Skips players who are already friends: if a player
 * accepts immediately, the event about the new friend can arrive before the response to the
 * request.
 */
function addSentRequests(session: Draft<SessionRecord>, requestedIds: string[]): void {
  // If 'ann' is already a friend, the requested IDs ['ann', 'fay'] leave only 'fay' to be added.
  const pendingIds = removeIds(requestedIds, session.friends_ids ?? []);
  session.pending_friendship = addIds(session.pending_friendship, pendingIds);
}

/**
 * The signed-in user's account, or null. This slice is in `src/app`, because requests and events of
 * many features change the account.
 */
export const session = createReducer<State>(null, {
  [FETCH_CURRENT_SESSION_SUCCESS]: mergeSession,
  [SET_ACCOUNT]: mergeSession,
  [updateUser.success.type]: mergeSession,
  [authWithAccessToken.success.type]: mergeSession,
  [preAuthWithAccessToken.success.type]: mergeSession,

  [clearAccount.type]: () => null,
  // Replaces the whole account instead of merging, so stored fields that `user` lacks don't
  // survive. A response about another user, or one that arrives after sign-out, changes nothing.
  [UPDATE_USER_SUCCESS]: (state, user: SessionRecord) =>
    state && user?.guid === state.guid ? user : state,

  [setGames.type]: whenSignedIn((state, games?: Record<string, GameProfile>) => {
    state.games = games ?? {};
  }),
  [setPlatforms.type]: whenSignedIn((state, platforms: Record<string, unknown>) => {
    state.platforms = platforms;
  }),
  [addUserTag.type]: whenSignedIn((state, tag: string) => {
    state.tags = addIds(state.tags, [tag]);
  }),
  [updateGameRegion.success.type]: whenSignedIn(updateRegion),
  [userAccountOperationSuccess.dataActionType]: whenSignedIn(applyAccountOperation),
  [deletePlatform.success.type]: whenSignedIn(
    (state, _, meta: {request: {args: {platform: string}}}) => {
      // The platform is taken from the arguments of the request, because the handler doesn't use
      // the response. If no platforms are stored, nothing happens.
      delete state.platforms?.[meta.request.args.platform];
    },
  ),
  [updateUserNicknameViaBenefit.success.type]: whenSignedIn(
    (state, _, meta: {request: {args: {nickname: string}}}) => {
      state.nickname = meta.request.args.nickname;
    },
  ),
  [verifyEmail.success.type]: whenSignedIn(state => {
    state.email_verified = true;
  }),

  [REMOVE_FRIEND_SUCCESS]: whenSignedIn(
    (
      state,
      response: {friends?: string[]} | undefined,
      meta: {parameters: [{friendId: string}]},
    ) => {
      // The response contains the remaining friends. If it has no body, remove the friend whose ID
      // was in the request.
      state.friends_ids = response
        ? (response.friends ?? [])
        : removeIds(state.friends_ids, [meta.parameters[0].friendId]);
    },
  ),
  [friendRequestReceived.dataActionType]: whenSignedIn(
    (state, {requesting_user}: {requesting_user: User}) => {
      state.pending_friend_requests = addIds(state.pending_friend_requests, [requesting_user.id]);
    },
  ),
  [friendRequestsUpdate.dataActionType]: whenSignedIn(
    (state, {accepted_users, rejected_users, requested_users}: FriendRequestsUpdate) => {
      // With ['bob', 'cid', 'dan'] pending, rejecting 'dan' and accepting 'bob' leaves ['cid'].
      // Each list of the event can be missing and then counts as empty.
      state.pending_friend_requests = removeIds(
        state.pending_friend_requests,
        getIds(rejected_users),
      );
      addFriends(state, getIds(accepted_users));
      addSentRequests(state, getIds(requested_users));
    },
  ),
  [friendshipRequestAccepted.dataActionType]: whenSignedIn(
    (state, {requested_user}: {requested_user: User}) => {
      addFriends(state, [requested_user.id]);
    },
  ),
  [acceptFriendRequests.success.type]: whenSignedIn((state, response: UsersResponse) => {
    addFriends(state, response?.users ?? []);
  }),
  [rejectFriendRequests.success.type]: whenSignedIn((state, response: UsersResponse) => {
    state.pending_friend_requests = removeIds(state.pending_friend_requests, response?.users ?? []);
  }),
  [createFriendRequest.success.type]: whenSignedIn((state, response: UsersResponse) => {
    addSentRequests(state, response?.users ?? []);
  }),
});
