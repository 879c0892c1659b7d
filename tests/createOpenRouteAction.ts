import {TABS} from '#/navigation/routes/routeTable';

/**
 * Creates an action that opens a route in the signed-in app and closes all other screens. Below the
 * route, only new tabs and `screensBelow` remain.
 */
export function createOpenRouteAction(
  name: string,
  params?: object,
  screensBelow: {name: string; params?: object}[] = [],
) {
  const [tab] = TABS.find(([, ...roots]) => roots.some(root => root === name)) ?? [];
  const routes = tab
    ? [{name: 'TabBar', params: {screen: tab, params: {screen: name, params}}}]
    : [{name: 'TabBar'}, ...screensBelow, {name, params}];
  return {type: 'RESET', payload: {routes: [{name: 'App', state: {routes}}]}};
}
