import {readFileSync} from 'node:fs';
import {format, isDeepStrictEqual, parseEnv} from 'node:util';
import {act, fireEvent, render, screen} from '@testing-library/react-native/pure';
import {Settings} from 'luxon';
import {DeviceEventEmitter} from 'react-native';
import {InitProvider} from '#/app/InitProvider';
import {navigationRef} from '#/navigation/navigationService';
import {buildSettings} from '#/platform/buildSettings';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {secureStorage} from '#/platform/secureStorage';
import Toast from '#/ui/feedback/Toast';
import {HiddenBehindSheets} from '#/ui/sheets/HiddenBehindSheets';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import {GAMES, TEAMS} from '#sandbox/world/story';
import {World} from '#sandbox/world/world';
import {createOpenRouteAction} from '../createOpenRouteAction';
import {
  findAllViews,
  fireViewEvent,
  getProps,
  getRootView,
  isHidden,
  isNativeView,
  type RenderedView,
} from '../lives/views';
import {pause} from '../pause';
import type {TextMatch, Visit} from '../visit';
import {waitUntilTrue} from '../waitUntilTrue';
import {hasPendingRequests} from './network';
import {createOutline, omitUnchangedLines} from './outline';
import {
  countScrollToTopViews,
  findLabelFaults,
  findTouchFaults,
  findViewFaults,
  type NativeView,
} from './views';
import {findWorkletFaults} from './worklets';

/** The time of all visits, because the outlines contain dates and remaining times. */
const mockNow = Date.UTC(2027, 0, 20, 11);
jest.mock('#/core/time/clock', () => ({clientTimeNow: () => mockNow}));
Settings.now = () => mockNow;

const TIMEOUT_MS = 30_000;
const POLL_INTERVAL_MS = 25;
/** How many turns to wait for a screen that never stops sending requests or rendering. */
const MAX_TURNS = 80;

let sandbox: Sandbox;
const faults = new Set<string>();
const viewsWithLayout = new WeakSet<object>();

const isScrollView = ({type}: RenderedView) => type === 'RCTScrollView';
const getRoot = () => getRootView({root: screen.UNSAFE_root});

/** Reports a size to new views, because many views render nothing until they know their size. */
function triggerLayout(): boolean {
  const views = findAllViews(
    getRoot(),
    (props, view) =>
      isNativeView(view) &&
      (props.onLayout || (isScrollView(view) && props.onContentSizeChange)) &&
      !viewsWithLayout.has(view.stateNode),
  );
  const layout = {x: 0, y: 0, width: 390, height: 400};
  act(() => {
    for (const view of views) {
      viewsWithLayout.add(view.stateNode);
      const {onLayout, onContentSizeChange} = getProps(view);
      onLayout?.({nativeEvent: {layout}, persist() {}});
      if (isScrollView(view)) onContentSizeChange?.(layout.width, layout.height);
    }
  });
  return views.length > 0;
}

const getNativeViews = () => [screen.toJSON() ?? []].flat() as NativeView[];

/** Records the faults of all rendered views. */
function collectFaults(): void {
  const found = getNativeViews().flatMap(view => [
    ...findViewFaults(view),
    ...findTouchFaults(view),
    ...findLabelFaults(view),
  ]);
  for (const fault of [...found, ...findWorkletFaults()]) faults.add(fault);
}

/** Waits for a text or label. Checks every state until then, including loading placeholders. */
async function waitForElement(text: TextMatch) {
  const queryElement = () =>
    screen.queryAllByText(text).at(-1) ?? screen.queryAllByLabelText(text).at(-1);
  const isFound = () => {
    collectFaults();
    triggerLayout();
    return queryElement();
  };
  const element = (await waitUntilTrue(isFound, TIMEOUT_MS, POLL_INTERVAL_MS)) && queryElement();
  if (element) return element;
  const texts = screen.queryAllByText(/./).map(({children}) => children.filter(isText).join(''));
  throw new Error(
    [`No text or label matches ${text}. Visible texts: ${texts.join(' | ')}`, ...faults].join('\n'),
  );
}

const isText = (child: unknown) => typeof child === 'string';

function getOutline(): string[] {
  const lines = createOutline(getRoot());
  const {host} = new URL(sandbox.url);
  return lines.map(line => line.replaceAll(host, 'sandbox'));
}

/** Whether a sheet is opening or closing. The screens are hidden only while it is fully open. */
function isSheetMoving(): boolean {
  const [screens] = findAllViews(getRoot(), (_, view) => view.type === HiddenBehindSheets);
  const hasSheet = findAllViews(getRoot(), props => props.$modal).length > 0;
  return hasSheet && !(screens?.child && getProps(screens.child)['aria-hidden']);
}

/** Waits until all requests and animations have ended and the screen doesn't change any more. */
async function waitUntilIdle(): Promise<string[]> {
  let outline = getOutline();
  for (let turn = 0, idleTurns = 0; turn < MAX_TURNS && idleTurns < 2; turn++) {
    await new Promise(resolve => setTimeout(resolve, POLL_INTERVAL_MS));
    const previousOutline = outline;
    const hasNewViews = triggerLayout();
    outline = getOutline();
    const hasChanged = hasNewViews || !isDeepStrictEqual(outline, previousOutline);
    if (hasChanged) collectFaults();
    idleTurns = hasChanged || hasPendingRequests() || isSheetMoving() ? 0 : idleTurns + 1;
  }
  collectFaults();
  return outline;
}

