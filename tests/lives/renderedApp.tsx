// The whole app as an iPhone draws it. Each start on a phone loads this file and all of the app anew.
import {CommonActions, StackActions} from '@react-navigation/native';
import {Alert} from 'react-native';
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

/** There is one picture on the phone. */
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

/** What a mark shows that says nothing: a chosen row, a switch that is on. */
const isSelected = ({accessibilityState, value}: Record<string, unknown>, view: RenderedView) => {
  const {selected, checked} = Object(accessibilityState);
  return isNativeView(view) && (selected || checked || value === true);
};

export function startApp(device: Device) {
  Object.assign(buildSettings, SETTINGS);
  // Players say yes to what the phone asks them, after a moment.
  Alert.alert = (_title, _text, buttons) =>
    void setTimeout(() => buttons?.at(-1)?.onPress?.(), 1000);
  installDevice(device);
  installPictureMocks(device);
  const screen = create(<InitProvider />, {unstable_isConcurrent: true} as never);
  const findViews = (
    ...by: Parameters<typeof findAllViews> extends [unknown, ...infer By] ? By : never
  ) => findAllViews(getRootView(screen), ...by);
  const findByName = (name: string) =>
    findViews((_, view) => getAccessibleName(view) === name, isHidden);
  const viewsWithLayout = new WeakSet<object>();
  /** The page that was pulled down last. */
  let refreshedPageKey: string | undefined;
  const store = (): AppStore => screen.root.findByType(Provider).props.store;
  /** Nothing opens before the player is let in. */
  const isSignedIn = () =>
    navigationRef.isReady() && navigationRef.getRootState()?.routes[0]?.name === 'App';
  const getCurrentRoute = () => (isSignedIn() ? navigationRef.getCurrentRoute() : undefined);
  /** The page in front. */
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

    /** Tells each new view how large it is: many draw nothing until they know. */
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

    /** The pages that are open, the one in front first. What has come by itself lies over the others. */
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

    /** What the screen in front says, and the bar below it. */
    getTexts(): string[] {
      const bar = findViews((_, {type}) => type === MatchmakingQueueBar).at(-1);
      const parts = [getPageView(), bar];
      const texts = parts.flatMap(part => findAllViews(part, isText, isText));
      const chosen = parts.flatMap(part => findAllViews(part, isSelected));
      const marks = chosen.map(view => `✓ ${getProps(view).accessibilityLabel ?? getText(view)}`);
      return [...texts.map(getText).filter(Boolean), ...marks];
    },

    /** The names of its tabs, that of the chosen one first. */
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

    /** Those of the words that stand somewhere on the screen, or name something there. */
    findVisible(names: string[]): string[] {
      const visibleNames = new Set<unknown>();
      findViews((_, view) => visibleNames.add(getAccessibleName(view)), isHidden);
      return names.filter(one => visibleNames.has(one));
    },

    /** Nobody waits for what comes of it: that takes time. Of several it is the last, or as picked. */
    pressButton(label: string, pick = (found: RenderedView[]) => found.at(-1)): boolean {
      const found = findByName(label);
      const switchView = found.find(view => 'onValueChange' in getProps(view));
      const button = switchView ?? pick(found);
      if (switchView) fireViewEvent(switchView, 'onValueChange', !getProps(switchView).value);
      else if (button) fireViewEvent(button, 'onPress');
      return Boolean(button);
    },

    /** Types into the fields of that name, or that ask for it, one after another. */
    typeText(name: string, ...texts: string[]): boolean {
      const isField = (props: Record<string, unknown>, view: RenderedView) =>
        view.type === 'TextInput' && [getAccessibleName(view), props.placeholder].includes(name);
      const inFront = findViews(isField, isHidden).slice(-texts.length);
      for (const [i, field] of inFront.entries()) fireViewEvent(field, 'onChangeText', texts[i]);
      return inFront.length > 0;
    },

    /** What stands in the field of that name, if there is one. */
    getFieldValue(name: string): string | undefined {
      const field = findByName(name).at(-1);
      return field && getProps(field).value;
    },

    /** Pulls the list in front down. */
    pullToRefresh(): void {
      const [list] = findAllViews(getPageView(), props => props.refreshControl);
      if (list) getProps(list).refreshControl.props.onRefresh();
      refreshedPageKey = getCurrentRoute()?.key;
    },

    isRefreshed: (): boolean =>
      refreshedPageKey !== undefined && getCurrentRoute()?.key === refreshedPageKey,

    /** Opens a page above the others, or with nothing below it but new tabs. */
    openPage({name, params}: Page, isAlone = false): boolean {
      if (!getCurrentRoute()) return false;
      const isTab = createOpenRouteAction(name).payload.routes[0]?.state.routes.length === 1;
      const action =
        isAlone || isTab ? createOpenRouteAction(name, params) : StackActions.push(name, params);
      navigationRef.dispatch(action as never);
      return true;
    },

    /** Whether there was a page to go back to. */
    goBack(): boolean {
      if (!isSignedIn() || !navigationRef.canGoBack()) return false;
      navigationRef.dispatch(CommonActions.goBack());
      return true;
    },
  };
}

export type RenderedApp = ReturnType<typeof startApp>;
