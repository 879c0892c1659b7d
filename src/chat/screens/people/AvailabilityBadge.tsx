import type {ComponentProps} from 'react';
import {useIsPresentStatus, type Whereabouts} from '#/chat/state/presence/hooks';
import {StatusBadge} from '#/ui/avatar/StatusBadge';

type Props = Whereabouts & Omit<ComponentProps<typeof StatusBadge>, 'type'>;

/** Puts the dot that tells whether a user is online at the corner of its children. */
export function AvailabilityBadge({userId, channelId, ...badge}: Props) {
  return <StatusBadge {...badge} type={useIsPresentStatus({userId, channelId})} />;
}
