import {TABS} from '#/navigation/routes/routeTable';

/** The action after which the signed-in app holds new tabs, one route, and nothing else but `below`. */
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
