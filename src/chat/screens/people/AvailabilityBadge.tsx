import type {ComponentProps} from 'react';
import {type PresenceArgs, useIsPresentStatus} from '#/chat/state/presence/hooks';
import {StatusBadge} from '#/ui/avatar/StatusBadge';

type Props = PresenceArgs & Omit<ComponentProps<typeof StatusBadge>, 'type'>;

/** Puts the dot that tells whether a user is online at the corner of its children. */
export function AvailabilityBadge({userId, channelId, ...badgeProps}: Props) {
  return <StatusBadge {...badgeProps} type={useIsPresentStatus({userId, channelId})} />;
}
