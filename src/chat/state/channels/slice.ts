import {getOwn, isSafeKey} from '#/core/records';
import {
  type Handler,
  makeEmptyObject,
  makeMergeEntities,
  makeReducer,
  omitRecords,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {getUserTeams} from '#/teams/data/requests';
import {FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS} from '#/tournaments/data/memberships/legacyRequests';
import {blockEntity} from '#/users/data/blocks/requests';
import {getJidNodeChannelType, guidToJidNode, jidNodeToGuid} from '../addressing/channelIds';
import type {ChannelType} from '../addressing/channelTypes';
import {countersTimedOut, fetchCountersAction, receiveCountersAction} from '../counters/actions';
import type {Counters} from '../counters/types';
import {receiveMessageAction} from '../messages/actions';
import {receiveInvite} from '../rooms/actions';
import {removeWithRoom, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {archiveConversationTracker} from './trackers';
import type {Channel, ChatTeam, Conversation, HubMembership, HubMemberships} from './types';

type Channels = Records<Channel>;
type ChampionshipMemberships = {
  entities: {championshipMemberships?: Records<{championship: string}>};
};

function addChannels(state: Channels, newChannels: Channel[]): Channels {
  const entries = newChannels
    .filter(({channelId}) => isSafeKey(channelId))
    .map(channel => [channel.channelId, channel]);
  return {...state, ...Object.fromEntries(entries)};
}

const makeRoomChannel = (channelType: ChannelType, guid: string): Channel => ({
  channelId: guidToJidNode({guid, channelType}),
  channelType,
});

/** Creates handlers for every action that removes a conversation from the user's list. */
function createConversationEndHandlers<S>(
  removeConversation: (state: S, channelId: string) => S,
): Records<Handler<S>> {
  return {
    [actions.leaveChannel.type]: (state, {payload}) => removeConversation(state, payload.channelId),
    [archiveConversationTracker.actionTypes.SUCCESS]: (state, {payload}) =>
      removeConversation(state, payload.request.channelId),
    [actions.entityBlockedAction.type]: (state, {payload}) =>
      removeConversation(state, payload.entityId),
    [blockEntity.success.type]: (state, {meta}) =>
      removeConversation(state, meta.request.args.entityId),
  };
}

/** The user's conversations and rooms, by channel id. */
export const channels = makeReducer<Channels>(makeEmptyObject, {
  [receiveMessageAction.type]: (state, {payload}: ReturnType<typeof receiveMessageAction>) => {
    const {channelId} = payload.message;
    if (getOwn(state, channelId)) return state;
    const {secondaryId} = jidNodeToGuid(channelId);
    const channelType = getJidNodeChannelType(channelId);
    return addChannels(state, [{channelId, channelType, secondaryId}]);
  },
  [actions.newChannelAddedAction.type]: (state, {payload}) => addChannels(state, [payload.channel]),
  [actions.addLobbyV4Channel.type]: (state, {payload}) => addChannels(state, [payload]),
  // Keep channels that are already stored, because their type is more reliable. A counter's type is
  // derived from the channel id, which has the same format for parties and teams.
  [receiveCountersAction.type]: (state, {payload}: WithPayload<{counters: Counters}>) =>
    addChannels(
      state,
      Object.values(payload.counters).map(
        ({channelId, channelType}) => getOwn(state, channelId) ?? {channelId, channelType},
      ),
    ),
  [actions.fetchHubMembershipsSuccess.type]: (state, {payload}: WithPayload<HubMemberships>) =>
    addChannels(
      state,
      Object.keys(payload.entities.hubMemberships).map(hubId => makeRoomChannel('HUB', hubId)),
    ),
  [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: (
    state,
    {payload}: WithPayload<ChampionshipMemberships>,
  ) =>
    addChannels(
      state,
      Object.values(payload.entities.championshipMemberships ?? {}).map(({championship}) =>
        makeRoomChannel('CHAMPIONSHIP', championship),
      ),
    ),
  ...createConversationEndHandlers<Channels>((state, channelId) => omitRecords(state, [channelId])),
  ...removeWithRoom(),
});

/** The id of the channel that is open on the screen. */
export const activeChannels = makeReducer<string | null>(() => '', {
  [actions.setActiveChannel.type]: (_, {payload}) => payload.channelId,
  ...createConversationEndHandlers<string | null>((active, channelId) =>
    active === channelId ? null : active,
  ),
});

export const hubMemberships = makeReducer<Records<HubMembership>>(makeEmptyObject, {
  [actions.fetchHubMembershipsSuccess.type]: makeMergeEntities('hubMemberships'),
});

/** Which parts of the user's channels have been loaded. */
export interface Loaders {
  channelsLoaded: boolean;
  /** Whether the last request for the counters timed out, so the chat list might be incomplete. */
  hasChannelListTimedOut: boolean;
  championshipsLoaded: boolean;
  hubsLoaded: boolean;
}

const createFlagReducer = (flags: Partial<Loaders>) => (state: Loaders) => ({...state, ...flags});

export const loaders = makeReducer<Loaders>(
  () => ({
    channelsLoaded: false,
    hasChannelListTimedOut: false,
    championshipsLoaded: false,
    hubsLoaded: false,
  }),
  {
    [fetchCountersAction.type]: createFlagReducer({channelsLoaded: false}),
    [receiveCountersAction.type]: createFlagReducer({
      channelsLoaded: true,
      hasChannelListTimedOut: false,
    }),
    [countersTimedOut.type]: createFlagReducer({
      channelsLoaded: true,
      hasChannelListTimedOut: true,
    }),
    [actions.fetchHubMembershipsSuccess.type]: createFlagReducer({hubsLoaded: true}),
    [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: createFlagReducer({championshipsLoaded: true}),
  },
);

export const conversationList = makeReducer<Conversation[]>(() => [], {
  [actions.setConversationList.type]: (_, {payload}) => payload,
});

const addTeams = (state: Records<ChatTeam>, newTeams: ChatTeam[]) => ({
  ...state,
  ...Object.fromEntries(newTeams.map(team => [team.guid, team])),
});

/** The chat's own copies of the teams, which provide the names and avatars of team rooms. */
export const teams = makeReducer<Records<ChatTeam>>(makeEmptyObject, {
  [actions.newChannelAddedAction.type]: (
    state,
    {payload: {channel}}: WithPayload<{channel: Channel}>,
  ) => (channel.channelType === 'TEAM' && channel.team ? addTeams(state, [channel.team]) : state),
  [getUserTeams.success.type]: (state, {payload}) => addTeams(state, payload ?? []),
  ...removeWithRoom(({channelId}) => [jidNodeToGuid(channelId).guid]),
});

/**
 * All teams that a list of the player's teams has contained, including former teams. An invitation
 * removes a team until the next list contains it, because a list can be older than the invitation.
 */
export const listedTeams = makeReducer<Records<ChatTeam>>(makeEmptyObject, {
  [getUserTeams.success.type]: (state, {payload}) => addTeams(state, payload ?? []),
  [receiveInvite.type]: (state, {payload: channelId}: ReturnType<typeof receiveInvite>) =>
    omitRecords(state, [jidNodeToGuid(channelId).guid]),
});
