// The whole app as an iPhone draws it. Each start on a phone loads this file and all of the app anew.
import {CommonActions, StackActions} from '@react-navigation/native';
import {act, fireEvent, render, screen} from '@testing-library/react-native/pure';
import {Alert} from 'react-native';
import {Provider} from 'react-redux';
import type {ReactTestInstance} from 'react-test-renderer';
import type {AppStore} from '#/app/createAppStore';
import {InitProvider} from '#/app/InitProvider';
import {oauthClient} from '#/auth/oauthClient';
import {authWithPassword} from '#/auth/tokens/actions';
import {MatchmakingQueueBar} from '#/matchmaking/queueBar/MatchmakingQueueBar';
import {navigationRef} from '#/navigation/navigationService';
import {buildSettings} from '#/platform/buildSettings';
import * as fileTransfer from '#/platform/fileTransfer';
import * as picturePicker from '#/platform/picturePicker';
import {wayTo} from '../wayTo';
import {type Device, moveInto} from './device';
import {SETTINGS} from './settings';

export interface Page {
  name: string;
  params?: object;
}

const LAYOUT = {
  nativeEvent: {layout: {x: 0, y: 0, width: 390, height: 800}},
  persist: () => undefined,
};

interface Host {
  props: Record<string, unknown>;
  children: (Host | string)[] | null;
}

interface InnerRoute extends Page {
  state?: {index?: number; routes: InnerRoute[]};
}

const textOf = (node: ReactTestInstance | string): string =>
  typeof node === 'string' ? node : node.children.map(textOf).join('');

/** What a button's label may end with: how many have pressed it. */
const AMOUNT = /, [\d,]+$/;
const labelOf = (words: string) =>
  new RegExp(`^${words.replace(/\W/g, '\\$&')}(${AMOUNT.source})?$`);

function find(words: string): ReactTestInstance[] {
  const texts = screen.queryAllByText(words);
  return texts.length ? texts : screen.queryAllByLabelText(labelOf(words));
}

const isText = ({type}: ReactTestInstance) => (type as unknown) === 'Text';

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
const isChosen = ({type, props}: ReactTestInstance) =>
  typeof type === 'string' &&
  Boolean(
    props.accessibilityState?.selected || props.accessibilityState?.checked || props.value === true,
  );

export function boot(device: Device) {
  Object.assign(buildSettings, SETTINGS);
  // Players say yes to what the phone asks them, after a moment.
  Alert.alert = (_title, _text, buttons) =>
    void setTimeout(() => act(() => buttons?.at(-1)?.onPress?.()), 1000);
  moveInto(device);
  givePictures(device);
  render(<InitProvider />);
  const laidOut = new WeakSet<object>();
  const store = (): AppStore => screen.UNSAFE_root.findByType(Provider).props.store;
  /** Nothing opens before the player is let in. */
  const isIn = () =>
    navigationRef.isReady() && navigationRef.getRootState()?.routes[0]?.name === 'App';
  const current = () => (isIn() ? navigationRef.getCurrentRoute() : undefined);
  /** The page in front. */
  const page = () => {
    const {key} = current() ?? {};
    return screen.UNSAFE_root.findAll(view => Boolean(key) && view.props.route?.key === key)[0];
  };
  const tabs = () =>
    page()?.findAll(
      view => typeof view.type === 'string' && view.props.accessibilityRole === 'tab',
    ) ?? [];

  return {
    get store() {
      return store();
    },
    leave: () => screen.unmount(),
    signIn: (username: string, password: string) =>
      void store().dispatch(authWithPassword({...oauthClient(), username, password})),

    /** Tells each new view how large it is: many draw nothing until they know. */
    layOut(): boolean {
      const views = screen.UNSAFE_root.findAll(
        view => typeof view.type === 'string' && Boolean(view.props.onLayout) && !laidOut.has(view),
      );
      act(() => {
        for (const view of views) {
          laidOut.add(view);
          view.props.onLayout(LAYOUT);
        }
      });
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
      const bar = screen.UNSAFE_root.findAllByType(MatchmakingQueueBar).at(-1);
      const parts = [page(), bar];
      const texts = parts.flatMap(part => part?.findAll(isText, {deep: false}) ?? []);
      const chosen = parts.flatMap(part => part?.findAll(isChosen) ?? []);
      const marks = chosen.map(view => `✓ ${view.props.accessibilityLabel ?? textOf(view)}`);
      return [...texts.map(textOf).filter(Boolean), ...marks];
    },

    /** The names of its tabs, that of the chosen one first. */
    tabs(): string[] {
      return [...tabs()].sort((a, b) => +isChosen(b) - +isChosen(a)).map(textOf);
    },

    choose(tab: string): void {
      const view = tabs().find(one => textOf(one) === tab);
      if (view) fireEvent.press(view);
    },

    /** Those of the words that stand somewhere on the screen, or name something there. */
    among(words: string[]): string[] {
      const said = new Set<unknown>();
      const read = (view: Host | string) => {
        if (typeof view === 'string') return void said.add(view);
        const label = view.props['aria-label'] ?? view.props.accessibilityLabel;
        said.add(typeof label === 'string' ? label.replace(AMOUNT, '') : undefined);
        for (const child of view.children ?? []) read(child);
      };
      for (const view of [screen.toJSON() ?? []].flat()) read(view as Host);
      return words.filter(one => said.has(one));
    },

    /** Nobody waits for what comes of it: that takes time. Of several it is the last, or as picked. */
    press(words: string, pick = (found: ReactTestInstance[]) => found.at(-1)): boolean {
      const found = pick(find(words));
      const turned = screen.queryAllByLabelText(words).find(({props}) => 'onValueChange' in props);
      if (turned) fireEvent(turned, 'valueChange', !turned.props.value);
      else if (found) fireEvent.press(found);
      return Boolean(found);
    },

    /** Types into the fields of that name, or that ask for it, one after another. */
    type(name: string, ...texts: string[]): boolean {
      const named = screen.queryAllByLabelText(name);
      const fields = named.length ? named : screen.queryAllByPlaceholderText(name);
      const inFront = fields.slice(-texts.length);
      for (const [i, field] of inFront.entries()) fireEvent.changeText(field, texts[i]);
      return inFront.length > 0;
    },

    /** What stands in the field of that name, if there is one. */
    typed: (name: string): string | undefined =>
      screen.queryAllByLabelText(name).at(-1)?.props.value,

    /** Pulls the list in front down. */
    pull(): void {
      const list = page()?.findAll(view => view.props.refreshControl)[0];
      act(() => list?.props.refreshControl.props.onRefresh());
    },

    /** Opens a page above the others, or with nothing below it but new tabs. */
    open({name, params}: Page, isAlone = false): boolean {
      if (!current()) return false;
      const isTab = wayTo(name).payload.routes[0]?.state.routes.length === 1;
      const action = isAlone || isTab ? wayTo(name, params) : StackActions.push(name, params);
      act(() => navigationRef.dispatch(action as never));
      return true;
    },

    /** Whether there was a page to go back to. */
    goBack(): boolean {
      if (!isIn() || !navigationRef.canGoBack()) return false;
      act(() => navigationRef.dispatch(CommonActions.goBack()));
      return true;
    },
  };
}

export type Drawn = ReturnType<typeof boot>;
