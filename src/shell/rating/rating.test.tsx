/*
 * Checks when the rating prompts appear, by rendering the provider with a chosen stored state and
 * moving fake timers forward. The native question and the store's review form are mocked, so a
 * test sets the answers and counts the calls. A restart is simulated by unmounting the app and
 * passing the state it kept to the next start.
 */
import {act} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {links} from '#/platform/links';
import {showNativeConfirm} from '#/platform/nativeAlert';
import {storeReview} from '#/platform/storeReview';
import {renderInApp} from '../../../tests/renderInApp';
import {RateAppProvider} from './RateAppProvider';

jest.mock('#/platform/nativeAlert', () => ({showNativeConfirm: jest.fn()}));
jest.mock('#/platform/storeReview', () => ({storeReview: {requestReview: jest.fn()}}));
const ask = jest.mocked(showNativeConfirm);
const review = jest.mocked(storeReview.requestReview);
const open = jest.spyOn(links, 'open').mockResolvedValue();
Object.assign(globalThis, {__SURVEY_URL__: 'https://survey.test'});

const MINUTE = 60_000;
/**
 * Gives each minute its own `act`, so that React can apply one tick's state changes, and clear the
 * interval if needed, before the next tick. The last step may be a fraction: 0.9 runs once with
 * 54,000 ms.
 */
const advanceMinutes = async (minutes: number) => {
  for (let left = minutes; left > 0; left -= 1) {
    await act(() => jest.advanceTimersByTimeAsync(Math.min(left, 1) * MINUTE));
  }
};

/** Starts the app again with the state that the phone has stored. */
function startApp(appRate: Partial<RootState['appRate']>, state: object = {}) {
  const {store, unmount} = renderInApp(<RateAppProvider>{null}</RateAppProvider>, {
    state: {session: {guid: 'me'}, appRate: {appLaunchedCount: 0, ...appRate}, ...state} as never,
  });
  // `kept` reads the store when it is called, so it returns the latest state, even after
  // unmounting.
  return {kept: () => store.getState().appRate, unmount};
}

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the recorded calls but keeps the implementations, so the `open` spy still resolves in
  // later tests.
  jest.clearAllMocks();
});

test('asks for feedback once, a minute after the sixth launch', async () => {
  ask.mockResolvedValue(true);
  let kept: RootState['appRate'] = {appLaunchedCount: 0};
  // These starts raise the count from 0 to 5, which isn't yet more than the limit of 5.
  for (let starts = 1; starts <= 5; starts++) {
    const app = startApp(kept);
    await advanceMinutes(5);
    kept = app.kept();
    app.unmount();
  }
  expect(ask).not.toHaveBeenCalled();

  const sixth = startApp(kept);
  await advanceMinutes(0.9);
  expect(ask).not.toHaveBeenCalled();
  await advanceMinutes(5);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(sixth.kept()).toEqual({appLaunchedCount: 6, isUserEnjoyed: true});
  expect(review).not.toHaveBeenCalled();
});

test('asks satisfied players for a store review until the store accepts the request', async () => {
  // The refused first request leaves the interval running. The second sets `userRateApp`, which
  // stops it, hence two calls in five minutes.
  review.mockResolvedValueOnce(false).mockResolvedValue(true);
  const {kept} = startApp({appLaunchedCount: 6, isUserEnjoyed: true});
  await advanceMinutes(5);
  expect(review).toHaveBeenCalledTimes(2);
  expect(kept()).toEqual({appLaunchedCount: 6, isUserEnjoyed: true, userRateApp: true});
  expect(ask).not.toHaveBeenCalled();
});

test('opens a survey for dissatisfied players, and never asks them again', async () => {
  ask.mockResolvedValue(false);
  const {kept, unmount} = startApp({appLaunchedCount: 6});
  await advanceMinutes(5);
  expect(open.mock.calls).toEqual([['https://survey.test']]);
  unmount();
  startApp(kept());
  await advanceMinutes(5);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(review).not.toHaveBeenCalled();
});

const withMatch = (state: string) => ({
  userMatches: {entities: {'me|m1': {id: 'm1', state, playing: true}}, requests: {}},
});

// Six launches alone would bring up the question, so only the added state can hold it back.
// `startApp` spreads that state last, so `session: null` replaces the signed-in session.
test.each([
  ['is playing', withMatch('ONGOING')],
  ['has a match to accept', withMatch('CHECK_IN')],
  [
    'is waiting in a queue',
    {userQueues: {entities: {me: {players: [{queueId: 'q1'}]}}, requests: {}}},
  ],
  ['isn’t signed in', {session: null}],
])('asks no player who %s', async (_, state) => {
  startApp({appLaunchedCount: 6}, state);
  await advanceMinutes(5);
  expect(ask).not.toHaveBeenCalled();
});
