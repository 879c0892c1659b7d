/*
 * Wraps a picture in up to two badges. The presence badge goes directly around the picture, and
 * the premium badge goes around that result, so both can show at once. With neither, the bare
 * avatar is returned.
 */
import type {StyleProp, ViewStyle} from 'react-native';
import {Avatar} from './Avatar';
import type {Presence, StatusSize} from './Status';
import {StatusBadge} from './StatusBadge';

type Props = {
  src?: string | null;
  size?: number;
  presence?: Presence;
  isPremium?: boolean;
  statusSize?: StatusSize;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** An avatar with optional icons for the online status and the premium subscription. */
export function AvatarWithStatus({
  src,
  size,
  presence,
  isPremium = false,
  statusSize,
  style,
  testID,
}: Props) {
  const avatar = <Avatar src={src} size={size} style={style} testID={testID} />;
  const avatarWithPresence = presence ? (
    <StatusBadge type={presence} style={style}>
      {avatar}
    </StatusBadge>
  ) : (
    avatar
  );
  if (!isPremium) return avatarWithPresence;
  // `statusSize` only affects this badge. If it is undefined, `StatusBadge` uses "medium".
  return (
    <StatusBadge type="premium" size={statusSize} style={style} testID="subscriptionBadge">
      {avatarWithPresence}
    </StatusBadge>
  );
}
