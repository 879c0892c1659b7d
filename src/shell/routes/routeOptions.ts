import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import type {RouteName} from './routeTable';

const noHeader = {headerShown: false};
const slidesUp = {...noHeader, presentation: 'modal'} as const;

/** How single routes differ from the others in their looks and in the way back from them. */
export const ROUTE_OPTIONS: Partial<Record<RouteName, NativeStackNavigationOptions>> = {
  TabBar: noHeader,
  Hub: noHeader,
  MatchCheckin: noHeader,
  FFAMatchRankings: noHeader,
  AndroidVideoModal: noHeader,
  NotificationPermissions: {gestureEnabled: false},
  AcceptInvite: {...noHeader, gestureEnabled: false},
  RoutingScreen: noHeader,
  Turnstile: slidesUp,
  VerifyEmail: slidesUp,
  // The picture lies over the screen that it belongs to.
  ImagePreview: {
    ...noHeader,
    gestureEnabled: false,
    presentation: 'transparentModal',
    animation: 'fade',
    animationDuration: 250,
  },
};
