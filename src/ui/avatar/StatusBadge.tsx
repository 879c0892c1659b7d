import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import {Badge} from './Badge';
import {Status, type StatusSize, type StatusType} from './Status';

/**
 * The icon of a role, such as "staff", is at the top corner of an avatar. Other icons are at the
 * bottom corner.
 */
const ROLE_PLACEMENT = {vertical: 'top', offset: sizing(1), size: 'medium'} as const;
const ACTIVITY_PLACEMENT = {vertical: 'bottom', offset: sizing(0.5), size: 'small'} as const;
const READINESS_PLACEMENT = {...ACTIVITY_PLACEMENT, size: 'xSmall'} as const;

const PLACEMENTS = {
  premium: ROLE_PLACEMENT,
  staff: ROLE_PLACEMENT,
  online: ACTIVITY_PLACEMENT,
  offline: ACTIVITY_PLACEMENT,
  playing: ACTIVITY_PLACEMENT,
  streaming: ACTIVITY_PLACEMENT,
  ready: READINESS_PLACEMENT,
  notReady: READINESS_PLACEMENT,
};

type Props = {
  type: StatusType;
  size?: StatusSize;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
};

/** Adds a status icon to an avatar. The type of status determines the corner. */
export function StatusBadge({type, size, children, ...props}: Props) {
  const placement = PLACEMENTS[type];
  return (
    <Badge
      {...props}
      anchorOrigin={{horizontal: 'right', vertical: placement.vertical}}
      anchorOffset={{x: placement.offset, y: placement.offset}}
      badgeContent={<Status type={type} size={size ?? placement.size} />}
    >
      {children}
    </Badge>
  );
}
