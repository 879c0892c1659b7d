import {Badge} from '#/ui/avatar/Badge';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';

export type BadgeKind = 'home' | 'chats' | 'friends';

const BADGE_ANCHOR = {horizontal: 'right', vertical: 'top'} as const;

interface Props {
  icon: AssetImage;
  tintColor: string;
  size?: number;
  badgeType?: BadgeKind;
  /** The number in the badge, or undefined if it isn't known yet. */
  count?: number;
}

/** The icon of a tab. The badge of the home tab is a dot, and the other badges show a number. */
export function TabIcon({icon, tintColor, size = 24, badgeType, count = 0}: Props) {
  const image = <Icon source={icon} size={size} color={tintColor} />;
  if (badgeType === 'home' && count > 0) {
    return (
      <Badge anchorOrigin={BADGE_ANCHOR} anchorOffset={{x: 8, y: 4}}>
        {image}
      </Badge>
    );
  }
  return (
    <Badge
      type={badgeType === 'friends' ? 'online' : 'alert'}
      count={badgeType === 'home' ? 0 : count}
      showZero={badgeType === 'friends'}
      anchorOrigin={BADGE_ANCHOR}
      anchorOffset={{x: 16, y: 4}}
    >
      {image}
    </Badge>
  );
}
