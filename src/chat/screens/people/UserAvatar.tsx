import type {ComponentProps} from 'react';
import {useIsPresentStatus, type Whereabouts} from '#/chat/state/presence/hooks';
import {useUserAvatarAndBadge} from '#/chat/state/vCards/hooks';
import {MarkedAvatar} from '#/ui/avatar/MarkedAvatar';

type Props = Whereabouts &
  Omit<ComponentProps<typeof MarkedAvatar>, 'presence' | 'isPremium'> & {
    showAvailability?: boolean;
    showMembership?: boolean;
  };

/** A user's picture, with whether they are online and whether they subscribe. */
export function UserAvatar({
  userId,
  channelId,
  src,
  showAvailability = true,
  showMembership = true,
  ...looks
}: Props) {
  const {avatar, userBadge} = useUserAvatarAndBadge({userId});
  const presence = useIsPresentStatus(showAvailability ? {userId, channelId} : {});
  return (
    <MarkedAvatar
      {...looks}
      src={src || avatar}
      presence={showAvailability ? presence : undefined}
      isPremium={showMembership && userBadge === 'premium'}
    />
  );
}
