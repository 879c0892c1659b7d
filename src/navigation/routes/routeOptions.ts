import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {Platform} from 'react-native';
import type {RouteName} from './routeTable';

const NO_HEADER = {headerShown: false};

/**
 * Limits the back gesture to the edge of the screen. Since iOS 26, a swipe anywhere would otherwise
 * go back, and could close a half-written post.
 */
export const SWIPE_BACK_FROM_EDGE = {fullScreenGestureEnabled: false};

/**
 * Options for modals, which are normal screens that slide up. On iOS, the system's own modals would
 * cover the app's toasts and sheets and prevent dialogs from opening.
 */
export const SLIDE_UP_OPTIONS = {...NO_HEADER, animation: 'slide_from_bottom'} as const;

/** Options for routes that differ from the others in their appearance or back gesture. */
export const ROUTE_OPTIONS: Partial<Record<RouteName, NativeStackNavigationOptions>> = {
  TabBar: NO_HEADER,
  User: NO_HEADER,
  Organizer: NO_HEADER,
  Team: NO_HEADER,
  GlobalSearch: NO_HEADER,
  SearchFriends: NO_HEADER,
  InvitePlayers: NO_HEADER,
  Hub: NO_HEADER,
  Mission: NO_HEADER,
  MatchCheckin: NO_HEADER,
  Championship: NO_HEADER,
  EndOfTournament: NO_HEADER,
  FFAMatchRankings: NO_HEADER,
  AndroidVideoModal: NO_HEADER,
  NotificationPermissions: {gestureEnabled: false},
  AcceptInvite: {...NO_HEADER, gestureEnabled: false},
  RoutingScreen: NO_HEADER,
  Storybook: NO_HEADER,
  Turnstile: SLIDE_UP_OPTIONS,
  VerifyEmail: SLIDE_UP_OPTIONS,
  ImagePreview: {
    ...NO_HEADER,
    gestureEnabled: false,
    contentStyle: {backgroundColor: 'transparent'},
    // Only iOS supports `animationDuration`. On other platforms, turn off the animation, because
    // the screen's component fades in by itself.
    ...(Platform.OS !== 'ios'
      ? {presentation: 'transparentModal', animation: 'none'}
      : {animation: 'fade', animationDuration: 250}),
  },
};
