// The whole app, rendered as on an iPhone. Each start on a simulated phone loads this file and all
// modules of the app again.
import {CommonActions, StackActions} from '@react-navigation/native';
import {Alert, View} from 'react-native';
import {Provider} from 'react-redux';
import {create} from 'react-test-renderer';
import type {AppStore} from '#/app/createAppStore';
import {InitProvider} from '#/app/InitProvider';
import {getOAuthClient} from '#/auth/oauthClient';
import {authWithPassword} from '#/auth/tokens/actions';
import {MatchmakingQueueBar} from '#/matchmaking/queueBar/MatchmakingQueueBar';
import {navigationRef} from '#/navigation/navigationService';
import {buildSettings} from '#/platform/buildSettings';
import * as fileTransfer from '#/platform/fileTransfer';
import * as interactiveAnimation from '#/platform/InteractiveAnimation';
import * as picturePicker from '#/platform/picturePicker';
import {createOpenRouteAction} from '../createOpenRouteAction';
import {type Device, installDevice} from './device';
import {SETTINGS} from './settings';
import {
  findAllViews,
  fireViewEvent,
  getAccessibleName,
  getProps,
  getRootView,
  getText,
  isHidden,
  isNativeView,
  type RenderedView,
} from './views';

export interface Page {
  name: string;
  params?: object;
}

const LAYOUT_EVENT = {
  nativeEvent: {layout: {x: 0, y: 0, width: 390, height: 800}},
  persist: () => undefined,
};

interface InnerRoute extends Page {
  state?: {index?: number; routes: InnerRoute[]};
}

const isText = (_: object, {type}: RenderedView) => type === 'Text';

/** Lets the player pick and upload a picture without the phone's native modules. */
function installPictureMocks(device: Device): void {
  const path = '/picture.jpg';
  const picture = {path, uri: `file://${path}`, mime: 'image/jpeg', width: 800, height: 600};
  Object.assign(picturePicker, {pickPicture: async () => picture});
  Object.assign(fileTransfer, {
    async putFile({url, mimeType}: {url: string; mimeType: string}) {
      const headers = {'content-type': mimeType};
      const call = {method: 'PUT', url: new URL(url), headers, body: '"a picture"', timeout: 0};
      const answer = await device.sendRequest(call);
      if (typeof answer === 'string' || answer.status >= 400) throw new Error('Not uploaded');
    },
  });
}

/** Whether a view is selected or switched on. The texts on the screen don't show this. */
const isSelected = ({accessibilityState, value}: Record<string, unknown>, view: RenderedView) => {
  const {selected, checked} = Object(accessibilityState);
  return isNativeView(view) && (selected || checked || value === true);
};

