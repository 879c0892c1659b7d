import type {RouteName, TabRootName} from './routeTable';

let registered: ReadonlySet<string> = new Set();

/** Tells the shell which routes have a screen. */
export function registerRoutes(names: readonly string[]): void {
  registered = new Set(names);
}

/** Whether a route leads somewhere. What would lead nowhere is not offered. */
export function isRegistered(name: RouteName | TabRootName): boolean {
  return registered.has(name);
}
