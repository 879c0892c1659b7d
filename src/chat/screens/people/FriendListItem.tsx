/*
 * Renders a person as a row with an avatar, a name and an optional friend button. The row makes
 * sure that the user's vCard gets loaded, and reads the name from the store, so it updates when
 * the data arrives. The friend button reads the relationship itself and leaves the actual request
 * to the callback of the parent.
 */
import {useIntl} from 'react-intl';
import type {StyleProp, ViewStyle} from 'react-native';
import {
  selectIsFriend,
  selectIsPendingFriend,
  selectIsPendingIncomingFriendRequest,
} from '#/auth/currentUser/friends';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {selectNickname} from '#/chat/state/vCards/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {selectOrganizerName} from '#/hubs/data/organizers/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {VerifiedName} from '#/ui/display/VerifiedName';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';
import {UserAvatar} from './UserAvatar';

type Props = {
  id: string;
  onPress?: (id: string) => void;
  /**
   * Takes precedence over the names in the store, unless it is empty.
   */
  passedNickName?: string;
  /**
   * Replaces `UserAvatar`, so the row then ignores `channelId` and `showAvailability`.
   */
  avatar?: string;
  /** If set, the status dot shows whether the user is in this room. */
  channelId?: string;
  /** If set, users who aren't friends have a button to send or accept a friend request. */
  onAddFriend?: () => void;
  showAvailability?: boolean;
  avatarSize?: number;
  verified?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

function AddFriendButton({userId, onPress}: {userId: string; onPress: () => void}) {
  const {formatMessage} = useIntl();
  const isFriend = useAppSelector(state => selectIsFriend(state, userId));
  const hasReceivedRequest = useAppSelector(state =>
    selectIsPendingIncomingFriendRequest(state, userId),
  );
  // A received request rules out the "sent" state even if the user also counts as pending.
  // Otherwise the button to accept it would be disabled.
  const isRequestSent =
    useAppSelector(state => selectIsPendingFriend(state, {userId})) && !hasReceivedRequest;
  // Comes after the selectors because hooks must run in the same order on every render.
  if (isFriend) return null;
  const defaultLabel = isRequestSent ? sharedMessages.requestSent : sharedMessages.addFriend;
  return (
    <Button
      disabled={isRequestSent}
      color={isRequestSent ? 'alternative' : 'primary'}
      onPress={() => onPress()}
    >
      {formatMessage(hasReceivedRequest ? sharedMessages.accept : defaultLabel)}
    </Button>
  );
}

/** One user in a list of people. */
export function FriendListItem({
  id,
  onPress,
  passedNickName,
  avatar,
  channelId,
  onAddFriend,
  showAvailability = true,
  avatarSize = sizing(12),
  verified,
  ...listItemProps
}: Props) {
  useEnsureVCard(id);
  // Uses `||`, so an empty name also falls through to the next source. The id is tried as an
  // organizer's id last.
  const name = useAppSelector(
    state =>
      passedNickName ||
      selectNickname(state, {userId: id}) ||
      selectOrganizerName(state, {organizerId: id}),
  );
  // Without `onPress`, the row gets no handler at all rather than one that does nothing.
  return (
    <ListContent
      {...listItemProps}
      onPress={onPress && (() => onPress(id))}
      leftSlot={
        avatar ? (
          <Avatar src={avatar} size={avatarSize} />
        ) : (
          <UserAvatar
            userId={id}
            size={avatarSize}
            channelId={channelId}
            showAvailability={showAvailability}
          />
        )
      }
      middleSlot={<VerifiedName name={name} verified={verified} />}
      rightControl={onAddFriend && <AddFriendButton userId={id} onPress={onAddFriend} />}
    />
  );
}
