import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {Platform} from 'react-native';
import type {RouteName} from './routeTable';

const noHeader = {headerShown: false};

/** For every stack. From iOS 26 on a swipe back begins anywhere, also on a half-written post. */
export const leftFromEdge = {fullScreenGestureEnabled: false};

/**
 * How modals open. None is a modal of the system: on iOS those lie over the toasts and sheets, and
 * let no dialog open, since all of these stand above the navigators.
 */
export const slidesUp = {...noHeader, animation: 'slide_from_bottom'} as const;

/** How single routes differ from the others in their looks and in the way back from them. */
export const ROUTE_OPTIONS: Partial<Record<RouteName, NativeStackNavigationOptions>> = {
  TabBar: noHeader,
  User: noHeader,
  Organizer: noHeader,
  Team: noHeader,
  GlobalSearch: noHeader,
  SearchFriends: noHeader,
  InvitePlayers: noHeader,
  Hub: noHeader,
  Mission: noHeader,
  MatchCheckin: noHeader,
  Championship: noHeader,
  EndOfTournament: noHeader,
  FFAMatchRankings: noHeader,
  AndroidVideoModal: noHeader,
  NotificationPermissions: {gestureEnabled: false},
  AcceptInvite: {...noHeader, gestureEnabled: false},
  RoutingScreen: noHeader,
  Storybook: noHeader,
  Turnstile: slidesUp,
  VerifyEmail: slidesUp,
  ImagePreview: {
    ...noHeader,
    gestureEnabled: false,
    contentStyle: {backgroundColor: 'transparent'},
    // Only iOS lets a fade be timed: elsewhere the screen fades by itself.
    ...(Platform.OS !== 'ios'
      ? {presentation: 'transparentModal', animation: 'none'}
      : {animation: 'fade', animationDuration: 250}),
  },
};
