import {Component, type ComponentType} from 'react';
import type {BoundaryProps, CrashDetails, CrashReporterOptions} from './crashReporter';
import {recordForTests} from './recorder.web';

export type {CrashDetails, CrashReporterOptions};

class Boundary extends Component<BoundaryProps, {hasFailed: boolean}> {
  static getDerivedStateFromError = () => ({hasFailed: true});
  override state = {hasFailed: false};
  override componentDidCatch = (error: Error) => crashReporter.capture(error, {});
  override render = () => (this.state.hasFailed ? this.props.fallback : this.props.children);
}

export const crashReporter = {
  Boundary,
  start({release}: CrashReporterOptions): void {
    recordForTests('crash-reporter-started', {release});
  },
  capture(error: Error | string, details: CrashDetails): void {
    recordForTests('crash-reports', {message: String(error), ...details});
  },
  crashNatively: (): void => recordForTests('crash-reports', {message: 'Native crash'}),
  trackNavigation(_container: unknown): void {},
  wrapRoot: <P extends Record<string, unknown>>(root: ComponentType<P>): ComponentType<P> => root,
};
