import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {type ComponentType, type ReactNode, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentGame} from '#/core/memory/currentGame';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import {useQueuebar} from '#/matchmaking/queueBar/QueuebarContext';
import {BAR_HEIGHT} from '#/navigation/barHeights';
import type {RouteParams} from '#/navigation/routes/params';
import {getTrackingParams, TAB_ROOTS, TABS, type TabRootName} from '#/navigation/routes/routeTable';
import {getTabBarIcon, getTabCountSelector, type TabName} from '#/shell/tabs/getTabBarIcon';
import createTabNavigator from '#/shell/tabs/NolvaTabNavigator';
import {defaultTabNavigationOptions} from '#/shell/tabs/TabHeader';
import {BottomInsetProvider} from '#/ui/surfaces/BottomInsetProvider';
import {OpeningCover} from '#/ui/surfaces/OpeningCover';
import {themeProps} from '#/ui/theme/styled';
import theme from '#/ui/theme/theme';
import {white} from '#/ui/theme/tokens';
import {TAB_SCREENS} from './screens';

const Tabs = createTabNavigator<Record<TabName, undefined>>();
const INITIAL_TAB = 'GameLibraryNavigator';

const SCREENS_WITHOUT_HEADER: readonly string[] = ['CurrentGame', 'GameLibrary', 'Menu'];

/** The names of the tabs for screen readers, because the tabs only show icons. */
const TAB_TITLES: Record<TabName, MessageKey> = {
  HomeNavigator: 'home',
  ChatNavigator: 'chats',
  GameLibraryNavigator: 'games',
  FriendsNavigator: 'friends',
  MenuNavigator: 'menu',
};

/**
 * Tells screens inside tabs how much of their bottom edge is covered. The tab bar covers nothing,
 * because these screens end above it. The queue bar, which is visible during matchmaking, covers
 * `BAR_HEIGHT`.
 */
function TabBarInsetProvider({children}: {children: ReactNode}) {
  const {isOpen: hasQueueBar} = useQueuebar();
  return <BottomInsetProvider value={hasQueueBar ? BAR_HEIGHT : 0}>{children}</BottomInsetProvider>;
}

/** Creates a tab's content: a stack that starts with one of the tab's root screens. */
function makeTabStack(roots: TabRootName[]): ComponentType {
  const Stack = createNativeStackNavigator();
  return function TabStack() {
    const store = useStore<RootState>();
    // The games tab starts with the last selected game, or with the library if there is none.
    const [lastGameId] = useState(() => selectCurrentGame(store.getState()));
    const initialRoot = roots.find(root => root !== 'CurrentGame' || lastGameId);
    return (
      <TabBarInsetProvider>
        <Stack.Navigator
          initialRouteName={initialRoot}
          screenOptions={({route}) => ({
            ...defaultTabNavigationOptions,
            headerShown: !SCREENS_WITHOUT_HEADER.includes(route.name),
          })}
          screenLayout={({route, children}) => (
            <>
              {children}
              {/* Also covers a header that is part of the screen, because it has no "Back" button. The
              key shows the cover again when a link opens another game on the same screen. */}
              <OpeningCover key={(route.params as RouteParams['CurrentGame'])?.id} />
            </>
          )}
        >
          {roots.map(root => (
            <Stack.Screen
              key={root}
              name={root}
              getComponent={TAB_SCREENS[root] as () => ComponentType}
              initialParams={{
                ...getTrackingParams(root, TAB_ROOTS[root]),
                ...(root === 'CurrentGame' && {id: lastGameId}),
              }}
            />
          ))}
        </Stack.Navigator>
      </TabBarInsetProvider>
    );
  };
}

const tabStacks = TABS.map(([name, ...roots]) => ({name, Stack: makeTabStack(roots)}));

const tabBarOptions = {
  activeTintColor: theme.colors.core.primary.enabled,
  inactiveTintColor: white.lowEmphasis(themeProps),
  style: {borderTopWidth: 1, borderTopColor: theme.colors.theme.alt1},
};

/** The bottom tabs of the app. */
export function TabBarNavigator() {
  const translate = useTranslateSafeMessage();
  return (
    <Tabs.Navigator
      initialRouteName={INITIAL_TAB}
      tabBarOptions={tabBarOptions}
      screenOptions={({route}) => ({
        title: translate({id: TAB_TITLES[route.name]}),
        selectCount: getTabCountSelector(route.name),
        tabBarIcon: props => getTabBarIcon(route.name, props),
      })}
    >
      {tabStacks.map(({name, Stack}) => (
        <Tabs.Screen key={name} name={name} component={Stack} />
      ))}
    </Tabs.Navigator>
  );
}
