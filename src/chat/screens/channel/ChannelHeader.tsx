/*
 * Builds the header parts of a chat: a title that doubles as a profile link in one-to-one chats,
 * and a button row for hubs. The title reads the name, chat kind and online state from the given
 * channel ID. The hub row works separately: it fetches the hub's queues, reads the first active
 * one from the store, and hands its ID and count to a child that listens for count updates.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import {jidNodeToGuid} from '#/chat/state/addressing/channelIds';
import {selectIsGroupChat} from '#/chat/state/channels/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {selectIsUserOnline} from '#/chat/state/vCards/selectors';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetQueuesByEntity, useQueueCountUpdated} from '#/matchmaking/data/queues/hooks';
import {selectFirstActiveQueueByEntity} from '#/matchmaking/data/queues/selectors';
import {EntityType} from '#/matchmaking/data/queues/types';
import {Status} from '#/ui/avatar/Status';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {useChannelName} from './useChannelName';

const Name = styled(Heading).attrs({numberOfLines: 1})`
  flex-shrink: 1;
`;

const ProfileButton = styled.TouchableOpacity`
  flex-shrink: 1;
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

export function ChannelHeader({channelId}: WithChannelId) {
  const name = useChannelName(channelId);
  const isGroupChat = useAppSelector(state => selectIsGroupChat(state, {channelId}));
  // The channel ID serves as the user ID here and in `openProfile`, which only fits one-to-one
  // chats. For group chats the early return below discards the result.
  const isOnline = useAppSelector(state => selectIsUserOnline(state, {userId: channelId}));
  const openProfile = useOpenProfile();
  const title = (
    <Name isScreenTitle size={6}>
      {name}
    </Name>
  );
  // A group has no single profile to open, and without a name there would be nothing to press, so
  // both get the plain title.
  if (isGroupChat || !name) return title;
  return (
    <ProfileButton
      accessibilityRole="button"
      hitSlop={sizing(3)}
      onPress={() => openProfile(channelId)}
    >
      {title}
      {isOnline && <Status type="online" />}
    </ProfileButton>
  );
}

/** Shows the number of players in the hub's queue, and a button that opens the member list. */
export function HubHeaderButtons({channelId}: WithChannelId) {
  const navigation = useNavigation();
  const {formatMessage} = useIntl();
  return (
    <Row>
      <QueueCounter id={channelId} />
      <Button
        color="alternative"
        icon={appIcons.icon_more}
        iconSize="large"
        accessibilityLabel={formatMessage(sharedMessages.memberList)}
        onPress={() => navigation.navigate('ChatMemberList', {channelId})}
      />
    </Row>
  );
}

function QueueCounter({id}: {id: string}) {
  // Queues are looked up by GUID, so the ID is converted first. The request and the selector share
  // this object so that both address the same hub.
  const hub = {entityType: EntityType.Hub, entityId: jidNodeToGuid(id).guid};
  const {revalidate} = useGetQueuesByEntity(hub);
  useBackgroundRefetch(revalidate);
  const queue = useAppSelector(state => selectFirstActiveQueueByEntity(state, hub));
  // The child exists only while there is a queue, so its update hook, which can't be called
  // conditionally, always gets a real queue ID. A missing player count shows as 0.
  return queue ? <QueuePlayerCount id={queue.id} count={queue.noOfPlayers ?? 0} /> : null;
}

function QueuePlayerCount({id, count}: {id: string; count: number}) {
  useQueueCountUpdated({entityId: id});
  // The color token is a function of the theme props. Calling it here gives one value for both the
  // icon and the text: dimmed at 0, bright from 1 up.
  const color = (count > 0 ? white.highEmphasis : white.lowEmphasis)(themeProps);
  return (
    <Row testID="queueCounter">
      <Icon source={appIcons.icon_queue_number} size={sizing(5)} color={color} />
      <Text style={{color}}>{count}</Text>
    </Row>
  );
}
