/*
 * Selects a channel's name from the store while two hooks request the data behind it. Their
 * results aren't used here, so the name can be missing at first.
 */
import {jidNodeToGuid} from '#/chat/state/addressing/channelIds';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {selectChannelName, selectRoomTeamName} from '#/chat/state/channels/sidebarChannels';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetTeamV2} from '#/teams/data/hooks';

/** Returns a channel's name. If necessary, loads the user or team that has this name. */
export function useChannelName(channelId: string) {
  const type = useAppSelector(state => selectChannelType(state, {channelId}));
  const name = useAppSelector(state => selectChannelName(state, {channelId}));
  const teamName = useAppSelector(state => selectRoomTeamName(state, {channelId}));
  // Hooks can't be called conditionally, so both run for each channel type and get a skipped
  // argument if there is nothing to load.
  useEnsureVCard(type === 'USER' ? channelId : undefined);
  useGetTeamV2(() => ({
    teamId: skipIfMissing(type === 'TEAM' && !teamName && jidNodeToGuid(channelId).guid),
  }));
  return name;
}