beforeAll(async () => {
  for (const level of ['error', 'warn'] as const) {
    jest.spyOn(console, level).mockImplementation((...values) => {
      faults.add(`The app has logged: ${format(...values).slice(0, 1500)}`);
    });
  }
  // The platform stands still, so that each visit finds the same data.
  jest.spyOn(World.prototype, 'now').mockReturnValue(mockNow);
  jest.spyOn(World.prototype, 'setTimer').mockReturnValue();
  sandbox = await startSandbox();
  // Don't count the views of posts, because the numbers would depend on the previous visits.
  sandbox.control.addFault({path: '/engagement/v1/interactions', status: 200, times: Infinity});
  const example = readFileSync('.env.example', 'utf8');
  Object.assign(
    buildSettings,
    parseEnv(example.replaceAll('localhost:4600', new URL(sandbox.url).host)),
  );
  const {world} = sandbox;
  await secureStorage.set(
    'refresh_token',
    world.logins.issueTokens(world.demoPlayer.id).refresh_token,
  );
  await keyValueStorage.set('currentGame', JSON.stringify({entity: {currentGame: GAMES.siege.id}}));
  // Lets React render changes by itself, as on a phone. Tests usually trigger this with `act`.
  Object.assign(globalThis, {IS_REACT_ACT_ENVIRONMENT: false});
  render(<InitProvider />);
  await waitForElement('Menu');
  await waitForElement(/^Friends, \d/);
});

afterAll(async () => {
  // Sign out, because this ends everything that the app is still doing.
  getAppStore().dispatch({type: 'UNAUTH'});
  screen.unmount();
  await sandbox.close();
});

const getCurrentRouteName = () => navigationRef.current?.getCurrentRoute()?.name;
const getAppStore = () =>
  screen.UNSAFE_root.findByType(require('react-redux').Provider).props.store;

const openNotification = (detail: object) =>
  dispatchEvent(new CustomEvent('tappednotification', {detail}));
const waitForRoute = (route: string) =>
  waitUntilTrue(() => getCurrentRouteName() === route, TIMEOUT_MS);

/**
 * Renders the app's root component again while the app is running, as a phone does after a change
 * of the font size. The old root is removed before or after that. Two notifications are tapped
 * during the change. Returns everything that would fail on a phone.
 */
export async function remountRoot(isOldRootLate: boolean): Promise<string[]> {
  const {unmount} = screen;
  const store = getAppStore();
  openNotification({category: 'user_friendship_request', user_id: sandbox.world.demoPlayer.id});
  if (!isOldRootLate) unmount();
  render(<InitProvider />);
  openNotification({category: 'user_team_invite', team_id: TEAMS.fiveAlive.id});
  expect(await waitForRoute('Team')).toBe(true);
  if (isOldRootLate) unmount();
  await waitUntilIdle();
  expect([getCurrentRouteName(), getAppStore() === store]).toEqual(['Team', true]);
  act(() => navigationRef.goBack());
  expect(await waitForRoute('User')).toBe(true);
  return [...faults];
}

/** Presses Android's back button on a route. Returns the name of the route that opens. */
export async function getRouteAfterBack(route: string): Promise<string | undefined> {
  expect(await waitForRoute(route)).toBe(true);
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  await waitUntilIdle();
  return getCurrentRouteName();
}

interface VisitResult {
  /** Everything that would fail on a phone. */
  faults: string[];
  /** What the screen shows after it has opened and after each press. */
  outline: string[];
}

/** Opens a route in the real app. */
export async function openVisit(route: string, visit: Visit): Promise<VisitResult> {
  try {
    // The asynchronous `act` also waits for modules that are loaded on demand.
    await act(async () =>
      navigationRef.dispatch(
        createOpenRouteAction(route, visit.params?.(sandbox), visit.screensBelow),
      ),
    );
    if (visit.shows) await waitForElement(visit.shows);
    if (visit.pauseMs) await pause(visit.pauseMs);
    await waitUntilIdle();
    // Close the toast that the end of the previous visit may have caused.
    act(() => screen.UNSAFE_root.findAllByType(Toast)[0]?.props.button?.props.onPress());
    let current = getOutline();
    const outline = [...current];
    for (const [buttonText, expectedText] of visit.presses ?? []) {
      fireEvent.press(await waitForElement(buttonText));
      await waitForElement(expectedText);
      const previous = current;
      current = await waitUntilIdle();
      outline.push(`--- ${buttonText}`, ...omitUnchangedLines(previous, current));
    }
    const scrollToTopCount = getNativeViews().reduce(
      (count, view) => count + countScrollToTopViews(view),
      0,
    );
    if (scrollToTopCount > 1)
      faults.add(`${scrollToTopCount} views would scroll to the top after a tap on the status bar`);
    return {faults: [...faults], outline};
  } finally {
    visit.cleanUp?.(sandbox);
    faults.clear();
  }
}

export const findRouteFaults = async (route: string, visit: Visit) =>
  (await openVisit(route, visit)).faults;

/** Scrolls the visible list to its end. Returns its number of rows before and after. */
export async function scrollToEnd(): Promise<{rowsBefore: number; rowsAfter: number}> {
  const findList = () =>
    findAllViews(getRoot(), props => props.data && props.onEndReached, isHidden)[0] as RenderedView;
  const countRows = () => getProps(findList()).data.length;
  const rowsBefore = countRows();
  const [scrollView = findList()] = findAllViews(findList(), (_, view) => isScrollView(view));
  const layoutMeasurement = {width: 390, height: 900};
  const contentOffset = {x: 0, y: 100_000};
  const contentSize = {width: 390, height: contentOffset.y + layoutMeasurement.height};
  const nativeEvent = {contentOffset, contentSize, layoutMeasurement};
  act(() => fireViewEvent(scrollView, 'onScroll', {nativeEvent}));
  await waitUntilIdle();
  return {rowsBefore, rowsAfter: countRows()};
}
