import type {ReactNode} from 'react';
import {crashReporter} from '#/platform/crashReporter';
import {ErrorBoundary} from '#/ui/ErrorBoundary';

/** Reports errors that no other error boundary caught, then tries to render the app once more. */
export const SentryProvider = ({children}: {children: ReactNode}) => (
  <crashReporter.Boundary fallback={<ErrorBoundary>{children}</ErrorBoundary>}>
    {children}
  </crashReporter.Boundary>
);
