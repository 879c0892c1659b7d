import * as Sentry from '@sentry/react-native';
import type {ComponentType, ReactElement, ReactNode} from 'react';

export interface CrashDetails {
  level?: 'fatal' | 'error' | 'warning' | 'info' | 'debug';
  tags?: Record<string, string | number | undefined>;
  extra?: Record<string, unknown>;
}

export interface CrashReporterOptions {
  dsn: string;
  release: string;
  distribution?: string;
}

export interface BoundaryProps {
  /** Shown instead of the children if one of them throws while rendering. */
  fallback: ReactElement;
  children: ReactNode;
}

const navigationIntegration = Sentry.reactNavigationIntegration();

/**
 * Whether a breadcrumb can contain private data and must not be sent. Console output can contain
 * player data, and request URLs can contain invite codes.
 */
const isConfidential = ({category = ''}: Sentry.Breadcrumb): boolean =>
  ['console', 'xhr', 'fetch', 'http'].includes(category);

/**
 * Keeps the native iOS SDK from recording requests, because their URLs can contain invite codes.
 */
const DISABLE_NETWORK_TRACKING = {enableNetworkTracking: false, enableNetworkBreadcrumbs: false};

export const crashReporter = {
  start({dsn, release, distribution}: CrashReporterOptions): void {
    Sentry.init({
      dsn,
      release,
      dist: distribution,
      enableAutoSessionTracking: true,
      tracesSampleRate: 0.0005,
      ...DISABLE_NETWORK_TRACKING,
      integrations: [
        navigationIntegration,
        Sentry.reactNativeTracingIntegration({traceXHR: false}),
      ],
      beforeBreadcrumb: breadcrumb => (isConfidential(breadcrumb) ? null : breadcrumb),
      // Filter again, because `beforeBreadcrumb` isn't called for breadcrumbs of the native SDK.
      beforeSend: event => ({
        ...event,
        breadcrumbs: event.breadcrumbs?.filter(breadcrumb => !isConfidential(breadcrumb)),
      }),
    });
  },
  capture(error: Error | string, {level, tags, extra}: CrashDetails): void {
    const details = {level, tags, extra};
    if (typeof error === 'string') Sentry.captureMessage(error, details);
    else Sentry.captureException(error, details);
  },
  /** Reports rendering errors of its children. */
  Boundary: Sentry.ErrorBoundary as ComponentType<BoundaryProps>,
  crashNatively: (): void => Sentry.nativeCrash(),
  trackNavigation: (container: unknown): void =>
    navigationIntegration.registerNavigationContainer(container),
  /**
   * Adds touches and the duration of the app's start to the reports. Returns the root component
   * unchanged if `start` wasn't called, because the SDK would then log a warning at each start.
   */
  wrapRoot: <P extends Record<string, unknown>>(root: ComponentType<P>): ComponentType<P> =>
    Sentry.getClient() ? Sentry.wrap(root) : root,
};
