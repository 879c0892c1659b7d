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
import {wayTo} from '../wayTo';
import {type Device, moveInto} from './device';
import {SETTINGS} from './settings';
import {
  findAll,
  isCovered,
  isDrawn,
  nameOf,
  propsOf,
  textOf,
  touch,
  type View,
  wholeOf,
} from './views';

export interface Page {
  name: string;
  params?: object;
}

const LAYOUT = {
  nativeEvent: {layout: {x: 0, y: 0, width: 390, height: 800}},
  persist: () => undefined,
};

interface InnerRoute extends Page {
  state?: {index?: number; routes: InnerRoute[]};
}

const isText = (_: object, {type}: View) => type === 'Text';

/** There is one picture on the phone. */
function givePictures(device: Device): void {
  const path = '/picture.jpg';
  const picture = {path, uri: `file://${path}`, mime: 'image/jpeg', width: 800, height: 600};
  Object.assign(picturePicker, {pickPicture: async () => picture});
  Object.assign(fileTransfer, {
    async putFile({url, mimeType}: {url: string; mimeType: string}) {
      const headers = {'content-type': mimeType};
      const call = {method: 'PUT', url: new URL(url), headers, body: '"a picture"', timeout: 0};
      const answer = await device.ask(call);
      if (typeof answer === 'string' || answer.status >= 400) throw new Error('Not uploaded');
    },
  });
}

/** What a mark shows that says nothing: a chosen row, a switch that is on. */
const isChosen = ({accessibilityState, value}: Record<string, unknown>, view: View) => {
  const {selected, checked} = Object(accessibilityState);
  return isDrawn(view) && (selected || checked || value === true);
};

export function boot(device: Device) {
  Object.assign(buildSettings, SETTINGS);
  // Players say yes to what the phone asks them, after a moment.
  Alert.alert = (_title, _text, buttons) =>
    void setTimeout(() => buttons?.at(-1)?.onPress?.(), 1000);
  moveInto(device);
  givePictures(device);
  const screen = create(<InitProvider />, {unstable_isConcurrent: true} as never);
  const find = (...by: Parameters<typeof findAll> extends [unknown, ...infer By] ? By : never) =>
    findAll(wholeOf(screen), ...by);
  const named = (name: string) => find((_, view) => nameOf(view) === name, isCovered);
  const laidOut = new WeakSet<object>();
  /** The page that was pulled down last. */
  let pulled: string | undefined;
  const store = (): AppStore => screen.root.findByType(Provider).props.store;
  /** Nothing opens before the player is let in. */
  const isIn = () =>
    navigationRef.isReady() && navigationRef.getRootState()?.routes[0]?.name === 'App';
  const current = () => (isIn() ? navigationRef.getCurrentRoute() : undefined);
  /** The page in front. */
  const page = () => {
    const {key} = current() ?? {};
    return key ? find(props => props.route?.key === key)[0] : undefined;
  };
  const tabs = () =>
    findAll(page(), (props, view) => isDrawn(view) && props.accessibilityRole === 'tab');

  return {
    get store() {
      return store();
    },
    leave: () => screen.unmount(),
    signIn: (username: string, password: string) =>
      void store().dispatch(authWithPassword({...getOAuthClient(), username, password})),

    /** Tells each new view how large it is: many draw nothing until they know. */
    layOut(): boolean {
      const views = find(
        (props, view) => isDrawn(view) && props.onLayout && !laidOut.has(view.stateNode),
      );
      for (const view of views) {
        laidOut.add(view.stateNode);
        propsOf(view).onLayout(LAYOUT);
      }
      return views.length > 0;
    },

    /** The pages that are open, the one in front first. What has come by itself lies over the others. */
    pages(): Page[] {
      if (!isIn()) return [];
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
      current()?.name === name && JSON.stringify(current()?.params) === JSON.stringify(params),

    /** What the screen in front says, and the bar below it. */
    texts(): string[] {
      const bar = find((_, {type}) => type === MatchmakingQueueBar).at(-1);
      const parts = [page(), bar];
      const texts = parts.flatMap(part => findAll(part, isText, isText));
      const chosen = parts.flatMap(part => findAll(part, isChosen));
      const marks = chosen.map(view => `✓ ${propsOf(view).accessibilityLabel ?? textOf(view)}`);
      return [...texts.map(textOf).filter(Boolean), ...marks];
    },

    /** The names of its tabs, that of the chosen one first. */
    tabs(): string[] {
      const rank = (tab: View) => (isChosen(propsOf(tab), tab) ? 0 : 1);
      return tabs()
        .sort((a, b) => rank(a) - rank(b))
        .map(textOf);
    },

    choose(tab: string): void {
      const view = tabs().find(one => textOf(one) === tab);
      if (view) touch(view, 'onPress');
    },

    /** Those of the words that stand somewhere on the screen, or name something there. */
    among(words: string[]): string[] {
      const said = new Set<unknown>();
      find((_, view) => said.add(nameOf(view)), isCovered);
      return words.filter(one => said.has(one));
    },

    /** Nobody waits for what comes of it: that takes time. Of several it is the last, or as picked. */
    press(words: string, pick = (found: View[]) => found.at(-1)): boolean {
      const found = named(words);
      const turned = found.find(view => 'onValueChange' in propsOf(view));
      const pressed = turned ?? pick(found);
      if (turned) touch(turned, 'onValueChange', !propsOf(turned).value);
      else if (pressed) touch(pressed, 'onPress');
      return Boolean(pressed);
    },

    /** Types into the fields of that name, or that ask for it, one after another. */
    type(name: string, ...texts: string[]): boolean {
      const isField = (props: Record<string, unknown>, view: View) =>
        view.type === 'TextInput' && [nameOf(view), props.placeholder].includes(name);
      const inFront = find(isField, isCovered).slice(-texts.length);
      for (const [i, field] of inFront.entries()) touch(field, 'onChangeText', texts[i]);
      return inFront.length > 0;
    },

    /** What stands in the field of that name, if there is one. */
    typed(name: string): string | undefined {
      const field = named(name).at(-1);
      return field && propsOf(field).value;
    },

    /** Pulls the list in front down. */
    pull(): void {
      const [list] = findAll(page(), props => props.refreshControl);
      if (list) propsOf(list).refreshControl.props.onRefresh();
      pulled = current()?.key;
    },

    isPulled: (): boolean => pulled !== undefined && current()?.key === pulled,

    /** Opens a page above the others, or with nothing below it but new tabs. */
    open({name, params}: Page, isAlone = false): boolean {
      if (!current()) return false;
      const isTab = wayTo(name).payload.routes[0]?.state.routes.length === 1;
      const action = isAlone || isTab ? wayTo(name, params) : StackActions.push(name, params);
      navigationRef.dispatch(action as never);
      return true;
    },

    /** Whether there was a page to go back to. */
    goBack(): boolean {
      if (!isIn() || !navigationRef.canGoBack()) return false;
      navigationRef.dispatch(CommonActions.goBack());
      return true;
    },
  };
}

export type Drawn = ReturnType<typeof boot>;
