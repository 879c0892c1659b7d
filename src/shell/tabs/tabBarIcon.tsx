/*
 * Chooses the icon of a tab in the tab bar from a table of image pairs, and tints it with the
 * color that the caller passes.
 */
import type {ReactNode} from 'react';
import type {AssetImage} from '#/ui/media/assetImage';
import {navigationIcons} from '#/ui/media/systemIcons';
import {TabIcon} from './TabIcon';

export type TabName =
  'HomeNavigator' | 'ChatNavigator' | 'GameLibraryNavigator' | 'FriendsNavigator' | 'MenuNavigator';

/**
 * Typed as a full record, so a new tab name doesn't compile until it has a pair of images. The
 * menu uses one image twice, so only its tint can show the focus.
 */
const ICONS: Record<TabName, readonly [plain: AssetImage, focused: AssetImage]> = {
  HomeNavigator: [navigationIcons.home, navigationIcons.homefilled],
  ChatNavigator: [navigationIcons.comment, navigationIcons.comment_filled],
  GameLibraryNavigator: [navigationIcons.iconGameLibrary, navigationIcons.iconGameLibraryFilled],
  FriendsNavigator: [navigationIcons.friends, navigationIcons.friendsfilled],
  MenuNavigator: [navigationIcons.menu, navigationIcons.menu],
};

interface IconProps {
  color: string;
  focused: boolean;
}

export function getTabBarIcon(name: TabName, {color, focused}: IconProps): ReactNode {
  const [plain, filled] = ICONS[name];
  return <TabIcon icon={focused ? filled : plain} tintColor={color} />;
}
