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
  /** Or the championship's. */
  matchId: string;
  channelType: typeof ChannelTypes.MATCH_ROOM | typeof ChannelTypes.CHAMPIONSHIP;
  title: string;
  showTeamChat?: boolean;
  /** Who plays on no side has no team's room. */
  userFactionId?: string;
  disableNav?: boolean;
  disableTopSafeArea?: boolean;
};

/** The room of a match or a championship, and beside it that of the player's team. */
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
  const selectedRoom = (tab === 'team' && teamRoom) || mainRoom;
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
