import type {ReactElement} from 'react';
import {Badge} from '#/ui/avatar/Badge';

const CORNER = {horizontal: 'right', vertical: 'bottom'} as const;
const OFFSET = {x: 2, y: 2};

/** An avatar, with something small at its lower corner if there is any. */
export const WithMark = ({mark, children}: {mark: ReactElement | null; children: ReactElement}) =>
  mark ? (
    <Badge badgeContent={mark} anchorOrigin={CORNER} anchorOffset={OFFSET}>
      {children}
    </Badge>
  ) : (
    children
  );
