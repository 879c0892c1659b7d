import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserActivePartyId, selectCurrentUserId} from '#/auth/currentUser/account';
import {addIds} from '#/core/lists';
import {createStableSelector} from '#/core/store/createStableSelector';
import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsPropSelector,
  makeRecordsSelector,
  omitRecords,
} from '#/core/store/recordStoreHelpers';
import {guidToJidNode} from '../addressing/channelIds';
import {
  ALLOWED_IN_SIDEBAR,
  GROUP_CHAT_TYPES,
  isChannelTypeIn,
  isRoomType,
} from '../addressing/channelTypes';
import {jidConstructor, makeUserJid} from '../addressing/jids';
import type {WithChannelId} from '../ids';
import {MessageTypes} from '../namespaces';

/** All channels except the room of the user's current party, because no list shows that room. */
export const selectChannels = createSelector(
  [makeRecordsSelector('channels'), selectCurrentUserActivePartyId],
  (channels, guid) =>
    guid ? omitRecords(channels, [guidToJidNode({guid, channelType: 'PARTY'})]) : {...channels},
);

export const selectChannel = makeRecordSelector('channels', 'channelId');
export const selectChannelType = makeRecordPropSelector(selectChannel)('channelType');
export const selectSecondaryId = makeRecordPropSelector(selectChannel)('secondaryId');

export const selectIsGroupChat = (state: RootState, props: WithChannelId): boolean =>
  isRoomType(selectChannelType(state, props));

/** Returns a channel's XMPP address. A channel that isn't stored counts as a one-to-one chat. */
export const selectJid = (state: RootState, {channelId}: WithChannelId): string =>
  jidConstructor({channelId, channelType: selectChannelType(state, {channelId})});

export function selectCurrentUserJid(state: RootState): string | undefined {
  const userId = selectCurrentUserId(state);
  return userId && makeUserJid(userId);
}

const createChannelsByTypeSelector = (types: typeof GROUP_CHAT_TYPES) =>
  createStableSelector([selectChannels], channels =>
    Object.fromEntries(
      Object.entries(channels).filter(([, {channelType}]) => isChannelTypeIn(types, channelType)),
    ),
  );

export const selectChannelsAllowedInSidebar = createChannelsByTypeSelector(ALLOWED_IN_SIDEBAR);
export const selectGroupChatChannels = createChannelsByTypeSelector(GROUP_CHAT_TYPES);
export const selectGroupChatChannelIds = createStableSelector([selectGroupChatChannels], rooms =>
  Object.keys(rooms),
);

/**
 * The rooms whose unread counts are requested. This includes the rooms of all teams. Otherwise, the
 * server could omit some of them, and the chat list would lack them.
 */
export const selectRoomIdsToCount = createStableSelector(
  [selectGroupChatChannelIds, makeRecordsSelector('teams'), selectCurrentUserActivePartyId],
  (roomIds, teams, activePartyId) => {
    const guids = Object.keys(teams).filter(guid => guid !== activePartyId);
    return addIds(
      roomIds,
      guids.map(guid => guidToJidNode({guid, channelType: 'TEAM'})),
    );
  },
);

/** The `from`, `to` and `type` of the messages and typing notifications that the user sends. */
export const selectSendComposingData = (state: RootState, props: WithChannelId) => ({
  from: selectCurrentUserId(state),
  to: selectJid(state, props),
  type: selectIsGroupChat(state, props) ? MessageTypes.GROUP_CHAT : MessageTypes.CHAT,
});

/** The id of the channel that is open on the screen. */
export const selectActiveChannel = (state: RootState) => state.activeChannels;

const createLoaderSelector = makeRecordsPropSelector('loaders');
export const selectChannelsLoaded = createLoaderSelector('channelsLoaded');
export const selectHasChannelListTimedOut = createLoaderSelector('hasChannelListTimedOut');

export const selectTeams = makeRecordsSelector('teams');
export const selectTeam = makeRecordSelector('teams', 'teamId');
const createTeamFieldSelector = makeRecordPropSelector(selectTeam);
export const selectTeamName = createTeamFieldSelector('name');
export const selectTeamAvatar = createTeamFieldSelector('avatar');
export const selectTeamLeader = createTeamFieldSelector('leader');
export const selectTeamMembersIds = createTeamFieldSelector('members_ids');
