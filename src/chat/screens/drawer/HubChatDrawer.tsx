import {Channel} from '#/chat/screens/channel/Channel';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {ChatDrawer} from './ChatDrawer';
import {useUnread} from './useUnread';

export function HubChatDrawer({hubId}: {hubId: string}) {
  const channelType = ChannelTypes.HUB;
  const room = {channelType, channelId: guidToJidNode({guid: hubId, channelType})};
  const [unread = 0] = useUnread([room]);
  return (
    <ChatDrawer unread={unread}>
      {isOpen => <Channel {...room} shouldMarkAsRead={isOpen} />}
    </ChatDrawer>
  );
}
