import type {ReactElement} from 'react';
import {Badge} from '#/ui/avatar/Badge';

const CORNER = {horizontal: 'right', vertical: 'bottom'} as const;
const OFFSET = {x: 2, y: 2};

/** Shows an avatar. If `badge` isn't null, it is shown at the avatar's corner. */
export const AvatarWithBadge = ({
  badge,
  children,
}: {
  badge: ReactElement | null;
  children: ReactElement;
}) =>
  badge ? (
    <Badge badgeContent={badge} anchorOrigin={CORNER} anchorOffset={OFFSET}>
      {children}
    </Badge>
  ) : (
    children
  );
