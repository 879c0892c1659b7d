/*
 * Builds the tree of providers around the app's content. Error handling and the gesture root are
 * outermost, then come the store and a gate that renders nothing until the saved state is
 * restored, then language, theme, keyboard and safe area. The providers without props are kept in
 * a list and folded into nested elements. Background components that render beside the content
 * share these contexts with it.
 */
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {StatusBar} from 'expo-status-bar';
import {type ComponentType, createElement, lazy, type ReactNode, Suspense, useEffect} from 'react';
import {GestureHandlerRootView} from 'react-native-gesture-handler';
import {initialWindowMetrics, SafeAreaProvider} from 'react-native-safe-area-context';
import {Provider} from 'react-redux';
import {BrazeProvider} from '#/analytics/messaging/BrazeProvider';
import {MountProvider} from '#/chat/screens/MountProvider';
import {getSetting, isSettingEnabled} from '#/core/config/settings';
import logger from '#/core/log/logger';
import type {Persistor} from '#/core/store/persistence';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {FoundMatchOpener} from '#/matchmaking/queueBar/FoundMatchOpener';
import {MatchAnnouncer} from '#/matchmaking/queueBar/MatchAnnouncer';
import {Screen} from '#/navigation/connection/Screen';
import {DynamicLinksProvider} from '#/navigation/links/DynamicLinksProvider';
import {getInitialPath} from '#/platform/initialPath';
import {KeyboardAvoidingRoot} from '#/platform/KeyboardAvoidingRoot';
import {layoutDirection} from '#/platform/layoutDirection';
import {orientation} from '#/platform/orientation';
import {updates} from '#/platform/updates';
import {APNBadgeProvider} from '#/push/APNBadgeProvider';
import {RateAppProvider} from '#/shell/rating/RateAppProvider';
import {TournamentLeftSurveyProvider} from '#/tournaments/joining/leaving/TournamentLeftSurveyProvider';
import {ErrorBoundary} from '#/ui/ErrorBoundary';
import {AlertProvider} from '#/ui/feedback/AlertProvider';
import {ModalProvider} from '#/ui/feedback/ModalProvider';
import {ToastProvider} from '#/ui/feedback/ToastProvider';
import {EmojiKeyboardProvider} from '#/ui/keyboard/EmojiKeyboardProvider';
import KeyboardProvider from '#/ui/keyboard/KeyboardProvider';
import {TabBarProvider} from '#/ui/tabs/TabBarProvider';
import {LocaleThemeProvider} from '#/ui/theme/LocaleThemeProvider';
import {theme} from '#/ui/theme/styled';
import {TurnstileProvider} from '#/verification/TurnstileProvider';
import {BaseNavigator} from './BaseNavigator';
import {CurrentUserSocket} from './CurrentUserSocket';
import type {AppStore} from './createAppStore';
import {PersistGate} from './PersistGate';
import {SentryProvider} from './SentryProvider';

/** In a browser, developers can open `/devtools` to see the component catalog without the app. */
const isDevtoolsPage =
  getSetting('__ZELVAN_ENV__') !== 'prod' && getInitialPath().startsWith('/devtools');
/**
 * `lazy` starts this import when the page is first rendered, so a normal start doesn't load the
 * catalog.
 */
const DevtoolsPage = lazy(() => import('#/devtools/DevtoolsPage'));

/**
 * `isDevtoolsPage` is computed once, when this module loads, so the choice can't change while the
 * app runs. It also means that the settings must be published before this module is required.
 */
const AppContent = () =>
  isDevtoolsPage ? (
    <Suspense fallback={null}>
      <DevtoolsPage />
    </Suspense>
  ) : (
    <BaseNavigator />
  );

/** The providers that need no props, outermost first. */
const PROVIDERS: ComponentType<{children: ReactNode}>[] = [
  MountProvider,
  RateAppProvider,
  ({children}) => <Screen useConnectionWarning>{children}</Screen>,
  TabBarProvider,
  EmojiKeyboardProvider,
  KeyboardProvider,
  ToastProvider,
  ModalProvider,
  BrazeProvider,
  APNBadgeProvider,
  TournamentLeftSurveyProvider,
  DynamicLinksProvider,
  TurnstileProvider,
];

/**
 * Wraps from the last provider to the first. For a list of A and B, it first makes B around the
 * children, then A around B, so A can't use B's context but B can use A's. The list must stay
 * outside of components, because an inline provider that is recreated in a render would be a new
 * component type and would remount the whole app.
 */
const NestedProviders = ({children}: {children: ReactNode}) =>
  PROVIDERS.reduceRight((inner, provider) => createElement(provider, null, inner), children);

/** Gives the app a dark background even where no screen is rendered, for example after an error. */
const rootStyle = {flex: 1, backgroundColor: theme.colors.theme.body};

type Services = {
  store: AppStore;
  /**
   * `flush` is handed to `LocaleProvider` as a bare function, so it must work without `this`.
   */
  persistor: Persistor;
};

/** Renders the app inside all of its providers. */
export function BaseProvider({store, persistor}: Services) {
  // Runs once per mount and doesn't wait for `PersistGate`, so neither call may depend on restored
  // state.
  useEffect(() => {
    // Both promises are left running, so each needs its own `catch`. A failure is logged and
    // doesn't stop the app.
    orientation.lockPortrait().catch(logger.warn);
    if (!isSettingEnabled('__IS_TEST_ENV__')) updates.fetchUpdate().catch(logger.warn);
  }, []);
  // The styled root view is outside `ErrorBoundary`, so it stays when the boundary replaces a
  // failed tree. Everything that reads saved state has to be inside `PersistGate`, or it would see
  // initial values.
  return (
    <SentryProvider>
      <GestureHandlerRootView style={rootStyle} {...layoutDirection.rootProps}>
        <ErrorBoundary>
          <Provider store={store}>
            <PersistGate persistor={persistor}>
              <LocaleProvider flushPendingWrites={persistor.flush}>
                <LocaleThemeProvider>
                  <KeyboardAvoidingRoot>
                    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
                      <NestedProviders>
                        <StatusBar style="light" />
                        <CurrentUserSocket />
                        <FoundMatchOpener />
                        <MatchAnnouncer />
                        <AlertProvider />
                        <BottomSheetModalProvider>
                          <AppContent />
                        </BottomSheetModalProvider>
                      </NestedProviders>
                    </SafeAreaProvider>
                  </KeyboardAvoidingRoot>
                </LocaleThemeProvider>
              </LocaleProvider>
            </PersistGate>
          </Provider>
        </ErrorBoundary>
      </GestureHandlerRootView>
    </SentryProvider>
  );
}
