/*
 * Builds the requests for lobbies and parties, and converts camel-case arguments to the field
 * names that the service expects. Three API versions are in use side by side. Version 4 posts to
 * named actions and mostly carries the lobby ID in the body, version 2 puts IDs in the path and
 * uses different HTTP methods, and version 3 lists lobbies and activity. IDs in a path are encoded
 * by the shared helpers or by the method itself.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {LobbyRecord} from './types';

const v2 = zelvanApi.createEndpoint('/lobby/v2');
const v3 = zelvanApi.createEndpoint('/lobby/v3');
const v4 = zelvanApi.createEndpoint('/lobby/v4');

interface LobbyResponse {
  payload: LobbyRecord;
}

type UnknownFields = Record<string, unknown>;

export interface WithId {
  id: string;
}
export type WithUser = WithId & {userId: string};
export type WithUsers = WithId & {userIds: readonly string[]};
/**
 * Lets callers pass further fields, which go to the service under the names they were given.
 */
export type WithFields = WithId & UnknownFields;

interface WithLobbyId {
  lobbyId: string;
}
interface WithPartyId {
  partyId: string;
}

interface LobbySettings {
  language?: string;
  skillLevel?: unknown;
  membership?: unknown;
  role?: unknown;
  minMatches?: number;
  minMinutes?: number;
  map?: unknown;
  location?: unknown;
  description?: string;
}

/**
 * Inserts `action` into the path unchanged, so a caller that builds it from an ID must encode the
 * ID first. Reading a lobby is also a POST request here.
 */
const postLobbyAction = (action: string, body?: object) =>
  v4.post<LobbyResponse>(`/lobbies/${action}`, body);
/**
 * Encodes the ID but not `action`, whose slash has to separate segments: the ID `a/b` with `/join`
 * becomes `/lobbies/a%2Fb/join`.
 */
const getLobbyPath = ({lobbyId}: WithLobbyId, action = ''): string =>
  `/lobbies/${encodePathSegment(lobbyId)}${action}`;
const getPartyPath = ({partyId}: WithPartyId, action = ''): string =>
  `/parties/${encodePathSegment(partyId)}${action}`;

/** Sends an array in the URL as `status=a&status=b` instead of `status[]=a&status[]=b`. */
const REPEAT_LIST_KEYS = {paramsSerializer: {indexes: null}};

/** Converts lobby settings to the fields that the lobby API expects. */
const convertLobbySettings = ({
  skillLevel,
  role,
  minMatches,
  minMinutes,
  ...settings
}: LobbySettings) => ({
  requirements: {
    skill_level: skillLevel,
    role,
    min_matches: minMatches,
    min_minutes: minMinutes,
  },
  preferences: {map: settings.map, location: settings.location},
  description: settings.description,
});

/**
 * Methods that take a single `args` object for a path often split off the body fields first, so
 * that the remaining object holds just the ID that the path helper needs.
 */
