import {crashReporter} from '#/platform/crashReporter';
import {BaseProvider} from './BaseProvider';
import {startServices} from './startServices';

/** Everything that runs for the life of the process, and the view that shows it. */
export function startUp() {
  return {Root: crashReporter.wrapRoot(BaseProvider), services: startServices()};
}
