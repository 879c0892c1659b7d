/*
 * Builds the header for the root screens of the tabs and supplies it as default options for their
 * native stacks. The route's name decides both sides: `Home` has a logo on the left and other
 * routes a translated title, while the right side comes from a table of ready-made elements.
 */
import type {
  NativeStackHeaderProps,
  NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import type {ReactNode} from 'react';
import {Image, View} from 'react-native';
import {PostButton} from '#/feed/home/PostButton';
import {ScreenButton} from '#/navigation/header/headerButtons';
import {TranslatedHeaderTitle} from '#/navigation/header/TranslatedHeaderTitle';
import {SWIPE_BACK_FROM_EDGE} from '#/navigation/routes/routeOptions';
import type {TabRootName} from '#/navigation/routes/routeTable';
import {NotificationsButton} from '#/shell/activity/NotificationsButton';
import TopBar from '#/ui/header/TopBar';
import {appIcons} from '#/ui/media/appIcons';
import {actionIcons, inputIcons} from '#/ui/media/systemIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';

const LOGO_SIZE = {width: sizing(8), height: sizing(8)};

/**
 * These elements are created once, when the module loads, and need nothing from the current route.
 * A route without an entry passes undefined as its right slot.
 */
const RIGHT_SLOTS: Partial<Record<TabRootName, ReactNode>> = {
  Home: (
    <View style={{flexDirection: 'row', gap: sizing(4)}}>
      <ScreenButton icon={inputIcons.search} label="search" screen="GlobalSearch" />
      <PostButton />
      <NotificationsButton />
    </View>
  ),
  Chats: <ScreenButton icon={actionIcons.add} label="newMessages" screen="NewChat" isModal />,
  Friends: <ScreenButton icon={inputIcons.search} label="search" screen="SearchFriends" />,
};

/** The header of the first screen in each tab. */
export const TabHeader = ({route: {name}}: NativeStackHeaderProps) => (
  <OptimizedSafeAreaView disableBottomSafeArea>
    <TopBar
      leftSlot={
        name === 'Home' ? (
          <Image source={appIcons.zelvan_home_icon} accessible={false} style={LOGO_SIZE} />
        ) : (
          <TranslatedHeaderTitle routeName={name} />
        )
      }
      rightSlot={RIGHT_SLOTS[name as TabRootName]}
    />
  </OptimizedSafeAreaView>
);

export const defaultTabNavigationOptions: NativeStackNavigationOptions = {
  ...SWIPE_BACK_FROM_EDGE,
  // React Navigation calls `header` as a plain function. Returning an element keeps `TabHeader` a
  // component of its own in React's tree.
  header: props => <TabHeader {...props} />,
};
