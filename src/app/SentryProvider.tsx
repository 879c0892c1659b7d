import type {ReactNode} from 'react';
import {crashReporter} from '#/platform/crashReporter';
import {ErrorBoundary} from '#/ui/ErrorBoundary';

/** Reports what no other boundary has caught, and gives the views a second chance. */
export const SentryProvider = ({children}: {children: ReactNode}) => (
  <crashReporter.Boundary fallback={<ErrorBoundary>{children}</ErrorBoundary>}>
    {children}
  </crashReporter.Boundary>
);
