import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {Platform} from 'react-native';
import type {RouteName} from './routeTable';

const NO_HEADER = {headerShown: false};

/** For every stack. From iOS 26 on a swipe back begins anywhere, also on a half-written post. */
export const SWIPE_BACK_FROM_EDGE = {fullScreenGestureEnabled: false};

/**
 * How modals open. None is a modal of the system: on iOS those lie over the toasts and sheets, and
 * let no dialog open, since all of these stand above the navigators.
 */
export const SLIDE_UP_OPTIONS = {...NO_HEADER, animation: 'slide_from_bottom'} as const;

/** How single routes differ from the others in their looks and in the way back from them. */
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
    // Only iOS lets a fade be timed: elsewhere the screen fades by itself.
    ...(Platform.OS !== 'ios'
      ? {presentation: 'transparentModal', animation: 'none'}
      : {animation: 'fade', animationDuration: 250}),
  },
};
