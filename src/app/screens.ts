import type {ComponentType} from 'react';
import {registerRoutes} from '#/navigation/routes/registry';
import type {RouteName, TabRootName} from '#/navigation/routes/routeTable';

// biome-ignore lint/suspicious/noExplicitAny: each screen takes the params of its own route
type LoadScreen = () => ComponentType<any>;

/**
 * The screens that exist, by the route that shows them. Each is loaded when it is first shown. A
 * route without a screen is not registered, and nothing offers a way to it.
 */
export const SCREENS: Partial<Record<RouteName, LoadScreen>> = {
  AndroidVideoModal: () => require('#/embeds/video/AndroidVideoModalScreen').AndroidVideoModal,
  DescriptionDetails: () =>
    require('#/ui/richtext/DescriptionDetailsScreen').DescriptionDetailsScreen,
  ErrorScreen: () => require('#/ui/states/ErrorScreen').ErrorScreen,
  ImagePreview: () => require('#/ui/preview/ImagePreviewScreen').ImagePreview,
  MatchCheckin: () => require('#/matchroom/checkin/MatchCheckinScreen').MatchCheckin,
  Notifications: () => require('#/shell/activity/NotificationsScreen').Notifications,
  RoutingScreen: () => require('#/navigation/RoutingScreen').RoutingScreen,
  NotificationPermissions: () =>
    require('#/shell/notifications/NotificationPermissionsScreen').NotificationPermissions,
  Storybook: () => require('#/devtools/StorybookNavigator').default,
  Turnstile: () => require('#/verification/TurnstileScreen').Turnstile,
  VerifyEmail: () => require('#/verification/VerifyEmailScreen').VerifyEmail,
};

export const TAB_SCREENS: Partial<Record<TabRootName, LoadScreen>> = {
  Menu: () => require('#/shell/menu/MenuScreen').MenuScreen,
};

registerRoutes([...Object.keys(SCREENS), ...Object.keys(TAB_SCREENS)]);
