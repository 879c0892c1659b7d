/*
 * Keeps the one lobby that the signed-in user is in. Finished requests replace or clear it as a
 * whole, and socket events then change parts of it, such as its members, invitations and owner.
 * Handlers share the helpers below and change the draft state in place. Events can repeat or come
 * late, so several handlers first check that a lobby is stored and are written to give the same
 * result twice.
 */
import type {Draft} from '@reduxjs/toolkit';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import type {SingletonState} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import type {InvitedPlayer, LobbyPlayer, LobbyRecord} from './types';

type State = Draft<SingletonState<LobbyRecord | null>>;

const storeLobby = {
  success(state: State, {payload}: {payload: LobbyRecord | null}): void {
    // A missing payload becomes null, so that having no lobby has a single form in the state.
    state.entity = payload ?? null;
  },
};

const clearLobby = (state: State): void => {
  state.entity = null;
};

/**
 * Keeps the order of the remaining players, and treats a missing list as empty. Excluding `ann`
 * from `me`, `ann`, `bob` leaves `me`, `bob`.
 */
const excludePlayers = <P extends LobbyPlayer>(
  players: readonly P[] | null | undefined,
  ids: readonly string[],
) => (players ?? []).filter(({id}) => !ids.includes(id));

/** Removes members from the lobby, or clears the lobby if the signed-in user is one of them. */
function removeMembers(state: State, ids: readonly string[], userId?: string): void {
  if (!state.entity) return;
  // A removal of the signed-in user ends their membership, so the whole lobby goes, even if others
  // are removed by the same event.
  if (userId !== undefined && ids.includes(userId)) clearLobby(state);
  else {
    state.entity.current_players = excludePlayers(state.entity.current_players, ids);
    // Counts the filtered list instead of subtracting, so it must come after the filter. If `ann`
    // leaves a lobby of three, the size is 2, and a repeated event leaves it at 2.
    state.entity.current_size = state.entity.current_players.length;
  }
}

function removeInvitedPlayers({entity}: State, ids: readonly string[]): void {
  if (entity?.pending_players) entity.pending_players = excludePlayers(entity.pending_players, ids);
}

/**
 * The part of an action's `meta` that the removal handlers read.
 */
interface LobbyArgs {
  currentUserId?: string;
}

/** The lobby that the signed-in user is in, or null if there is none. */
export const lobbyV4 = createDomain('lobbyV4', createSingletonState<LobbyRecord | null>(null))
  .addRequest(requests.getLobbySelf, storeLobby)
  .addRequest(requests.createLobby, storeLobby)
  .addRequest(requests.updateLobby, storeLobby)
  .addRequest(requests.inviteToLobby, storeLobby)
  .addRequest(requests.acceptLobbyInvite, storeLobby)
  .addRequest(requests.leaveLobby, {success: clearLobby})
  .addSocket<{lobby: LobbyRecord}>(events.lobbyCreated.dataActionType, (state, {payload}) => {
    state.entity = payload.lobby;
  })
  .addSocket<{lobby: LobbyRecord}>(
    events.lobbyInviteAccepted.dataActionType,
    (state, {payload}) => {
      state.entity = payload.lobby;
    },
  )
  .addSocket<{lobby_id: string} & Pick<LobbyRecord, 'name' | 'avatar' | 'max_size'>>(
    events.lobbyUpdated.dataActionType,
    (state, {payload: {lobby_id: id, name, avatar, max_size}}) => {
      // The event carries just these fields. Spreading the stored lobby first keeps its members,
      // invitations and owner.
      state.entity = {...state.entity, id, name, avatar, max_size};
    },
  )
  .addSocket<{lobby_id: string}>(events.lobbyDisbanded.dataActionType, (state, {payload}) => {
    // Comparing the ids keeps the current lobby when another one ends.
    if (state.entity?.id === payload.lobby_id) clearLobby(state);
  })
  .addSocket<{player_id: string}, LobbyArgs>(
    events.lobbyMemberLeft.dataActionType,
    (state, {payload, meta}) => removeMembers(state, [payload.player_id], meta.currentUserId),
  )
  .addSocket<{users: LobbyPlayer[]}, LobbyArgs>(
    events.lobbyMembersKicked.dataActionType,
    (state, {payload, meta}) =>
      removeMembers(
        state,
        payload.users.map(({id}) => id),
        meta.currentUserId,
      ),
  )
  .addSocket<{users: LobbyPlayer[]; expire_date?: string}>(
    events.lobbyMembersInvited.dataActionType,
    ({entity}, {payload: {users, expire_date}}) => {
      if (!entity) return;
      // A map by id prevents duplicates. Inviting `cid` again replaces the entry in its old
      // position with the new `expire_date`, and new players go to the end.
      const invitedPlayers = new Map<string, InvitedPlayer>(
        (entity.pending_players ?? []).map(player => [player.id, player]),
      );
      for (const user of users) invitedPlayers.set(user.id, {...user, expire_date});
      entity.pending_players = [...invitedPlayers.values()];
    },
  )
  .addSocket<{user_ids: string[]}>(events.lobbyMembersRejected.dataActionType, (state, {payload}) =>
    removeInvitedPlayers(state, payload.user_ids),
  )
  .addSocket<{player_id: string}>(events.lobbyMemberRetracted.dataActionType, (state, {payload}) =>
    removeInvitedPlayers(state, [payload.player_id]),
  )
  .addSocket<{user: LobbyPlayer}>(
    events.lobbyMemberAccepted.dataActionType,
    (state, {payload: {user}}) => {
      if (!state.entity) return;
      // Takes the user out before adding them, so a repeated event doesn't list them twice.
      state.entity.current_players = [
        ...excludePlayers(state.entity.current_players, [user.id]),
        user,
      ];
      // A player is either invited or a member, so the invitation has to go as well.
      removeInvitedPlayers(state, [user.id]);
    },
  )
  .addSocket<{new_owner_id: string}>(
    events.lobbyOwnerChanged.dataActionType,
    ({entity}, {payload}) => {
      // The event names the new owner by id only, so the nickname and avatar come from the member
      // list. Without a matching member, the old owner stays.
      const owner = entity?.current_players?.find(({id}) => id === payload.new_owner_id);
      if (!entity || !owner) return;
      const {id, nickname, avatar} = owner;
      entity.owner = {id, nickname, avatar};
    },
  );
