/*
 * Keeps the signed-in user's account up to date from request results and realtime events. Handlers
 * wrapped in `whenSignedIn` are skipped while the state is null, so only those that use `merge`
 * can create an account. The friend handlers share `befriend` and `awaitAnswers`, which move IDs
 * between the friends and the pending lists whichever message arrives first.
 */
import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {FETCH_CURRENT_SESSION_SUCCESS} from './actions';
import type {GameProfile, SessionRecord} from './types';

type State = SessionRecord | null;
type Change = Partial<SessionRecord> | null | undefined;
/**
 * The `never` parameters let each handler declare its own payload and meta types. Nothing checks
 * these shapes at run time.
 */
type Handler = (session: Draft<SessionRecord>, payload: never, meta: never) => void;

interface User {
  id: string;
}

/**
 * The merge is shallow: a change of `{games: {b}}` to an account with `{games: {a}}` leaves only
 * `b`. An empty change keeps the account, and on a null state the change becomes the whole
 * account, even if it is partial.
 */
const merge = (session: Draft<State>, change: Change) =>
  change ? ({...session, ...change} as SessionRecord) : session;

/** A change of single fields, which means nothing while nobody is signed in. */
const whenSignedIn =
  (change: Handler) => (session: Draft<State>, payload: unknown, meta: unknown) => {
    if (session) change(session, payload as never, meta as never);
  };

/**
 * A missing list counts as empty, so an update that names only accepted users leaves the other
 * requests alone.
 */
const idsOf = (users?: User[]): string[] => (users ?? []).map(({id}) => id);

interface RegionAnswer {
  game?: string;
  gameId?: string;
  gameName?: string;
  tags?: string[];
  skillLevel?: number;
  elo?: number;
  region?: string;
  regionUpdatedByUserAt?: string;
}

function updateRegion({games}: Draft<SessionRecord>, answer: RegionAnswer): void {
  // An answer for a game that isn't in the account is dropped instead of creating a profile.
  const profile = getOwn(games, answer.game);
  if (!profile) return;
  // The fields are assigned unconditionally, so a field that the answer lacks clears the stored
  // value.
  profile.game_id = answer.gameId;
  profile.game_name = answer.gameName;
  profile.tags = answer.tags;
  profile.skill_level = answer.skillLevel;
  profile.zelvan_elo = answer.elo;
  profile.region = answer.region;
  // An empty string also falls back to the device's current time, in the format of
  // `Date.toString()`.
  profile.region_updated_at = answer.regionUpdatedByUserAt || new Date().toString();
}

interface AccountOperation {
  operation: string;
  user?: GameProfile;
  entity?: {game?: string; platform?: string};
}

function takeAccountOperation(
  session: Draft<SessionRecord>,
  {operation, user, entity}: AccountOperation,
): void {
  // Other operations, and events without a profile, leave the account unchanged. An event can name
  // both a game and a platform, and then the same profile is stored under each.
  if (!user || !['updategameprofile', 'register'].includes(operation)) return;
  if (entity?.game) {
    // An account that was built from a partial change can lack this record.
    session.games ??= {};
    setOwn(session.games, entity.game, user);
  }
  if (entity?.platform) {
    session.platforms ??= {};
    setOwn<unknown>(session.platforms, entity.platform, user);
  }
}

type UsersAnswer = {users?: string[] | null} | null | undefined;

interface FriendRequestsUpdate {
  accepted_users?: User[];
  rejected_users?: User[];
  requested_users?: User[];
}

/** Of two who have asked each other, one answer settles both requests. */
function befriend(session: Draft<SessionRecord>, ids: string[]): void {
  session.friends_ids = addIds(session.friends_ids, ids);
  session.pending_friend_requests = removeIds(session.pending_friend_requests, ids);
  session.pending_friendship = removeIds(session.pending_friendship, ids);
}

/** Word that a request is sent may come after the push that it is accepted. */
function awaitAnswers(session: Draft<SessionRecord>, askedIds: string[]): void {
  // If 'a' and 'b' were asked and 'a' is already a friend, only 'b' becomes pending.
  const undecided = removeIds(askedIds, session.friends_ids ?? []);
  session.pending_friendship = addIds(session.pending_friendship, undecided);
}

