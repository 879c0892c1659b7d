import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createTextMatcher} from '#/core/createTextMatcher';
import {createStableSelector} from '#/core/store/createStableSelector';
import {selectTeamName as selectLoadedTeamName} from '#/teams/data/selectors';
import {jidNodeToGuid} from '../addressing/channelIds';
import {selectCounters} from '../counters/selectors';
import type {Counter} from '../counters/types';
import type {WithChannelId} from '../ids';
import {selectGroupChatInfoName} from '../rooms/selectors';
import {selectNickname} from '../vCards/selectors';
import {
  selectChannelsAllowedInSidebar,
  selectChannelType,
  selectIsGroupChat,
  selectTeamName,
} from './selectors';
import type {Channel} from './types';

/** Returns the name of a room's team, or undefined if the room has none or its team isn't loaded. */
export function selectRoomTeamName(
  state: RootState,
  {channelId}: WithChannelId,
): string | undefined {
  if (selectChannelType(state, {channelId}) !== 'TEAM') return undefined;
  const team = {teamId: jidNodeToGuid(channelId).guid};
  // After a rename, the chat's own copy of the team is outdated, so use it only as a fallback.
  return selectLoadedTeamName(state, team) ?? selectTeamName(state, team);
}

export function selectChannelName(
  state: RootState,
  {channelId}: WithChannelId,
): string | undefined {
  if (!selectIsGroupChat(state, {channelId})) return selectNickname(state, {userId: channelId});
  // A party's room also has the type "TEAM" if its ID looks like a team's, but there is no such team.
  return selectRoomTeamName(state, {channelId}) ?? selectGroupChatInfoName(state, {channelId});
}

export type SidebarChannel = Channel & Counter;

const getPartyRank = ({channelType}: SidebarChannel) => Number(channelType === 'PARTY');
const getLastMessageTime = ({lastSent}: SidebarChannel) => Date.parse(lastSent ?? '') || 0;

/** The channels of the chat list: parties first, then sorted by their latest message. */
export const selectSidebarChannels = createSelector(
  [selectChannelsAllowedInSidebar, selectCounters],
  (channels, counters): SidebarChannel[] =>
    Object.values(channels)
      // Keep the channel's own type. A counter's type is derived from the channel id, which doesn't
      // tell whether a channel belongs to a party or a team.
      .map(channel => ({
        ...channel,
        ...counters[channel.channelId],
        channelType: channel.channelType,
      }))
      .sort(
        (a, b) =>
          getPartyRank(b) - getPartyRank(a) || getLastMessageTime(b) - getLastMessageTime(a),
      ),
);

export const makeSelectSidebarChannelIdsByNameQuery = () =>
  createStableSelector(
    // Channel names come from many slices, so this selector depends on the whole state and runs
    // after every change. That is fast enough, because the chat list is short.
    [(state: RootState) => state, (_: RootState, {query}: {query: string}) => query],
    (state, query) => {
      const ids = selectSidebarChannels(state).map(({channelId}) => channelId);
      if (!query.trim()) return ids;
      const matchesQuery = createTextMatcher(query);
      return ids.filter(channelId => matchesQuery(selectChannelName(state, {channelId})));
    },
  );

/** The number of unread messages, which the badge on the Chats tab shows. */
export const selectUnreadChats = createSelector(
  [selectChannelsAllowedInSidebar, selectCounters],
  (channels, counters) =>
    Object.keys(channels).reduce((sum, id) => sum + (counters[id]?.unreadMessages ?? 0), 0),
);