export function startApp(device: Device) {
  Object.assign(buildSettings, SETTINGS);
  // Confirm every system dialog after a second.
  Alert.alert = (_title, _text, buttons) =>
    void setTimeout(() => buttons?.at(-1)?.onPress?.(), 1000);
  installDevice(device);
  installPictureMocks(device);
  Object.assign(interactiveAnimation, {InteractiveAnimation: View});
  const screen = create(<InitProvider />, {unstable_isConcurrent: true} as never);
  const findViews = (
    ...by: Parameters<typeof findAllViews> extends [unknown, ...infer By] ? By : never
  ) => findAllViews(getRootView(screen), ...by);
  const findByName = (name: string) =>
    findViews((_, view) => getAccessibleName(view) === name, isHidden);
  const viewsWithLayout = new WeakSet<object>();
  /** The key of the page on which the player has last pulled to refresh. */
  let refreshedPageKey: string | undefined;
  const store = (): AppStore => screen.root.findByType(Provider).props.store;
  /** Whether the player is signed in and the app can open pages. */
  const isSignedIn = () =>
    navigationRef.isReady() && navigationRef.getRootState()?.routes[0]?.name === 'App';
  const getCurrentRoute = () => (isSignedIn() ? navigationRef.getCurrentRoute() : undefined);
  const getPageView = () => {
    const {key} = getCurrentRoute() ?? {};
    return key ? findViews(props => props.route?.key === key)[0] : undefined;
  };
  const getTabViews = () =>
    findAllViews(
      getPageView(),
      (props, view) => isNativeView(view) && props.accessibilityRole === 'tab',
    );

  return {
    get store() {
      return store();
    },
    unmount: () => screen.unmount(),
    signIn: (username: string, password: string) =>
      void store().dispatch(authWithPassword({...getOAuthClient(), username, password})),

    /** Reports a size to new views, because many views render nothing until they have one. */
    triggerLayout(): boolean {
      const views = findViews(
        (props, view) =>
          isNativeView(view) && props.onLayout && !viewsWithLayout.has(view.stateNode),
      );
      for (const view of views) {
        viewsWithLayout.add(view.stateNode);
        getProps(view).onLayout(LAYOUT_EVENT);
      }
      return views.length > 0;
    },

    /** Returns all open pages, starting with the visible page. */
    getPages(): Page[] {
      if (!isSignedIn()) return [];
      const stacks = (navigationRef.getRootState()?.routes ?? []) as InnerRoute[];
      const routes = stacks
        .flatMap(({state}) => state?.routes ?? [])
        .map(route => {
          let inside = route;
          while (inside.state) inside = inside.state.routes[inside.state.index ?? 0] ?? inside;
          return inside;
        });
      return routes.map(({name, params}) => ({name, params})).reverse();
    },

    isInFront: ({name, params}: Page): boolean =>
      getCurrentRoute()?.name === name &&
      JSON.stringify(getCurrentRoute()?.params) === JSON.stringify(params),

    /** Returns all texts on the visible page and in the queue bar. */
    getTexts(): string[] {
      const bar = findViews((_, {type}) => type === MatchmakingQueueBar).at(-1);
      const parts = [getPageView(), bar];
      const texts = parts.flatMap(part => findAllViews(part, isText, isText));
      const chosen = parts.flatMap(part => findAllViews(part, isSelected));
      const marks = chosen.map(view => `✓ ${getProps(view).accessibilityLabel ?? getText(view)}`);
      return [...texts.map(getText).filter(Boolean), ...marks];
    },

    /** Returns the names of the page's tabs, starting with the selected tab. */
    getTabNames(): string[] {
      const getRank = (tab: RenderedView) => (isSelected(getProps(tab), tab) ? 0 : 1);
      return getTabViews()
        .sort((a, b) => getRank(a) - getRank(b))
        .map(getText);
    },

    chooseTab(tab: string): void {
      const view = getTabViews().find(one => getText(one) === tab);
      if (view) fireViewEvent(view, 'onPress');
    },

    /** Returns those of the given names that are visible as texts or accessibility labels. */
    findVisible(names: string[]): string[] {
      const visibleNames = new Set<unknown>();
      findViews((_, view) => visibleNames.add(getAccessibleName(view)), isHidden);
      return names.filter(one => visibleNames.has(one));
    },

    /**
     * Presses a button or switch without waiting for the result. If there are several with this
     * label, `pick` chooses one; the default is the last.
     */
    pressButton(label: string, pick = (found: RenderedView[]) => found.at(-1)): boolean {
      const found = findByName(label);
      const switchView = found.find(view => 'onValueChange' in getProps(view));
      const button = switchView ?? pick(found);
      if (switchView) fireViewEvent(switchView, 'onValueChange', !getProps(switchView).value);
      else if (button) fireViewEvent(button, 'onPress');
      return Boolean(button);
    },

    /** Types texts into the fields with this label or placeholder, one text per field. */
    typeText(name: string, ...texts: string[]): boolean {
      const isField = (props: Record<string, unknown>, view: RenderedView) =>
        view.type === 'TextInput' && [getAccessibleName(view), props.placeholder].includes(name);
      const inFront = findViews(isField, isHidden).slice(-texts.length);
      for (const [i, field] of inFront.entries()) fireViewEvent(field, 'onChangeText', texts[i]);
      return inFront.length > 0;
    },

    /** Returns the content of the field with this label, or undefined if there is no such field. */
    getFieldValue(name: string): string | undefined {
      const field = findByName(name).at(-1);
      return field && getProps(field).value;
    },

    pullToRefresh(): void {
      const [list] = findAllViews(getPageView(), props => props.refreshControl);
      if (list) getProps(list).refreshControl.props.onRefresh();
      refreshedPageKey = getCurrentRoute()?.key;
    },

    isRefreshed: (): boolean =>
      refreshedPageKey !== undefined && getCurrentRoute()?.key === refreshedPageKey,

    /** Opens a page above the current pages, or above new tabs only if `isAlone` is set. */
    openPage({name, params}: Page, isAlone = false): boolean {
      if (!getCurrentRoute()) return false;
      const isTab = createOpenRouteAction(name).payload.routes[0]?.state.routes.length === 1;
      const action =
        isAlone || isTab ? createOpenRouteAction(name, params) : StackActions.push(name, params);
      navigationRef.dispatch(action as never);
      return true;
    },

    /** Goes back to the previous page. Returns false if there is none. */
    goBack(): boolean {
      if (!isSignedIn() || !navigationRef.canGoBack()) return false;
      navigationRef.dispatch(CommonActions.goBack());
      return true;
    },
  };
}

export type RenderedApp = ReturnType<typeof startApp>;
