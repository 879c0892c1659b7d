import {readFileSync} from 'node:fs';
import {format, parseEnv} from 'node:util';
import {act, fireEvent, render, screen} from '@testing-library/react-native/pure';
import {DeviceEventEmitter} from 'react-native';
import {InitProvider} from '#/app/InitProvider';
import {navigationRef} from '#/navigation/navigationService';
import {buildSettings} from '#/platform/buildSettings';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {secureStorage} from '#/platform/secureStorage';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import {GAMES, TEAMS} from '#sandbox/world/story';
import {comesTrue} from '../patience';
import type {Visit, Words} from '../visit';
import {wayTo} from '../wayTo';
import {clockTakers, type Drawn, touchFaults, viewFaults} from './views';
import {workletFaults} from './worklets';

const PATIENCE_MS = 30_000;
const TURN_MS = 25;
/** A screen whose calls never end, or that draws for ever, is looked at all the same. */
const MAX_TURNS = 40;

let sandbox: Sandbox;
const faults = new Set<string>();
const laidOut = new WeakSet<object>();

/** Tells each new view that asks how large it is: many draw nothing until they know. */
function layOut(): boolean {
  const views = screen.UNSAFE_root.findAll(
    (view: {type: unknown; props: {onLayout?: unknown}}) =>
      typeof view.type === 'string' && !!view.props.onLayout && !laidOut.has(view),
  );
  const layout = {x: 0, y: 0, width: 390, height: 400};
  act(() => {
    for (const view of views) {
      laidOut.add(view);
      view.props.onLayout({nativeEvent: {layout}, persist() {}});
    }
  });
  return views.length > 0;
}

const drawn = () => [screen.toJSON() ?? []].flat() as Drawn[];

/** Notes the faults of what is drawn now. Tells whether there were new views to lay out. */
function inspect(): boolean {
  const found = drawn().flatMap(view => [...viewFaults(view), ...touchFaults(view)]);
  for (const fault of [...found, ...workletFaults()]) faults.add(fault);
  return layOut();
}

/** Looks at every state on the way, placeholders too. */
async function find(words: Words) {
  const look = () =>
    screen.queryAllByText(words).at(-1) ?? screen.queryAllByLabelText(words).at(-1);
  const isThere = () => {
    inspect();
    return look();
  };
  const found = (await comesTrue(isThere, PATIENCE_MS, TURN_MS)) && look();
  if (found) return found;
  const texts = screen.queryAllByText(/./).map(({children}) => children.filter(isText).join(''));
  throw new Error([`Nothing reads ${words} among: ${texts.join(' | ')}`, ...faults].join('\n'));
}

const isText = (child: unknown) => typeof child === 'string';

/** Until a turn brings neither a call nor a view to lay out. */
async function settle(): Promise<void> {
  for (let turn = 0, calls = -1; turn < MAX_TURNS; turn++) {
    await new Promise(resolve => setTimeout(resolve, TURN_MS));
    if (!inspect() && calls === sandbox.control.calls.length) return;
    calls = sandbox.control.calls.length;
  }
}

beforeAll(async () => {
  for (const level of ['error', 'warn'] as const) {
    jest.spyOn(console, level).mockImplementation((...values) => {
      faults.add(`The log says: ${format(...values).slice(0, 1500)}`);
    });
  }
  sandbox = await startSandbox();
  const example = readFileSync('.env.example', 'utf8');
  Object.assign(
    buildSettings,
    parseEnv(example.replaceAll('localhost:4600', new URL(sandbox.url).host)),
  );
  const {world} = sandbox;
  await secureStorage.set('refresh_token', world.logins.grant(world.demoPlayer.id).refresh_token);
  await keyValueStorage.set('currentGame', JSON.stringify({entity: {currentGame: GAMES.siege.id}}));
  // The app goes on by itself here, as on a phone.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  render(<InitProvider />);
  await find('Menu');
});

afterAll(async () => {
  // Whatever the app has under way ends with its login.
  appStore().dispatch({type: 'UNAUTH'});
  screen.unmount();
  await sandbox.close();
});

const current = () => navigationRef.current?.getCurrentRoute()?.name;
const appStore = () => screen.UNSAFE_root.findByType(require('react-redux').Provider).props.store;

const tap = (detail: object) => dispatchEvent(new CustomEvent('tappednotification', {detail}));
const comesTo = (route: string) => comesTrue(() => current() === route, PATIENCE_MS);

/**
 * Mounts the root anew in the living app, as a phone does after a change of the font size, before it
 * takes down the old one or after. Notifications are tapped just before and meanwhile. Gives what a
 * phone would refuse.
 */
export async function remount(isOldRootLate: boolean): Promise<string[]> {
  const {unmount} = screen;
  const store = appStore();
  tap({category: 'user_friendship_request', user_id: sandbox.world.demoPlayer.id});
  if (!isOldRootLate) unmount();
  render(<InitProvider />);
  tap({category: 'user_team_invite', team_id: TEAMS.fiveAlive.id});
  expect(await comesTo('Team')).toBe(true);
  if (isOldRootLate) unmount();
  await settle();
  expect([current(), appStore() === store]).toEqual(['Team', true]);
  act(() => navigationRef.goBack());
  expect(await comesTo('User')).toBe(true);
  return [...faults];
}

/** Presses Android's back button, and gives the route that the player comes to. */
export async function routeBehind(route: string): Promise<string | undefined> {
  expect(await comesTo(route)).toBe(true);
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  await settle();
  return current();
}

/** Opens a route in the real app, and gives what a phone would have refused on the way. */
export async function faultsOf(route: string, visit: Visit): Promise<string[]> {
  try {
    // Also waits for what is loaded on use.
    await act(async () =>
      navigationRef.dispatch(wayTo(route, visit.params?.(sandbox), visit.below)),
    );
    await settle();
    if (visit.shows) await find(visit.shows);
    for (const [pressed, shown] of visit.presses ?? []) {
      fireEvent.press(await find(pressed));
      await find(shown);
    }
    await settle();
    const takers = drawn().reduce((count, view) => count + clockTakers(view), 0);
    if (takers > 1) faults.add(`${takers} views would scroll up at a tap on the clock`);
    return [...faults];
  } finally {
    visit.leave?.(sandbox);
    faults.clear();
  }
}
