/*
 * Shows a hub's chat room in the pull-up drawer. The room built from the hub's id is used for both
 * the unread badge and the channel, which gets `shouldMarkAsRead` only while the drawer is open.
 */
import {Channel} from '#/chat/screens/channel/Channel';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {ChatDrawer} from './ChatDrawer';
import {useUnreadCounts} from './useUnreadCounts';

export function HubChatDrawer({hubId}: {hubId: string}) {
  const channelType = ChannelTypes.HUB;
  const room = {channelType, channelId: guidToJidNode({guid: hubId, channelType})};
  const [unreadCount = 0] = useUnreadCounts([room]);
  return (
    <ChatDrawer unread={unreadCount}>
      {isOpen => <Channel {...room} shouldMarkAsRead={isOpen} />}
    </ChatDrawer>
  );
}
