import {createNativeStackNavigator} from '@react-navigation/native-stack';
import type {ComponentProps, ComponentType, ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useQueuebar} from '#/matchmaking/queueBar/QueuebarContext';
import {QueuebarProvider} from '#/matchmaking/queueBar/QueuebarProvider';
import {BAR_HEIGHT} from '#/navigation/barHeights';
import {stackScreenNavigationOptions} from '#/navigation/header/headerOptions';
import {returnToOpenRoutes} from '#/navigation/returnToOpenRoutes';
import type {RouteParams} from '#/navigation/routes/params';
import {ROUTE_OPTIONS} from '#/navigation/routes/routeOptions';
import {getTrackingParams, ROUTES, type RouteSpec} from '#/navigation/routes/routeTable';
import Button from '#/ui/buttons/Button';
import {ErrorBoundary} from '#/ui/ErrorBoundary';
import {TOP_BAR_HEIGHT} from '#/ui/header/TopBar';
import {useCloseScreen} from '#/ui/hooks/useCloseOnEscape';
import {BottomInsetProvider} from '#/ui/surfaces/BottomInsetProvider';
import {OpeningCover} from '#/ui/surfaces/OpeningCover';
import {SCREENS} from './screens';
import {TabBarNavigator} from './TabBarNavigator';

const Stack = createNativeStackNavigator<RouteParams>();

/**
 * A "Close" button for screens that failed to render. Such a screen often has no back button,
 * because many screens render the back button themselves.
 */
function CloseFailedScreenButton() {
  const {formatMessage} = useIntl();
  const goBack = useCloseScreen();
  return <Button onPress={goBack}>{formatMessage(sharedMessages.close)}</Button>;
}

/**
 * Covers a screen that has just opened. Replaces a failed screen with an error, so that players can
 * still use the other screens.
 */
function ScreenLayout({
  route,
  options,
  children,
}: {
  route: {name: string};
  options: {headerShown?: boolean};
  children: ReactNode;
}) {
  const {top, bottom} = useSafeAreaInsets();
  const {isOpen: hasQueueBar} = useQueuebar();
  const isTabs = route.name === 'TabBar';
  // "Back" must work immediately, so the cover starts below a header that is part of the screen. The
  // navigator's header lies above the cover on phones, and outside of the screen in browsers.
  const coverTop = options.headerShown === false ? top + TOP_BAR_HEIGHT : 0;
  return (
    <BottomInsetProvider value={hasQueueBar && !isTabs ? bottom + BAR_HEIGHT : bottom}>
      <ErrorBoundary footer={!isTabs && <CloseFailedScreenButton />}>{children}</ErrorBoundary>
      {!isTabs && <OpeningCover top={coverTop} />}
    </BottomInsetProvider>
  );
}

// React Navigation calls `screenLayout` as a plain function, so hooks are not allowed here. The
// component `ScreenLayout` can use hooks.
const renderScreenLayout = (props: ComponentProps<typeof ScreenLayout>) => (
  <ScreenLayout {...props} />
);

/** The main stack, with the tabs and all screens that can open above them. */
export function AppNavigator() {
  return (
    <QueuebarProvider>
      <Stack.Navigator
        initialRouteName="TabBar"
        screenOptions={stackScreenNavigationOptions}
        screenLayout={renderScreenLayout}
        UNSTABLE_router={returnToOpenRoutes}
      >
        <Stack.Screen name="TabBar" component={TabBarNavigator} options={ROUTE_OPTIONS.TabBar} />
        {(Object.keys(SCREENS) as (keyof typeof SCREENS)[]).map(name => {
          const route: RouteSpec = ROUTES[name];
          const getComponent = SCREENS[name] as () => ComponentType;
          return (
            <Stack.Screen
              key={name}
              name={name}
              getComponent={getComponent}
              getId={route.getId && (({params}) => route.getId?.(params ?? {}))}
              initialParams={getTrackingParams(name, route) as never}
              options={ROUTE_OPTIONS[name]}
            />
          );
        })}
      </Stack.Navigator>
    </QueuebarProvider>
  );
}
