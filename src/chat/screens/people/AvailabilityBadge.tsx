import type {ComponentProps} from 'react';
import {type PresenceArgs, useIsPresentStatus} from '#/chat/state/presence/hooks';
import {StatusBadge} from '#/ui/avatar/StatusBadge';

type Props = PresenceArgs & Omit<ComponentProps<typeof StatusBadge>, 'type'>;

/** Adds a dot to the corner of its children. The dot shows whether the user is online. */
export function AvailabilityBadge({userId, channelId, ...badgeProps}: Props) {
  return <StatusBadge {...badgeProps} type={useIsPresentStatus({userId, channelId})} />;
}
