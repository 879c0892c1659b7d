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
import {FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS} from '#/tournaments/data/memberships/olderFetch';
import {blockEntity} from '#/users/data/blocks/requests';
import {getJidNodeChannelType, guidToJidNode, jidNodeToGuid} from '../addressing/channelIds';
import type {ChannelType} from '../addressing/channelTypes';
import {countersOverdue, fetchCountersAction, receiveCountersAction} from '../counters/actions';
import type {Counters} from '../counters/types';
import {receiveMessageAction} from '../messages/actions';
import {removeWithRoom, type WithPayload} from '../sliceHandlers';
import * as actions from './actions';
import {archiveConversationTracker} from './trackers';
import type {Channel, ChatTeam, Conversation, HubMembership, HubMemberships} from './types';

type Channels = Records<Channel>;
type ChampionshipMemberships = {
  entities: {championshipMemberships?: Records<{championship: string}>};
};

function withChannels(state: Channels, added: Channel[]): Channels {
  const entries = added
    .filter(({channelId}) => isSafeKey(channelId))
    .map(one => [one.channelId, one]);
  return {...state, ...Object.fromEntries(entries)};
}

const roomOf = (channelType: ChannelType, guid: string): Channel => ({
  channelId: guidToJidNode({guid, channelType}),
  channelType,
});

/** The handlers of every action by which a conversation ends for the user. */
function onEnded<S>(end: (state: S, channelId: string) => S): Records<Handler<S>> {
  return {
    [actions.leaveChannel.type]: (state, {payload}) => end(state, payload.channelId),
    [archiveConversationTracker.actionTypes.SUCCESS]: (state, {payload}) =>
      end(state, payload.request.channelId),
    [actions.entityBlockedAction.type]: (state, {payload}) => end(state, payload.entityId),
    [blockEntity.success.type]: (state, {meta}) => end(state, meta.request.args.entityId),
  };
}

/** The conversations that the user has. */
export const channels = makeReducer<Channels>(makeEmptyObject, {
  [receiveMessageAction.type]: (state, {payload}: ReturnType<typeof receiveMessageAction>) => {
    const {channelId} = payload.message;
    if (getOwn(state, channelId)) return state;
    const {secondaryId} = jidNodeToGuid(channelId);
    const channelType = getJidNodeChannelType(channelId);
    return withChannels(state, [{channelId, channelType, secondaryId}]);
  },
  [actions.newChannelAddedAction.type]: (state, {payload}) =>
    withChannels(state, [payload.channel]),
  [actions.addLobbyV4Channel.type]: (state, {payload}) => withChannels(state, [payload]),
  // The counts stay in `counters`; what is known of a channel is more exact than its id.
  [receiveCountersAction.type]: (state, {payload}: WithPayload<{counters: Counters}>) =>
    withChannels(
      state,
      Object.values(payload.counters).map(
        ({channelId, channelType}) => getOwn(state, channelId) ?? {channelId, channelType},
      ),
    ),
  [actions.fetchHubMembershipsSuccess.type]: (state, {payload}: WithPayload<HubMemberships>) =>
    withChannels(
      state,
      Object.keys(payload.entities.hubMemberships).map(hubId => roomOf('HUB', hubId)),
    ),
  [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: (
    state,
    {payload}: WithPayload<ChampionshipMemberships>,
  ) =>
    withChannels(
      state,
      Object.values(payload.entities.championshipMemberships ?? {}).map(({championship}) =>
        roomOf('CHAMPIONSHIP', championship),
      ),
    ),
  ...onEnded<Channels>((state, channelId) => omitRecords(state, [channelId])),
  ...removeWithRoom(),
});

/** The id of the one channel on screen. */
export const activeChannels = makeReducer<string | null>(() => '', {
  [actions.setActiveChannel.type]: (_, {payload}) => payload.channelId,
  ...onEnded<string | null>((active, channelId) => (active === channelId ? null : active)),
});

export const hubMemberships = makeReducer<Records<HubMembership>>(makeEmptyObject, {
  [actions.fetchHubMembershipsSuccess.type]: makeMergeEntities('hubMemberships'),
});

export interface Loaders {
  channelsLoaded: boolean;
  /** The last question went unanswered: there may be chats that nobody here knows. */
  channelsOverdue: boolean;
  championshipsLoaded: boolean;
  hubsLoaded: boolean;
}

const sets = (flags: Partial<Loaders>) => (state: Loaders) => ({...state, ...flags});

export const loaders = makeReducer<Loaders>(
  () => ({
    channelsLoaded: false,
    channelsOverdue: false,
    championshipsLoaded: false,
    hubsLoaded: false,
  }),
  {
    [fetchCountersAction.type]: sets({channelsLoaded: false}),
    [receiveCountersAction.type]: sets({channelsLoaded: true, channelsOverdue: false}),
    [countersOverdue.type]: sets({channelsLoaded: true, channelsOverdue: true}),
    [actions.fetchHubMembershipsSuccess.type]: sets({hubsLoaded: true}),
    [FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS]: sets({championshipsLoaded: true}),
  },
);

export const conversationList = makeReducer<Conversation[]>(() => [], {
  [actions.setConversationList.type]: (_, {payload}) => payload,
});

const withTeams = (state: Records<ChatTeam>, added: ChatTeam[]) => ({
  ...state,
  ...Object.fromEntries(added.map(team => [team.guid, team])),
});

/** The chat's own copy of the teams, for the names and crests of their rooms. */
export const teams = makeReducer<Records<ChatTeam>>(makeEmptyObject, {
  [actions.newChannelAddedAction.type]: (
    state,
    {payload: {channel}}: WithPayload<{channel: Channel}>,
  ) => (channel.channelType === 'TEAM' && channel.team ? withTeams(state, [channel.team]) : state),
  [getUserTeams.success.type]: (state, {payload}) => withTeams(state, payload ?? []),
  ...removeWithRoom(({channelId}) => [jidNodeToGuid(channelId).guid]),
});
