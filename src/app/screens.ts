import type {ComponentType} from 'react';
import {StorybookNavigator} from '#/devtools/StorybookNavigator';
import {AndroidVideoModal} from '#/embeds/video/AndroidVideoModalScreen';
import {SelectRegionScreen} from '#/games/accounts/SelectRegionScreen';
import {MatchCheckin} from '#/matchroom/checkin/MatchCheckinScreen';
import {RoutingScreen} from '#/navigation/RoutingScreen';
import type {ScreenParams, ScreenProps} from '#/navigation/routes/params';
import {registerRoutes} from '#/navigation/routes/registry';
import type {RouteName, TabRootName} from '#/navigation/routes/routeTable';
import {Notifications} from '#/shell/activity/NotificationsScreen';
import {MenuScreen} from '#/shell/menu/MenuScreen';
import {NotificationPermissions} from '#/shell/notifications/NotificationPermissionsScreen';
import {ImagePreview} from '#/ui/preview/ImagePreviewScreen';
import {DescriptionDetailsScreen} from '#/ui/richtext/DescriptionDetailsScreen';
import {ErrorScreen} from '#/ui/states/ErrorScreen';
import {Turnstile} from '#/verification/TurnstileScreen';
import {VerifyEmail} from '#/verification/VerifyEmailScreen';

type Screens<Names> = {
  [Name in Names & keyof ScreenParams]?: () => ComponentType<ScreenProps<Name>>;
};

/**
 * The screens that exist, by the alphabet of their routes. The bundler runs a module when a
 * named import of it is first used, so each is loaded when it is first shown. A route without a
 * screen is not registered, and nothing offers a way to it.
 */
export const SCREENS: Screens<RouteName> = {
  AndroidVideoModal: () => AndroidVideoModal,
  DescriptionDetails: () => DescriptionDetailsScreen,
  ErrorScreen: () => ErrorScreen,
  ImagePreview: () => ImagePreview,
  MatchCheckin: () => MatchCheckin,
  NotificationPermissions: () => NotificationPermissions,
  Notifications: () => Notifications,
  RoutingScreen: () => RoutingScreen,
  SelectRegion: () => SelectRegionScreen,
  Storybook: () => StorybookNavigator,
  Turnstile: () => Turnstile,
  VerifyEmail: () => VerifyEmail,
};

export const TAB_SCREENS: Screens<TabRootName> = {
  Menu: () => MenuScreen,
};

registerRoutes([...Object.keys(SCREENS), ...Object.keys(TAB_SCREENS)]);
