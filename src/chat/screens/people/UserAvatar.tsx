/*
 * Combines the avatar and badge of a user with their online status and hands both to
 * `AvatarWithStatus`. An explicit `src` wins over the stored avatar.
 */
import type {ComponentProps} from 'react';
import {type PresenceArgs, useIsPresentStatus} from '#/chat/state/presence/hooks';
import {useUserAvatarAndBadge} from '#/chat/state/vCards/hooks';
import {AvatarWithStatus} from '#/ui/avatar/AvatarWithStatus';

type Props = PresenceArgs &
  Omit<ComponentProps<typeof AvatarWithStatus>, 'presence' | 'isPremium'> & {
    showAvailability?: boolean;
    showMembership?: boolean;
  };

/** A user's avatar that also shows whether they are online and have a premium membership. */
export function UserAvatar({
  userId,
  channelId,
  src,
  showAvailability = true,
  showMembership = true,
  ...avatarProps
}: Props) {
  const {avatar, userBadge} = useUserAvatarAndBadge({userId});
  // The hook can't be skipped conditionally, so a hidden status is requested with empty arguments
  // and its result is dropped below.
  const presence = useIsPresentStatus(showAvailability ? {userId, channelId} : {});
  return (
    <AvatarWithStatus
      {...avatarProps}
      src={src || avatar}
      presence={showAvailability ? presence : undefined}
      isPremium={showMembership && userBadge === 'premium'}
    />
  );
}
