/*
 * Chooses the icon and badge of each bottom tab. Two tables, keyed by tab name, hold the pictures
 * and the badges' selectors. The icon components read the store themselves, so a changed count
 * updates the icon without help from the caller. The count selector is also available separately,
 * so that a tab's label can use the same number as its badge.
 */
import type {ReactNode} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectUnreadChats} from '#/chat/state/channels/sidebarChannels';
import {selectOnlineFriendsCount} from '#/chat/state/presence/friends';
import {selectCurrentGame} from '#/core/memory/currentGame';
import {useAppSelector} from '#/core/store/hooks';
import {selectCurrentUserUnreadCount} from '#/shell/activity/selectors';
import type {AssetImage} from '#/ui/media/assetImage';
import {GameIcon} from '#/ui/media/GameIcon';
import {navigationIcons} from '#/ui/media/systemIcons';
import {type BadgeKind, TabIcon} from './TabIcon';

export type TabName =
  'HomeNavigator' | 'ChatNavigator' | 'GameLibraryNavigator' | 'FriendsNavigator' | 'MenuNavigator';

/**
 * The order matters, because `TabBarIcon` unpacks the pair by position. The menu has the same
 * picture twice, so its focus shows only in the color.
 */
const ICONS: Record<TabName, readonly [plain: AssetImage, focused: AssetImage]> = {
  HomeNavigator: [navigationIcons.home, navigationIcons.homefilled],
  ChatNavigator: [navigationIcons.comment, navigationIcons.comment_filled],
  GameLibraryNavigator: [navigationIcons.iconGameLibrary, navigationIcons.iconGameLibraryFilled],
  FriendsNavigator: [navigationIcons.friends, navigationIcons.friendsfilled],
  MenuNavigator: [navigationIcons.menu, navigationIcons.menu],
};

interface TabBadge {
  badgeType: BadgeKind;
  selectCount: (state: RootState) => number;
}

/** The badges on the icons of the tabs. Tabs that aren't in this list have no badge. */
const BADGES: Partial<Record<TabName, TabBadge>> = {
  HomeNavigator: {badgeType: 'home', selectCount: selectCurrentUserUnreadCount},
  ChatNavigator: {badgeType: 'chats', selectCount: selectUnreadChats},
  FriendsNavigator: {badgeType: 'friends', selectCount: selectOnlineFriendsCount},
};

/** Returns the selector for the number in a tab's badge. */
export const getTabCountSelector = (name: TabName) => BADGES[name]?.selectCount;

interface IconProps {
  color: string;
  focused: boolean;
}

function TabBarIcon({name, color, focused}: IconProps & {name: TabName}) {
  const [outlined, filled] = ICONS[name];
  const badge = BADGES[name];
  // Hooks can't be conditional, so this one runs for tabs without a badge too. It then yields
  // undefined, which `TabIcon` replaces with 0.
  const count = useAppSelector(state => badge?.selectCount(state));
  return (
    <TabIcon
      icon={focused ? filled : outlined}
      tintColor={color}
      badgeType={badge?.badgeType}
      count={count}
    />
  );
}

/**
 * Prefers the icon of the current game. The fallback uses `TabBarIcon` directly, because
 * `getTabBarIcon` would lead back to this component.
 */
function GameLibraryIcon(props: IconProps) {
  const gameId = useAppSelector(selectCurrentGame);
  return (
    <GameIcon
      gameId={gameId}
      color={props.color}
      fallback={<TabBarIcon name="GameLibraryNavigator" {...props} />}
    />
  );
}

/**
 * Returns elements instead of calling the components, since both use hooks and this is a plain
 * function.
 */
export const getTabBarIcon = (name: TabName, props: IconProps): ReactNode =>
  name === 'GameLibraryNavigator' ? (
    <GameLibraryIcon {...props} />
  ) : (
    <TabBarIcon name={name} {...props} />
  );
