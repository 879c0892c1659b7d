/*
 * Puts one or two chat rooms of a match or championship into the pull-up drawer. The props
 * determine which rooms exist, the `tab` state determines which one is shown, and a single
 * `Channel` renders the selected room. The badge on the closed drawer adds up the unread messages
 * of both rooms, while each tab has its own count.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {Channel} from '#/chat/screens/channel/Channel';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {sharedMessages} from '#/l10n/sharedMessages';
import Divider from '#/ui/surfaces/Divider';
import PrimaryNavTracked from '#/ui/tabs/PrimaryNavTracked';
import styled from '#/ui/theme/styled';
import {ChatDrawer} from './ChatDrawer';
import {useUnreadCounts} from './useUnreadCounts';

const Tabs = styled.View`
  flex-flow: row wrap;
`;

type Props = {
  /** The id of the match or championship. */
  matchId: string;
  channelType: typeof ChannelTypes.MATCH_ROOM | typeof ChannelTypes.CHAMPIONSHIP;
  /**
   * Used twice: for the drawer's title bar and as the label of the first tab.
   */
  title: string;
  showTeamChat?: boolean;
  /** Undefined for spectators, who have no team chat. */
  userFactionId?: string;
  /**
   * Hides the tabs, which contain the only calls of `setTab`. The drawer then stays on its current
   * room, which is the main room at first.
   */
  disableNav?: boolean;
  disableTopSafeArea?: boolean;
};

/** The chat of a match or championship. A second tab contains the chat of the player's team. */
export function MatchChatDrawer({
  matchId,
  channelType,
  showTeamChat,
  userFactionId,
  disableNav,
  ...drawerProps
}: Props) {
  const {formatMessage} = useIntl();
  const [tab, setTab] = useState<'matchroom' | 'team'>('matchroom');
  const mainRoom = {channelType, channelId: guidToJidNode({guid: matchId, channelType})};
  // Needs both the flag and a faction id. The faction id also goes into the channel id, so the
  // room depends on the team as well as on the match.
  const teamRoom =
    showTeamChat && userFactionId
      ? {
          channelType: ChannelTypes.MATCH_TEAM,
          channelId: guidToJidNode({
            guid: matchId,
            secondaryId: userFactionId,
            channelType: ChannelTypes.MATCH_TEAM,
          }),
          secondaryId: userFactionId,
        }
      : undefined;
  // Falls back to the main room if the team room disappears while its tab is selected. The result
  // is one of the two objects created in this render, so the tabs below can compare it with `===`.
  const selectedRoom = (tab === 'team' && teamRoom) || mainRoom;
  // The counts have the same order as the rooms passed in. Without a team room, the second count
  // is missing and becomes 0, so the sum below is still a number.
  const [mainUnread = 0, teamUnread = 0] = useUnreadCounts(
    teamRoom ? [mainRoom, teamRoom] : [mainRoom],
  );
  return (
    <ChatDrawer {...drawerProps} unread={mainUnread + teamUnread}>
      {isOpen => (
        <>
          {!disableNav && (
            <>
              <Tabs accessibilityRole="tablist">
                <PrimaryNavTracked
                  type="matchroom"
                  selected={selectedRoom === mainRoom}
                  badgeCount={mainUnread}
                  onPress={() => setTab('matchroom')}
                >
                  {drawerProps.title}
                </PrimaryNavTracked>
                {teamRoom && (
                  <PrimaryNavTracked
                    type="team"
                    selected={selectedRoom === teamRoom}
                    badgeCount={teamUnread}
                    onPress={() => setTab('team')}
                  >
                    {formatMessage(sharedMessages.team)}
                  </PrimaryNavTracked>
                )}
              </Tabs>
              <Divider />
            </>
          )}
          <Channel {...selectedRoom} shouldMarkAsRead={isOpen} />
        </>
      )}
    </ChatDrawer>
  );
}
