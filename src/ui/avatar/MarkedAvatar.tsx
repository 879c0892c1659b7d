/*
 * Draws a picture with up to two icons by nesting `Badge` components: presence at the bottom
 * right, premium at the top right. Each layer takes the previous one as its children, so a missing
 * icon adds no view.
 */
import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {sizing} from '#/ui/theme/tokens';
import {Avatar} from './Avatar';
import {Badge} from './Badge';
import {type Presence, Status, type StatusSize} from './Status';

const BOTTOM_RIGHT = {horizontal: 'right', vertical: 'bottom'} as const;
const TOP_RIGHT = {horizontal: 'right', vertical: 'top'} as const;
/**
 * `Badge` negates these offsets for its insets, so positive values push the icon outwards.
 */
const NEAR = {x: sizing(0.5), y: sizing(0.5)};
const FAR = {x: sizing(1), y: sizing(1)};

type AvailabilityProps = {presence: Presence; style?: StyleProp<ViewStyle>; children?: ReactNode};

/** Whether somebody is online, at the corner of what shows them. */
export function AvailabilityBadge({presence, style, children}: AvailabilityProps) {
  // No size is passed, so `Status` draws its dot with the default diameter.
  return (
    <Badge
      style={style}
      anchorOrigin={BOTTOM_RIGHT}
      anchorOffset={NEAR}
      badgeContent={<Status type={presence} />}
    >
      {children}
    </Badge>
  );
}

type Props = {
  src?: string | null;
  size?: number;
  /** Shown when given. */
  presence?: Presence;
  isPremium?: boolean;
  statusSize?: StatusSize;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Somebody's picture with their presence and their subscription. */
export function MarkedAvatar({
  src,
  size,
  presence,
  isPremium = false,
  statusSize = 'medium',
  style,
  testID,
}: Props) {
  const avatar = <Avatar src={src} size={size} style={style} testID={testID} />;
  const available = presence ? (
    <AvailabilityBadge presence={presence} style={style}>
      {avatar}
    </AvailabilityBadge>
  ) : (
    avatar
  );
  // The premium badge must be outermost, because it wraps the avatar whether or not there is a
  // presence.
  if (!isPremium) return available;
  return (
    <Badge
      testID="subscriptionBadge"
      style={style}
      anchorOrigin={TOP_RIGHT}
      anchorOffset={FAR}
      badgeContent={<Status type="premium" size={statusSize} />}
    >
      {available}
    </Badge>
  );
}
