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
import {useUnread} from './useUnread';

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
  ...drawer
}: Props) {
  const {formatMessage} = useIntl();
  const [tab, setTab] = useState<'matchroom' | 'team'>('matchroom');
  const main = {channelType, channelId: guidToJidNode({guid: matchId, channelType})};
  const team =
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
  const room = (tab === 'team' && team) || main;
  const [mainUnread = 0, teamUnread = 0] = useUnread(team ? [main, team] : [main]);
  return (
    <ChatDrawer {...drawer} unread={mainUnread + teamUnread}>
      {isOpen => (
        <>
          {!disableNav && (
            <>
              <Tabs accessibilityRole="tablist">
                <PrimaryNavTracked
                  type="matchroom"
                  selected={room === main}
                  badgeCount={mainUnread}
                  onPress={() => setTab('matchroom')}
                >
                  {drawer.title}
                </PrimaryNavTracked>
                {team && (
                  <PrimaryNavTracked
                    type="team"
                    selected={room === team}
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
          <Channel {...room} shouldMarkAsRead={isOpen} />
        </>
      )}
    </ChatDrawer>
  );
}
