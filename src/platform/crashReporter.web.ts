import type {ComponentType} from 'react';
import type {CrashDetails, CrashReporterOptions} from './crashReporter';
import {record} from './recorder.web';

export type {CrashDetails, CrashReporterOptions};

export const crashReporter = {
  start({release}: CrashReporterOptions): void {
    record('crash-reporter-started', {release});
  },
  capture(subject: Error | string, details: CrashDetails): void {
    record('crash-reports', {message: String(subject), ...details});
  },
  followNavigation(_container: unknown): void {},
  wrapRoot: <P extends Record<string, unknown>>(root: ComponentType<P>): ComponentType<P> => root,
};
