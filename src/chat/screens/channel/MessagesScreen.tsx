/*
 * Shows a single channel as a navigation screen: it reads the channel from the route's params,
 * passes it to the content and installs a matching header on the navigator.
 */
import {useNavigation} from '@react-navigation/native';
import {useLayoutEffect} from 'react';
import {getJidNodeChannelType} from '#/chat/state/addressing/channelIds';
import type {ChannelType} from '#/chat/state/addressing/channelTypes';
import type {ScreenProps} from '#/navigation/routes/params';
import {Channel} from './Channel';
import {ChannelHeader, HubHeaderButtons} from './ChannelHeader';

export function MessagesScreen({route}: ScreenProps<'Messages'>) {
  const navigation = useNavigation();
  // The params can be missing if a link or notification has opened this screen.
  const params: Partial<typeof route.params> = route.params ?? {};
  // `||` also skips an empty `channelId`. With neither id the result is '', for which `useChannel`
  // opens nothing.
  const channelId = params.channelId || params.userId || '';
  // A type from the params takes precedence. Without one, the type is derived from the id.
  const channelType = (params.channelType as ChannelType) ?? getJidNodeChannelType(channelId);

  useLayoutEffect(() => {
    navigation.setOptions({
      headerTitle: () => <ChannelHeader channelId={channelId} />,
      headerRight:
        channelType === 'HUB' ? () => <HubHeaderButtons channelId={channelId} /> : undefined,
    });
  }, [navigation, channelId, channelType]);

  return (
    <Channel
      channelId={channelId}
      channelType={channelType}
      secondaryId={params.secondaryId}
      shouldMarkAsRead
    />
  );
}
