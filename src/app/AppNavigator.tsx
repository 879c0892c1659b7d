import {createNativeStackNavigator} from '@react-navigation/native-stack';
import type {ReactNode} from 'react';
import {QueuebarProvider} from '#/matchmaking/queueBar/QueuebarProvider';
import {QueuebarSpacer} from '#/matchmaking/queueBar/QueuebarSpacer';
import {stackScreenNavigationOptions} from '#/shell/header/headerOptions';
import {returnToOpenRoutes} from '#/shell/navigation/returnToOpenRoutes';
import type {RouteParams} from '#/shell/routes/params';
import {ROUTE_OPTIONS} from '#/shell/routes/routeOptions';
import {ROUTES, type RouteName, type RouteSpec, trackingParams} from '#/shell/routes/routeTable';
import {ErrorBoundary} from '#/ui/ErrorBoundary';
import {SCREENS} from './screens';
import {TabBarNavigator} from './TabBarNavigator';

const Stack = createNativeStackNavigator<RouteParams>();

/** A screen that fails leaves the way back, and a found match, within reach. */
const OneScreen = ({children}: {children: ReactNode}) => <ErrorBoundary>{children}</ErrorBoundary>;

/** The main stack: everything that can stand above the tabs. */
export function AppNavigator() {
  return (
    <QueuebarProvider>
      <Stack.Navigator
        initialRouteName="TabBar"
        screenOptions={stackScreenNavigationOptions}
        screenLayout={OneScreen}
        UNSTABLE_router={returnToOpenRoutes}
      >
        <Stack.Screen name="TabBar" component={TabBarNavigator} options={ROUTE_OPTIONS.TabBar} />
        {(Object.keys(SCREENS) as RouteName[]).map(name => {
          const spec: RouteSpec = ROUTES[name];
          const getComponent = SCREENS[name];
          return (
            getComponent && (
              <Stack.Screen
                key={name}
                name={name}
                getComponent={getComponent}
                getId={spec.identity && (({params}) => spec.identity?.(params ?? {}))}
                initialParams={trackingParams(name, spec) as never}
                options={ROUTE_OPTIONS[name]}
              />
            )
          );
        })}
      </Stack.Navigator>
      <QueuebarSpacer />
    </QueuebarProvider>
  );
}
