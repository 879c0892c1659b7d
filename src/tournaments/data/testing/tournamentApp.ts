// The shared setup of the tests for tournaments: a signed-in player who receives all events.
import type {AppThunk} from '#/core/requests/types';
import {getPlayerId} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../../tests/testApp';

/**
 * The modules are required inside a function so that they load only after the test app has
 * started; the casts supply their types without a runtime import. All exports end up in one
 * object, so if two modules export the same name, the later one wins.
 */
const load = () => ({
  ...(require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts')),
  ...(require('../championship/requests') as typeof import('../championship/requests')),
  ...(require('../championship/events') as typeof import('../championship/events')),
  ...(require('../subscriptions/requests') as typeof import('../subscriptions/requests')),
  ...(require('../subscriptions/selectors') as typeof import('../subscriptions/selectors')),
  ...(require('../memberships/requests') as typeof import('../memberships/requests')),
  ...(require('../joinQueue/requests') as typeof import('../joinQueue/requests')),
  ...(require('../screening/requests') as typeof import('../screening/requests')),
  ...(require('../registration/requests') as typeof import('../registration/requests')),
  ...(require('../registration/selectors') as typeof import('../registration/selectors')),
  ...(require('../subscriptions/events') as typeof import('../subscriptions/events')),
  ...(require('../joinQueue/events') as typeof import('../joinQueue/events')),
  ...(require('../screening/events') as typeof import('../screening/events')),
  ...(require('../registration/events') as typeof import('../registration/events')),
  ...(require('../rounds/requests') as typeof import('../rounds/requests')),
  ...(require('../results/requests') as typeof import('../results/requests')),
  ...(require('../results/events') as typeof import('../results/events')),
});

/**
 * Set in `beforeAll`, so tests can read `testApp` and `app` inside tests and hooks, but not while
 * the test file itself is being loaded.
 */
export let testApp: TestApp;
export let app: ReturnType<typeof load>;
/**
 * Known as soon as the module loads, unlike `app`, so it can also be used at the top level of a
 * test file.
 */
export const userId = getPlayerId('demo');

/**
 * A function, because a stored state object would go out of date with the next action.
 */
export const state = () => testApp.store.getState();
export const dispatch = (thunk: AppThunk<Promise<void>>) => testApp.store.dispatch(thunk);
/**
 * Looks the tournament up by the name in its seed, then gets it from the sandbox by ID. An unknown
 * name leads to a lookup with an undefined ID.
 */
export const findTournament = (name: string) => {
  const {tournaments} = testApp.sandbox.world;
  return tournaments.get(tournaments.getAllTournaments().find(({seed}) => seed.name === name)?.id);
};
export const getOwnSubscription = (championshipId: string) =>
  app.selectChampionshipSubscriptionByUserId(state(), {championshipId, userId});
/**
 * A solo player acts as a team of one: the user's ID serves as the team ID, the leader and the
 * whole roster.
 */
export const joinSolo = (championshipId: string) =>
  dispatch(
    app.joinChampionship({
      championshipId,
      teamId: userId,
      team: {leader: userId, roster: [userId], substitutes: []},
    }),
  );

/** Waits until an event arrives, so that all earlier subscriptions and events are processed. */
export async function waitForEvents(): Promise<void> {
  // Derived from the number of recorded actions, for example `echo-12` after 12 actions, so that a
  // later wait does not find the registration left by an earlier one.
  const id = `echo-${testApp.actions.length}`;
  // The event is emitted inside the check, so it is sent again whenever the check runs. A single
  // event sent before the subscription is active could be missed, and the wait would not end.
  await testApp.waitForState(({championshipRegistration}) => {
    testApp.sandbox.world.emitToPlayer(userId, 'competition_registration_updated', {
      registration: {id},
    });
    // Becomes truthy once the slice has stored the echoed registration, which ends the wait.
    return championshipRegistration.entities[id];
  });
}

/**
 * Waits for the requests of the queue's worker. Otherwise, they could receive a response that is
 * meant for the test's own request.
 */
export const waitForQueueRequests = () =>
  testApp.waitForState(
    ({awaitedJoinQueues, championshipJoinQueueEntries: {requests}}) =>
      awaitedJoinQueues.entity.length > 0 &&
      Object.values(requests).every(({status}) => status !== 'loading'),
  );

// The order matters: the app starts, its modules load, the session appears, and only then are the
// events subscribed to. The final wait keeps the first test from running before events arrive.
beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = load();
  await testApp.waitForState(({session}) => session);
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
  // One subscriber object is used for all the events, each of which is dispatched with the same
  // user ID.
  const subscriber = {id: 'test', subscribe: true};
  for (const event of CURRENT_USER_EVENTS) testApp.store.dispatch(event({userId}, subscriber));
  await waitForEvents();
});

// Resets only injected faults and Jest mocks. The app starts once per test file, so its store and
// sandbox world carry over from one test to the next.
afterEach(() => {
  testApp.sandbox.control.clearFaults();
  jest.restoreAllMocks();
});
