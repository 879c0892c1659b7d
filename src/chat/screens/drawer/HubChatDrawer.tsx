import {Channel} from '#/chat/screens/channel/Channel';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {ChatDrawer} from './ChatDrawer';
import {useUnread} from './useUnread';

export function HubChatDrawer({hubId}: {hubId: string}) {
  const channelType = ChannelTypes.HUB;
  const channelId = guidToJidNode({guid: hubId, channelType});
  return (
    <ChatDrawer unread={useUnread(channelId)}>
      {isOpen => (
        <Channel channelId={channelId} channelType={channelType} shouldMarkAsRead={isOpen} />
      )}
    </ChatDrawer>
  );
}
