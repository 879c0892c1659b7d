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
  /** Drawn in the place of views that fail. */
  fallback: ReactElement;
  children: ReactNode;
}

const navigationIntegration = Sentry.reactNavigationIntegration();

/**
 * Console lines can hold whole records of players, addresses of calls can hold codes: neither goes
 * into a trace or a trail.
 */
const isConfidential = ({category = ''}: Sentry.Breadcrumb): boolean =>
  ['console', 'xhr', 'fetch', 'http'].includes(category);

/** Keeps the part of the SDK that is native to iPhones from noting calls by itself. */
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
      // The native part's own trail has joined the report by now.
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
  /** Reports the errors of the views inside it. */
  Boundary: Sentry.ErrorBoundary as ComponentType<BoundaryProps>,
  crashNatively: (): void => Sentry.nativeCrash(),
  trackNavigation: (container: unknown): void =>
    navigationIntegration.registerNavigationContainer(container),
  wrapRoot: <P extends Record<string, unknown>>(root: ComponentType<P>): ComponentType<P> =>
    Sentry.wrap(root),
};
