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
type Handler = (session: Draft<SessionRecord>, payload: never, meta: never) => void;

interface User {
  id: string;
}

const merge = (session: Draft<State>, change: Change) =>
  change ? ({...session, ...change} as SessionRecord) : session;

/** A change of single fields, which means nothing while nobody is signed in. */
const whenSignedIn =
  (change: Handler) => (session: Draft<State>, payload: unknown, meta: unknown) => {
    if (session) change(session, payload as never, meta as never);
  };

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
  const profile = getOwn(games, answer.game);
  if (!profile) return;
  profile.game_id = answer.gameId;
  profile.game_name = answer.gameName;
  profile.tags = answer.tags;
  profile.skill_level = answer.skillLevel;
  profile.zelvan_elo = answer.elo;
  profile.region = answer.region;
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
  if (!user || !['updategameprofile', 'register'].includes(operation)) return;
  if (entity?.game) {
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
  const undecided = removeIds(askedIds, session.friends_ids ?? []);
  session.pending_friendship = addIds(session.pending_friendship, undecided);
}

/**
 * The signed-in user's account, or null. It stands up here since requests and events of many features
 * change it: friends, game accounts, memberships.
 */
export const session = createReducer<State>(null, {
  [FETCH_CURRENT_SESSION_SUCCESS]: merge,
  [SET_ACCOUNT]: merge,
  [updateUser.success.type]: merge,
  [authWithAccessToken.success.type]: merge,
  [preAuthWithAccessToken.success.type]: merge,

  [clearAccount.type]: () => null,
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
  [userAccountOperationSuccess.dataActionType]: whenSignedIn(takeAccountOperation),
  [deletePlatform.success.type]: whenSignedIn(
    (state, _, meta: {request: {args: {platform: string}}}) => {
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
    (state, answer: {friends?: string[]} | undefined, meta: {parameters: [{friendId: string}]}) => {
      // An answer without a record doesn't say who is left.
      state.friends_ids = answer
        ? (answer.friends ?? [])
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
      state.pending_friend_requests = removeIds(
        state.pending_friend_requests,
        idsOf(rejected_users),
      );
      befriend(state, idsOf(accepted_users));
      awaitAnswers(state, idsOf(requested_users));
    },
  ),
  [friendshipRequestAccepted.dataActionType]: whenSignedIn(
    (state, {requested_user}: {requested_user: User}) => {
      befriend(state, [requested_user.id]);
    },
  ),
  [acceptFriendRequests.success.type]: whenSignedIn((state, answer: UsersAnswer) => {
    befriend(state, answer?.users ?? []);
  }),
  [rejectFriendRequests.success.type]: whenSignedIn((state, answer: UsersAnswer) => {
    state.pending_friend_requests = removeIds(state.pending_friend_requests, answer?.users ?? []);
  }),
  [createFriendRequest.success.type]: whenSignedIn((state, answer: UsersAnswer) => {
    awaitAnswers(state, answer?.users ?? []);
  }),
});