export const lobbyApi = {
  getLobbySelfV4: () => postLobbyAction('self'),
  getLobbyV4: ({id}: WithId) => postLobbyAction('get-by-id', {lobby_id: id}),
  createLobbyV4: () => postLobbyAction('create'),
  // Renames `id` and passes the other fields on: `{id: 'l', name: 'New'}` is sent as `{lobby_id:
  // 'l', name: 'New'}`. The fields are spread last, so a `lobby_id` among them would replace the
  // ID.
  updateLobbyV4: ({id, ...changes}: WithFields) =>
    postLobbyAction('update', {lobby_id: id, ...changes}),
  leaveLobbyV4: ({id}: WithId) => postLobbyAction('leave', {lobby_id: id}),
  disbandLobbyV4: ({id}: WithId) => postLobbyAction('disband', {lobby_id: id}),
  inviteToLobbyV4: ({id, userIds}: WithUsers) =>
    postLobbyAction('invite', {lobby_id: id, user_ids: userIds}),
  acceptLobbyInviteV4: ({id}: WithId) => postLobbyAction('accept', {lobby_id: id}),
  rejectLobbyInviteV4: ({id}: WithId) => postLobbyAction('reject', {lobby_id: id}),
  retractLobbyInviteV4: ({id, userId}: WithUser) =>
    postLobbyAction('retract-invite', {lobby_id: id, user_id: userId}),
  kickFromLobbyV4: ({id, userIds}: WithUsers) =>
    postLobbyAction('kick', {lobby_id: id, user_ids: userIds}),
  banFromLobbyV4: ({id, userIds}: WithUsers) =>
    postLobbyAction('ban', {lobby_id: id, user_ids: userIds}),
  changeLobbyOwnerV4: ({id, userId}: WithUser) =>
    postLobbyAction('change-owner', {lobby_id: id, user_id: userId}),
  // This action has the ID in its path and no body. The colon is added after encoding, because it
  // must reach the service as it is: `a/b` becomes `a%2Fb:publish`.
  publishLobbyV4: ({id}: WithId) => postLobbyAction(`${encodePathSegment(id)}:publish`),
  extendLobbyPublishDeadlineV4: ({id}: WithId) =>
    postLobbyAction(`${encodePathSegment(id)}:extendPublishDeadline`),
  // The ID is renamed as in `updateLobbyV4`, and the filters aren't converted, so they need the
  // service's own field names.
  getLobbiesByFiltersV4: ({id, ...filters}: WithFields) =>
    postLobbyAction('getByFilter', {lobby_id: id, ...filters}),
  getLobbiesJoinableV4: ({id, ...filters}: WithFields) =>
    postLobbyAction('joinable', {lobby_id: id, ...filters}),
  getVoiceRoomV4: ({lobbyId}: WithLobbyId) =>
    postLobbyAction('get-voice-room', {lobby_id: lobbyId}),
  getVoiceLobbyTokenV4: ({lobbyId}: WithLobbyId) =>
    postLobbyAction('create-voice-room-join-info', {lobby_id: lobbyId}),

  createLobby: (args: {entityId: string; targetEntityId: string; lobbySettings: LobbySettings}) => {
    const {language, membership} = args.lobbySettings;
    // `convertLobbySettings` doesn't return the language and membership, so they are merged into
    // the requirements here. `rest` holds the preferences and the description, which stay at the
    // top level of the body.
    const {requirements, ...rest} = convertLobbySettings(args.lobbySettings);
    return v2.post('/lobbies', {
      entity_id: args.entityId,
      target_entity_id: args.targetEntityId,
      requirements: {language, membership, ...requirements},
      ...rest,
    });
  },
  updateLobby: ({lobbySettings, ...args}: WithLobbyId & {lobbySettings: LobbySettings}) =>
    v2.put(getLobbyPath(args), convertLobbySettings(lobbySettings)),
  getLobby: (args: WithLobbyId) => v2.get(getLobbyPath(args)),
  getCurrentUserLobby: () => v2.get('/lobbies/self'),
  getLobbyRequirements: (args: WithLobbyId) => v2.get(getLobbyPath(args, '/requirements')),
  deleteLobby: (args: WithLobbyId) => v2.delete(getLobbyPath(args)),
  joinLobby: (args: WithLobbyId) => v2.post(getLobbyPath(args, '/join')),
  leaveLobby: (args: WithLobbyId) => v2.post(getLobbyPath(args, '/leave')),
  queueLobby: (args: WithLobbyId) => v2.post(getLobbyPath(args, '/queue')),
  // `ready` is sent in the body, so the same request can set and withdraw the player's readiness.
  readyPlayer: ({ready, ...args}: WithLobbyId & {ready: boolean}) =>
    v2.post(getLobbyPath(args, '/ready'), {ready}),
  pinLobby: ({pinned, ...args}: WithLobbyId & {pinned: boolean}) =>
    v2.post(getLobbyPath(args, '/pin'), {pinned}),
  kickLobbyPlayer: ({playerId, ...args}: WithLobbyId & {playerId: string}) =>
    v2.post(getLobbyPath(args, '/kick'), {player_id: playerId}),
  // A ban uses the same path as a kick and differs by the `ban` flag in the body.
  banLobbyPlayer: ({playerId, ...args}: WithLobbyId & {playerId: string}) =>
    v2.post(getLobbyPath(args, '/kick'), {player_id: playerId, ban: true}),

  getClanLobbyConfiguration: ({clanId}: {clanId: string}) =>
    v2.get(`/entities/${encodePathSegment(clanId)}`),
  trackClanLobbiesActivity: ({clanId}: {clanId: string}) =>
    v2.get(`/activity/${encodePathSegment(clanId)}/visit`),
  // The game is passed as a parameter instead of being added to the path, so axios encodes it.
  getUserGameStatsForClan: ({userId, game}: {userId: string; game: string}) =>
    v2.get(`/users/${encodePathSegment(userId)}/stats`, {params: {game}}),

  createParty: () => v2.post('/parties', {}),
  getParty: (args: WithPartyId) => v2.get(getPartyPath(args)),
  updateParty: ({name, ...args}: WithPartyId & {name: string}) =>
    v2.put(getPartyPath(args), {name}),
  inviteToParty: ({userId, ...args}: WithPartyId & {userId: string}) =>
    v2.post(getPartyPath(args, '/invite'), {to_user_id: userId}),
  acceptPartyInvite: (args: WithPartyId) => v2.post(getPartyPath(args, '/accept')),
  rejectPartyInvite: (args: WithPartyId) => v2.post(getPartyPath(args, '/reject')),
  kickFromParty: ({userId, ...args}: WithPartyId & {userId: string}) =>
    v2.post(getPartyPath(args, '/kick'), {to_kick_user_id: userId}),
  leaveParty: (args: WithPartyId) => v2.post(getPartyPath(args, '/leave')),

  // `statuses` is sent as a repeated `status` key, which needs `REPEAT_LIST_KEYS`; by default,
  // axios would add brackets to the key.
  getLobbies: (args: {entityId: string; entityType: string; statuses: readonly string[]}) =>
    v3.get('/lobbies', {
      params: {entity_id: args.entityId, entity_type: args.entityType, status: args.statuses},
      ...REPEAT_LIST_KEYS,
    }),
  // Accepts several entities at once. For the entities `a` and `b`, status `s` and limit 3, the
  // query is `entity_id=a&entity_id=b&status=s&limit_per_entity=3`.
  getLobbiesByEntity: (args: {
    entityIds: readonly string[];
    status: readonly string[];
    limit: number;
  }) =>
    v3.get('/lobbies', {
      params: {entity_id: args.entityIds, status: args.status, limit_per_entity: args.limit},
      ...REPEAT_LIST_KEYS,
    }),
  // Wrapping and flattening turns a single ID into a list and leaves a list as it is: both `'a'`
  // and `['a']` are sent as `ids=a`.
  getEntitiesLobbiesActivity: ({clanId}: {clanId: string | readonly string[]}) =>
    v3.get('/activity', {params: {ids: [clanId].flat()}, ...REPEAT_LIST_KEYS}),
};