/**
 * The signed-in user's account, or null. Friends, game accounts and memberships are changed by
 * requests and events of features that stand above this room, so their actions are named by type.
 */
export const session = createReducer<State>(null, {
  [FETCH_CURRENT_SESSION_SUCCESS]: merge,
  SET_ACCOUNT: merge,
  'users/updateUser/succeeded': merge,
  'auth/authWithAccessToken/succeeded': merge,
  'auth/preAuthWithAccessToken/succeeded': merge,

  CLEAR_ACCOUNT: () => null,
  // This replaces the whole account instead of merging, and only if the updated user is the
  // signed-in one.
  UPDATE_USER_SUCCESS: (state, user: SessionRecord) =>
    state && user?.guid === state.guid ? user : state,

  SET_GAMES: whenSignedIn((state, games?: Record<string, GameProfile>) => {
    state.games = games ?? {};
  }),
  SET_PLATFORMS: whenSignedIn((state, platforms: Record<string, unknown>) => {
    state.platforms = platforms;
  }),
  ADD_USER_TAG: whenSignedIn((state, tag: string) => {
    state.tags = addIds(state.tags, [tag]);
  }),
  'profile/updateGameRegion/succeeded': whenSignedIn(updateRegion),
  'accountIntegration/userAccountOperationSuccess/data': whenSignedIn(takeAccountOperation),
  'accountIntegration/deletePlatform/succeeded': whenSignedIn(
    (state, _, meta: {request: {args: {platform: string}}}) => {
      // The platform is taken from the arguments of the request, not from its answer.
      delete state.platforms?.[meta.request.args.platform];
    },
  ),
  'monetization_next/updateUserNicknameViaBenefit/succeeded': whenSignedIn(
    (state, _, meta: {request: {args: {nickname: string}}}) => {
      state.nickname = meta.request.args.nickname;
    },
  ),
  'emailVerification/verifyEmail/succeeded': whenSignedIn(state => {
    state.email_verified = true;
  }),

  REMOVE_FRIEND_SUCCESS: whenSignedIn(
    (state, answer: {friends?: string[]} | undefined, meta: {parameters: [{friendId: string}]}) => {
      // An answer without a record doesn't say who is left.
      state.friends_ids = answer
        ? (answer.friends ?? [])
        : removeIds(state.friends_ids, [meta.parameters[0].friendId]);
    },
  ),
  'friendRequests/friendRequestReceived/data': whenSignedIn(
    (state, {requesting_user}: {requesting_user: User}) => {
      state.pending_friend_requests = addIds(state.pending_friend_requests, [requesting_user.id]);
    },
  ),
  'friendRequests/friendRequestsUpdate/data': whenSignedIn(
    (state, {accepted_users, rejected_users, requested_users}: FriendRequestsUpdate) => {
      state.pending_friend_requests = removeIds(
        state.pending_friend_requests,
        idsOf(rejected_users),
      );
      befriend(state, idsOf(accepted_users));
      // This must follow `befriend`, so that a user in both lists of one update counts as a friend
      // and isn't left pending.
      awaitAnswers(state, idsOf(requested_users));
    },
  ),
  'friendRequests/friendshipRequestAccepted/data': whenSignedIn(
    (state, {requested_user}: {requested_user: User}) => {
      befriend(state, [requested_user.id]);
    },
  ),
  'friendRequests/acceptFriendRequests/succeeded': whenSignedIn((state, answer: UsersAnswer) => {
    befriend(state, answer?.users ?? []);
  }),
  'friendRequests/rejectFriendRequests/succeeded': whenSignedIn((state, answer: UsersAnswer) => {
    // A rejection touches only received requests. An answer without users changes nothing.
    state.pending_friend_requests = removeIds(state.pending_friend_requests, answer?.users ?? []);
  }),
  'friendRequests/createFriendRequest/succeeded': whenSignedIn((state, answer: UsersAnswer) => {
    awaitAnswers(state, answer?.users ?? []);
  }),
});
