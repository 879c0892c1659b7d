/*
 * Shows a notifications button inside a badge. The unread count is read from the store once and
 * passed to both, so the badge and the button get the same number.
 */
import {useAppSelector} from '#/core/store/hooks';
import {ScreenButton} from '#/navigation/header/headerButtons';
import {Badge} from '#/ui/avatar/Badge';
import {navigationIcons} from '#/ui/media/systemIcons';
import {selectCurrentUserUnreadCount} from './selectors';

/**
 * Defined outside the component, so each render passes the same object.
 */
const BADGE_ANCHOR = {horizontal: 'right', vertical: 'top'} as const;
const MAX_BADGE_COUNT = 9;

/** Opens the notifications, and shows the number of unread ones. */
export function NotificationsButton() {
  const count = useAppSelector(selectCurrentUserUnreadCount);
  return (
    <Badge
      count={count}
      maxCount={MAX_BADGE_COUNT}
      isCountInLabel
      anchorOrigin={BADGE_ANCHOR}
      anchorOffset={{x: 8, y: 4}}
    >
      <ScreenButton
        icon={navigationIcons.notifications}
        label="notifications"
        count={count}
        screen="Notifications"
      />
    </Badge>
  );
}
