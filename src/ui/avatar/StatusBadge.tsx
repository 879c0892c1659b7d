import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import {Badge} from './Badge';
import {Status, type StatusSize, type StatusType} from './Status';

/** A role stands above, and further out than what somebody is doing. */
const ROLE = {vertical: 'top', out: sizing(1), size: 'medium'} as const;
const ACTIVITY = {vertical: 'bottom', out: sizing(0.5), size: 'small'} as const;
const READINESS = {...ACTIVITY, size: 'xSmall'} as const;

const PLACES = {
  premium: ROLE,
  staff: ROLE,
  online: ACTIVITY,
  offline: ACTIVITY,
  playing: ACTIVITY,
  streaming: ACTIVITY,
  ready: READINESS,
  notReady: READINESS,
};

type Props = {
  type: StatusType;
  size?: StatusSize;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
};

/** A mark at its own corner of what shows somebody. */
export function StatusBadge({type, size, children, ...props}: Props) {
  const place = PLACES[type];
  return (
    <Badge
      {...props}
      anchorOrigin={{horizontal: 'right', vertical: place.vertical}}
      anchorOffset={{x: place.out, y: place.out}}
      badgeContent={<Status type={type} size={size ?? place.size} />}
    >
      {children}
    </Badge>
  );
}
