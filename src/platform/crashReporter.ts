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

export const crashReporter = {
  start({dsn, release, distribution}: CrashReporterOptions): void {
    Sentry.init({
      dsn,
      release,
      dist: distribution,
      enableAutoSessionTracking: true,
      tracesSampleRate: 0.0005,
      // Console lines can hold whole records of players, addresses of calls can hold codes: neither
      // goes into a trace or a trail.
      integrations: [
        navigationIntegration,
        Sentry.reactNativeTracingIntegration({traceXHR: false}),
      ],
      beforeBreadcrumb: breadcrumb =>
        ['console', 'xhr', 'fetch', 'http'].includes(breadcrumb.category ?? '') ? null : breadcrumb,
    });
  },
  capture(subject: Error | string, {level, tags, extra}: CrashDetails): void {
    const details = {level, tags, extra};
    if (typeof subject === 'string') Sentry.captureMessage(subject, details);
    else Sentry.captureException(subject, details);
  },
  /** Reports the errors of the views inside it. */
  Boundary: Sentry.ErrorBoundary as ComponentType<BoundaryProps>,
  followNavigation: (container: unknown): void =>
    navigationIntegration.registerNavigationContainer(container),
  wrapRoot: <P extends Record<string, unknown>>(root: ComponentType<P>): ComponentType<P> =>
    Sentry.wrap(root),
};
