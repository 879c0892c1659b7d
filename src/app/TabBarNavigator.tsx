import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {type ComponentType, type ReactNode, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentGame} from '#/core/memory/currentGame';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import {useQueuebar} from '#/matchmaking/queueBar/context';
import {BAR_HEIGHT} from '#/navigation/measures';
import {TAB_ROOTS, TABS, type TabRootName, trackingParams} from '#/navigation/routes/routeTable';
import createTabNavigator from '#/shell/tabs/NolvaTabNavigator';
import {defaultTabNavigationOptions} from '#/shell/tabs/TabHeader';
import {countOnTab, getTabBarIcon, type TabName} from '#/shell/tabs/tabBarIcon';
import {BottomInsetProvider} from '#/ui/surfaces/BottomInsetProvider';
import {themeProps} from '#/ui/theme/styled';
import theme from '#/ui/theme/theme';
import {white} from '#/ui/theme/tokens';
import {TAB_SCREENS} from './screens';

const Tabs = createTabNavigator<Record<TabName, undefined>>();
const FIRST_TAB = 'GameLibraryNavigator';

const WITHOUT_HEADER: readonly string[] = ['CurrentGame', 'GameLibrary', 'Menu'];

/** What screen readers call the tabs, which show icons alone. */
const TAB_TITLES: Record<TabName, MessageKey> = {
  HomeNavigator: 'home',
  ChatNavigator: 'chats',
  GameLibraryNavigator: 'games',
  FriendsNavigator: 'friends',
  MenuNavigator: 'menu',
};

/** The tabs' own bar stands on the phone's edge, and the queue bar over the end of the screens. */
function AboveTabBar({children}: {children: ReactNode}) {
  const {isOpen: hasQueueBar} = useQueuebar();
  return <BottomInsetProvider value={hasQueueBar ? BAR_HEIGHT : 0}>{children}</BottomInsetProvider>;
}

function makeTabStack(roots: TabRootName[]): ComponentType {
  const Stack = createNativeStackNavigator();
  return function TabStack() {
    const store = useStore<RootState>();
    // The games' tab begins on the game that was chosen last, and without one in the library.
    const [id] = useState(() => selectCurrentGame(store.getState()));
    const first = roots.find(root => root !== 'CurrentGame' || id);
    return (
      <AboveTabBar>
        <Stack.Navigator
          initialRouteName={first}
          screenOptions={({route}) => ({
            ...defaultTabNavigationOptions,
            headerShown: !WITHOUT_HEADER.includes(route.name),
          })}
        >
          {roots.map(root => (
            <Stack.Screen
              key={root}
              name={root}
              getComponent={TAB_SCREENS[root] as () => ComponentType}
              initialParams={{
                ...trackingParams(root, TAB_ROOTS[root]),
                ...(root === 'CurrentGame' && {id}),
              }}
            />
          ))}
        </Stack.Navigator>
      </AboveTabBar>
    );
  };
}

const tabStacks = TABS.map(([name, ...roots]) => ({name, Stack: makeTabStack(roots)}));

const tabBarOptions = {
  activeTintColor: theme.colors.core.primary.enabled,
  inactiveTintColor: white.lowEmphasis(themeProps),
  style: {borderTopWidth: 1, borderTopColor: theme.colors.theme.alt1},
};

/** The tabs that the signed-in app stands on. */
export function TabBarNavigator() {
  const translate = useTranslateSafeMessage();
  return (
    <Tabs.Navigator
      initialRouteName={FIRST_TAB}
      tabBarOptions={tabBarOptions}
      screenOptions={({route}) => ({
        title: translate({id: TAB_TITLES[route.name]}),
        selectCount: countOnTab(route.name),
        tabBarIcon: props => getTabBarIcon(route.name, props),
      })}
    >
      {tabStacks.map(({name, Stack}) => (
        <Tabs.Screen key={name} name={name} component={Stack} />
      ))}
    </Tabs.Navigator>
  );
}
