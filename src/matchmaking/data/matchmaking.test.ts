/*
 * Plays a user's way through queues, check-ins, votes and matches against a simulated backend, and
 * checks what ends up in the app's store. `beforeAll` starts one app and one sandbox world, which
 * all tests share, so what a test leaves behind (queue entries, live matches, changed delays) is
 * still there for the next one. A test usually changes the world or adds a fault through
 * `control`, then waits with `until` for the selectors to show the result. Many tests therefore
 * end by finishing their match or leaving their queue, and the test that signs the user out comes
 * last.
 */
import type {RootState} from '#/app/rootReducer';
import type {MatchDelays} from '#sandbox/world/matches';
import type {Queue} from '#sandbox/world/queues';
import {getHubId} from '#sandbox/world/story';
import {Vote} from '#sandbox/world/votes';
import {pause} from '../../../tests/pause';
import {stageMatch} from '../../../tests/stageMatch';
import {startTestApp, type TestApp} from '../../../tests/testApp';

const MINUTE_MS = 60_000;

let testApp: TestApp;
let userId: string;
/**
 * The modules appear here only as types, which are erased at build time. A normal import would
 * load them before `startTestApp` has run.
 */
let app: {
  match: typeof import('./match/requests') & typeof import('./match/selectors');
  queues: typeof import('./queues/requests') & typeof import('./queues/userQueueSelectors');
  own: typeof import('./userMatches/currentUserSelectors');
};

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = {
    match: {...require('./match/requests'), ...require('./match/selectors')},
    queues: {...require('./queues/requests'), ...require('./queues/userQueueSelectors')},
    own: require('./userMatches/currentUserSelectors'),
  };
  userId = testApp.sandbox.world.demoPlayer.id;
  // Subscriptions for the user are dispatched only once the store has a session.
  await testApp.waitForState(state => state.session);
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
  // These events are keyed by the user's id alone. Events keyed by a match, such as
  // `matchStateUpdated`, need their own subscription in the tests that use them.
  for (const event of CURRENT_USER_EVENTS) {
    testApp.store.dispatch(event({userId}, {id: 'test', subscribe: true}));
  }
  // The short delays let a match run by itself from the check-in to its start, while `search` and
  // `connect` last longer than the tests wait. The object belongs to the shared world, so a value
  // that a later test assigns stays in force for the tests after it.
  Object.assign(testApp.sandbox.world.matches.delays, {
    search: 10 * MINUTE_MS,
    checkIn: 2 * MINUTE_MS,
    accept: 5,
    vote: 5,
    voteTurn: 5,
    configure: 5,
    connect: 10 * MINUTE_MS,
  });
});

/**
 * The condition gets no state and must read it anew through `state()` on each call. Waits that
 * need an explicit time limit call `testApp.waitForState` directly.
 */
const until = (isReached: () => unknown) => testApp.waitForState(isReached);
const state = (): RootState => testApp.store.getState();
const getQueueEntries = () => app.queues.selectCurrentUserQueue(state(), {userId})?.players;
const checkIn = () => app.own.selectCurrentUserCheckin(state());
/**
 * Reads only the first live match, so one that is left over from an earlier test would be mistaken
 * for the current match.
 */
const live = () => app.own.makeSelectCurrentUserLiveUserMatches()(state())?.[0];

const cooldown = () => app.queues.selectCurrentUserQueue(state(), {userId})?.lastPlayed?.cooldown;

const join = (hub: string) =>
  testApp.store.dispatch(app.queues.joinQueuesByEntity({entityType: 'hub', entityId: hub, userId}));

const isLoadingList = (list: 'userMatches' | 'userQueues') =>
  Object.values(state()[list].requests).some(({status}) => status === 'loading');
const isLoadingMatches = () => isLoadingList('userMatches');

/** Joins a hub's queue, makes the sandbox find a match and returns the id of the match. */
async function findMatch(hub = getHubId(1), pace?: Partial<MatchDelays>): Promise<string> {
  const {queues} = testApp.sandbox.world;
  await join(hub);
  // Exactly one entry is expected, so this wait can't end for a hub with two open queues. Waiting
  // for pending lists keeps a response from before the match out of the test.
  await until(() => getQueueEntries()?.length === 1 && !isLoadingMatches());
  return queues.findMatch(
    queues.getQueuesByEntity(hub)[0] as (typeof queues.allQueues)[0],
    pace,
  ) as string;
}

const accept = (matchId: string) =>
  testApp.store.dispatch(app.match.checkInMatch({matchId, userId}));

// The last expectation of each run is that no match is live, because the next run looks at the
// first live match again.
test.each([0, 10, -10])(
  'leads a player from the queue to a live match if the phone’s clock is %d minutes off',
  async minutes => {
    const {world} = testApp.sandbox;
    // The phone's clock stays as it is and the server's clock moves the other way. For 10, the
    // world is set 600,000 ms back, which is the same as a phone that is 10 minutes ahead.
    world.clockOffsetMs = -minutes * MINUTE_MS;
    const {getTime} = require('#/core/time/serverTime') as typeof import('#/core/time/serverTime');
    // The duration of this request limits how precisely the app can know the server's time, so it
    // is added to the tolerance below.
    const requestedAt = Date.now();
    await testApp.store.dispatch(getTime(undefined, {force: true}));
    const responseMs = Date.now() - requestedAt;

    const matchId = await findMatch();
    await until(checkIn);
    expect(getQueueEntries()).toEqual([]);
    void testApp.store.dispatch(app.match.getMatch({matchId}));
    await until(() => app.match.selectMatchCheckIn(state(), {matchId})?.endTime);
    // Without a corrected clock, the remaining time would be wrong by 600,000 ms in the runs with
    // 10 and -10, far more than the tolerance of about two seconds.
    const left = app.match.selectMatchCheckInRemainingTime(state(), {matchId}) as number;
    const end = Date.parse(world.matches.get(matchId).createdAt) + world.matches.delays.checkIn;
    // The server returns its time in whole seconds, and the response takes some time to arrive.
    expect(Math.abs(left - (end - world.now()))).toBeLessThan(2000 + responseMs);

    await accept(matchId);
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => app.match.selectMatchCheckInTotalCheckedIn(state(), {matchId}) === 10);
    // While the total rises to 10, updates that are the same for all players can be merged into
    // the match. `keepOwnCheckIn` in the slice keeps the user's own acceptance unless the total is
    // 0, so the value must still be true.
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => live()?.state === 'READY');
    expect(checkIn()).toBeUndefined();

    world.matches.advance(matchId);
    world.matches.advance(matchId);
    await until(() => !live());
  },
);

test('puts the user back in the queue if another player declines the match', async () => {
  // The other players take a minute to accept, so the check-in is still open when the match is
  // canceled.
  const matchId = await findMatch(getHubId(1), {accept: MINUTE_MS});
  await until(checkIn);
  // A short network failure or a hanging request must not prevent the acceptance.
  testApp.sandbox.control.addFault({path: '/match/v1/checkin', status: 503, times: 2});
  testApp.sandbox.control.addFault({path: '/match/v1/checkin', delay: 20_000});
  void accept(matchId);
  // The limit of 10 seconds is half the delay of the hanging request. The acceptance must
  // therefore reach the store without that response.
  await testApp.waitForState(state => app.match.selectMatchCheckedIn(state, {matchId}), 10_000);
  testApp.sandbox.world.matches.cancel(matchId, 'somebody');
  await until(() => !checkIn() && getQueueEntries()?.length === 1);
  // Somebody else is given as the cause of the cancellation, so the user gets no cooldown. In the
  // test about a missed check-in, `cancel` has no second argument, and a cooldown follows.
  expect(cooldown()).toBeNull();
  // Later tests join the same hub and count the entries, so the user must not stay in the queue.
  await testApp.store.dispatch(
    app.queues.leaveQueue({id: getQueueEntries()?.[0]?.queueId as string, userId}),
  );
  await until(() => getQueueEntries()?.length === 0);
});

test('catches up on everything that happened while the realtime connection was down', async () => {
  const {control, world} = testApp.sandbox;
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 1);
  // Let the first refetches fail, because services might still be recovering after an outage.
  control.addFault({path: '/match/v1/matches/groupByState', status: 403});
  // Both faults are added before the connection drops, so that they are in place for the requests
  // that the drop causes.
  control.addFault({path: '/queue/v2/player/user', status: 403, times: 2});
  // Some networks block realtime connections permanently, so the app must work with requests alone.
  control.realtime.dropConnections(MINUTE_MS);
  const matchId = await findMatch();
  await until(() => checkIn() && getQueueEntries()?.length === 0);
  // The check-in screen needs the whole match, which the app must fetch without any event.
  await until(() => app.match.selectMatchCheckIn(state(), {matchId})?.endTime);

  // The acceptance succeeds, but its response is lost.
  world.matches.accept(matchId, userId);
  control.addFault({path: '/match/v1/checkin', status: 500});
  await accept(matchId);
  // The failed request can't set this value, because `mergeCheckInResponse` runs only on success.
  // It must come from data that the app reads afterwards.
  await until(() => app.match.selectMatchCheckedIn(state(), {matchId}));

  control.realtime.dropConnections();
  world.matches.advance(matchId);
  await until(live);
  const {isRealtimeConnected} =
    require('#/auth/realtime/edge') as typeof import('#/auth/realtime/edge');
  control.realtime.dropConnections(300);
  // The match may advance only after the app has lost the connection. Otherwise the events about
  // the last states could still arrive, and nothing would have to be caught up on.
  await until(() => !isRealtimeConnected());
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
  // The player's list no longer contains the match, so the app must refetch the match itself.
  await until(() => app.match.selectMatch(state(), {matchId})?.state === 'FINISHED');
});

test('finds a joined queue and its match without events, even if the join’s response is lost', async () => {
  const {control, world} = testApp.sandbox;
  control.realtime.dropConnections(MINUTE_MS);
  const queue = world.queues.getQueuesByEntity(
    getHubId(1),
  )[0] as (typeof world.queues.allQueues)[0];
  // The world adds the player directly and the app's own request gets a 504, so the entry can
  // reach the store only by reading the queues.
  world.queues.join(world.demoPlayer, queue);
  control.addFault({method: 'POST', path: '/queue', status: 504});
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 1);

  // The log contains the actions of earlier tests too, so only those after this position are
  // counted.
  const previousActionCount = testApp.actions.length;
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);
  const invalidBodies = ['<html>Log in to our network</html>', 'Log in to our network', ''];
  for (const [i, body] of invalidBodies.entries()) {
    control.addFault({path: '/queue/v2/player/user', status: 200, body});
    // Each body must count as a failed request although its status is 200. For the first body `i`
    // is 0 and one failure is enough, while the third needs three. The entry must survive, because
    // an unreadable response doesn't mean that the queue is empty.
    await until(() => getNewActions(app.queues.getUserQueues.failure.type).length > i);
    expect(getQueueEntries()).toHaveLength(1);
  }

  // A hanging request or a slow network must not hide the match until its check-in is over.
  const countListRequests = () =>
    control.requests.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = countListRequests();
  control.addFault({path: '/match/v1/matches/groupByState', delay: 20_000});
  control.addFault({path: '/match/v1/matches/groupByState', delay: 7000, times: 9});
  // The hanging request must be on its way before the match is found. The requests after it take 7
  // seconds each.
  await until(() => countListRequests() > before);
  const matchId = world.queues.findMatch(queue) as string;
  // The limit is below the 20 seconds of the hanging request, so the check-in must come from a
  // later one. As that takes 7 seconds, the app has about 11 seconds to send it.
  await testApp.waitForState(checkIn, 18_000);
  // Up to nine responses were to be delayed, and those that are left would slow down the rest of
  // the test.
  control.clearFaults();
  expect(getNewActions('time/getTime/pending')).toEqual([]);
  // Without a duration, this call replaces the outage of one minute, so that the app can connect
  // again, as the last wait requires.
  control.realtime.dropConnections();
  world.matches.accept(matchId, userId);
  while (world.matches.advance(matchId) !== 'FINISHED');
  const {isRealtimeConnected, checkConnection} =
    require('#/auth/realtime/edge') as typeof import('#/auth/realtime/edge');
  checkConnection();
  await until(() => isRealtimeConnected() && !checkIn() && !live() && !getQueueEntries()?.length);
});

test('lets a captain vote in turns and call an admin', async () => {
  const {store, sandbox} = testApp;
  const {matches} = sandbox.world;
  const votes = require('./votes/requests') as typeof import('./votes/requests');
  const {matchDemocracyUpdated} = require('./votes/events') as typeof import('./votes/events');
  const {createTicket} = require('./tickets/requests') as typeof import('./tickets/requests');
  // With the default of 5 ms, the captain's turn would be over before the test could vote.
  matches.delays.voteTurn = MINUTE_MS;

  const matchId = await findMatch();
  await accept(matchId);
  await until(() => live()?.state === 'VOTING');
  await store.dispatch(votes.getMatchDemocracy({matchId}));
  const vote = () => state().matchDemocracies.entities[matchId];
  // Returns the indexes of the dropped entities in the first ticket, such as [0, 2] if the first
  // and the third are dropped. The result is undefined until the vote is stored.
  const dropped = () =>
    vote()?.tickets?.[0]?.entities.flatMap(({status}, i) => (status === 'drop' ? [i] : []));
  const drop = (entity: number, round: number) =>
    store.dispatch(votes.voteMatchDemocracy({matchId, ticket: 0, round, action: 'drop', entity}));

  // Turns are short, so while a captain is voting the app must check more often whether the
  // connection is still alive.
  await store.dispatch(app.match.getMatch({matchId}));
  // The spy sits on the prototype, so it also sees sockets that are already open. It has no
  // replacement implementation, so the frames are still sent.
  const sending = jest.spyOn(WebSocket.prototype, 'send');
  const pings = () => sending.mock.calls.filter(([frame]) => frame === '{"type":"ping"}');
  await testApp.waitForState(() => pings().length > 1, 12_000);
  sending.mockRestore();

  // The app hasn't subscribed to the vote's events yet, so it must refetch the vote.
  await drop(2, 1);
  await until(() => dropped()?.includes(2));
  store.dispatch(matchDemocracyUpdated({matchId}, {id: 'test', subscribe: true}));
  // Fetching after subscribing closes the gap between the two: a change before the subscription is
  // in the response, and a later one arrives as an event.
  await store.dispatch(votes.getMatchDemocracy({matchId}));
  await until(() => vote()?.conditions?.round === 3);
  // By round 3, two rounds are over, each with one dropped map: the user's in round 1 and another
  // in round 2.
  expect(dropped()).toHaveLength(2);

  // The map is already marked as dropped when the response arrives, so no refetch is needed.
  const countReads = () =>
    testApp.actions.filter(({type}) => type === votes.getMatchDemocracy.request.type).length;
  const count = countReads();
  // The fault answers in place of the service, so the repeated vote isn't counted there.
  sandbox.control.addFault({method: 'POST', path: '/democracy', status: 200});
  await drop(2, 1);
  expect(countReads()).toBe(count);

  // An admin restarts the vote, so the new round is lower than the stored one.
  const restarted = new Vote(matchId, {faction1: [userId]}, MINUTE_MS, sandbox.world);
  // The world must hand out the new vote as well. If only the event contained it, a later refetch
  // could bring back the old vote with round 3.
  jest.spyOn(matches, 'getVote').mockReturnValue(restarted);
  sandbox.world.emit(`democracy-${matchId}`, 'voting_update', {entity: restarted.record});
  await until(() => vote()?.conditions?.round === 1);

  // The vote counts, but its response is lost.
  restarted.cast(userId, {ticket: 0, round: 1, action: 'drop', entity: 3});
  sandbox.control.addFault({method: 'POST', path: '/democracy', status: 504});
  await drop(3, 1);
  await until(() => dropped()?.includes(3));
  jest.restoreAllMocks();

  await store.dispatch(createTicket({matchGuid: matchId}));
  // Matching against an array also checks its length, so there must be exactly one ticket.
  expect(Object.values(state().ticketsV2.entities)).toMatchObject([
    {status: 'open', match: {guid: matchId}},
  ]);
  while (matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
});

test('gives the player a cooldown for a missed check-in, and stores the service’s message about it', async () => {
  // The cooldown arises in the second hub, while the other tests that join a queue use the first
  // one.
  const matchId = await findMatch(getHubId(2), {accept: MINUTE_MS});
  await until(checkIn);
  testApp.sandbox.control.addFault({path: '/match/v2/match', status: 403});
  await testApp.store.dispatch(app.match.getMatch({matchId}));
  testApp.sandbox.world.matches.cancel(matchId);
  await until(() => !checkIn() && cooldown());
  // The match couldn't be fetched before, so the app must fetch it when its state changes.
  await until(() => app.match.selectMatch(state(), {matchId})?.version);
  expect(getQueueEntries()).toEqual([]);
  await join(getHubId(2));
  const args = {entityType: 'hub', entityId: getHubId(2), userId} as const;
  // The id of a request is derived from its arguments, so `args` must equal those that `join`
  // passes. With other arguments, the lookup below would find no error.
  const {requestId} = app.queues.joinQueuesByEntity.getRequestIdAndPagination(args);
  expect(state().queueUserSubscriptions.requests[requestId]?.error).toMatchObject({
    response: {data: {message: 'Wait for your cooldown to end'}},
  });
});

test('fetches a match that is only known from events, and refetches it when its state changes', async () => {
  const {matchApi} = require('./match/api') as typeof import('./match/api');
  const {matches} = testApp.sandbox.world;
  Object.assign(matches.delays, {accept: MINUTE_MS, checkIn: MINUTE_MS});
  const matchId = await findMatch();
  const sendEvent = (entity?: object) =>
    testApp.sandbox.world.emitToPlayer(userId, 'match_status_update', {entity});
  const getStoredMatch = () => state().matches.entities[matchId];
  matches.accept(matchId, userId);
  await until(() => getStoredMatch()?.state === 'CHECK_IN');
  // State objects are replaced rather than changed, so this stays a snapshot of the check-in and
  // can be sent again later.
  const oldCheckIn = checkIn();

  // The app receives the next states only in the player's list, because no match room is open.
  // Delay the response for the match until it is outdated.
  const read = matchApi.getMatch;
  let deliver: (() => void) | undefined;
  // Only the next call is held back, after it has already read the match. Later calls use the real
  // method, so a refetch isn't blocked.
  jest.spyOn(matchApi, 'getMatch').mockImplementationOnce(async id => {
    const response = await read(id);
    await new Promise<void>(resolve => {
      deliver = resolve;
    });
    return response;
  });
  // Awaiting this would never end, because the response is released only by `deliver` further
  // down.
  void testApp.store.dispatch(app.match.getMatch({matchId}));
  // Once `deliver` is set, the response has been read and still contains the check-in. Advancing
  // the match earlier could put the new state into it.
  await until(() => deliver);
  matches.advance(matchId);
  await until(live);
  deliver?.();
  await until(() => getStoredMatch()?.state === live()?.state);

  // A repeated event restores the old check-in, until the app has refetched the match.
  sendEvent(oldCheckIn);
  await until(checkIn);
  await until(live);
  const liveMatch = live();
  while (matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
  sendEvent(liveMatch);
  // This wait is needed before the next one. No match is live at this point, so waiting only for
  // the end would succeed before the event has had any effect.
  await until(live);
  await until(() => !live());
});

test('ends a check-in after its deadline even if the event about its end is lost', async () => {
  const {control, world} = testApp.sandbox;
  const matchId = await findMatch(getHubId(1), {accept: MINUTE_MS, checkIn: 1000});
  await until(checkIn);
  await accept(matchId);
  // The spy replaces the method on `world`, so the original must be saved first. Calling
  // `world.emitToPlayer` inside the mock would call the mock again.
  const originalEmit = world.emitToPlayer.bind(world);
  const emitSpy = jest.spyOn(world, 'emitToPlayer').mockImplementation((id, event, message) => {
    if (event !== 'match_status_update') originalEmit(id, event, message);
  });
  const countListRequests = () =>
    control.requests.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = countListRequests();
  await until(() => world.matches.get(matchId).state === 'CANCELLED');
  await testApp.waitForState(() => !checkIn(), 15_000);
  // A single additional request must be enough. More would mean that the app polls the list around
  // the deadline.
  expect(countListRequests()).toBe(before + 1);
  emitSpy.mockRestore();
  // The user had accepted, so the canceled match can put them back in the queue, which later tests
  // expect to be empty.
  while (getQueueEntries()?.length)
    await testApp.store.dispatch(
      app.queues.leaveQueue({id: getQueueEntries()?.[0]?.queueId ?? '', userId}),
    );
});

test('shows a found match even if the event about it is lost', async () => {
  const {control, world} = testApp.sandbox;
  const originalEmit = world.emitToPlayer.bind(world);
  const emitSpy = jest.spyOn(world, 'emitToPlayer').mockImplementation((id, event, message) => {
    if (event !== 'match_status_update') originalEmit(id, event, message);
  });
  const matchId = await findMatch(getHubId(1), {accept: MINUTE_MS, checkIn: MINUTE_MS});
  const countListRequests = () =>
    control.requests.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = countListRequests();
  // The check-in stays open for a minute, so a list that the app requests within these 10 seconds
  // can still contain it.
  await testApp.waitForState(checkIn, 10_000);
  expect(countListRequests()).toBe(before + 1);
  emitSpy.mockRestore();
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !checkIn() && !live());
});

test('fetches the server’s address if an event contains only the state of the match', async () => {
  const {world} = testApp.sandbox;
  const {matchStateUpdated} = require('./match/events') as typeof import('./match/events');
  // Configuring would otherwise take 5 ms, and the match could be ready before the spy below
  // replaces the event.
  const matchId = await findMatch(getHubId(1), {configure: MINUTE_MS});
  await until(checkIn);
  testApp.store.dispatch(matchStateUpdated({matchId}, {id: 'test', subscribe: true}));
  while (world.matches.advance(matchId) !== 'CONFIGURING');
  await until(() => app.match.selectMatchState(state(), {matchId}) === 'CONFIGURING');
  // Wait until the app has compared the list with the match, which could also cause a refetch.
  await pause(1000);

  const originalEmit = world.emit.bind(world);
  // Events in rooms are reduced to the id and the state. For READY, `isPartialUpdate` requires
  // `clientCustom`, which is missing here, so `watchMatchEvents` refetches the match, and the
  // address can come from that response.
  const emitSpy = jest.spyOn(world, 'emit').mockImplementation((channel, event, message) => {
    if (!channel.startsWith('room_')) originalEmit(channel, event, message);
    else originalEmit(channel, 'match_state_update', {entity: {id: matchId, state: 'READY'}});
  });
  world.matches.advance(matchId);
  await until(() => app.match.selectServerAddress(state(), {matchId}));
  emitSpy.mockRestore();
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
});

test('removes an aborted match that is no longer listed, and gets a new date from the list', async () => {
  const {matches} = testApp.sandbox.world;
  const matchId = stageMatch(testApp.sandbox.world, 'SCHEDULED');
  const sendEvent = (event: string, entity: object) =>
    testApp.sandbox.world.emitToPlayer(userId, event, {entity: {id: matchId, ...entity}});
  const getOwnMatch = () => app.own.makeSelectCurrentUserMatch()(state(), {matchId});
  sendEvent('match_reschedule', {});
  await until(getOwnMatch);
  const {saveDraft, selectDraft} =
    require('#/core/memory/drafts') as typeof import('#/core/memory/drafts');
  testApp.store.dispatch(saveDraft(`results ${matchId}`, [{faction1: {score: 13}}]));
  // Changing the record sends nothing, and the event after it contains only the id. The new date
  // must therefore come from a request.
  matches.get(matchId).schedule = '2030-01-01T12:00:00Z';
  sendEvent('match_reschedule', {});
  await until(() => getOwnMatch()?.schedule === '2030-01-01T12:00:00Z');
  expect(selectDraft(state(), `results ${matchId}`)).toBeDefined();

  // The response to an earlier request for the list arrives after the match was aborted.
  const {getUserMatches} =
    require('./userMatches/requests') as typeof import('./userMatches/requests');
  // The copy keeps the list as it was before the match ended. Records in the world are changed in
  // place, as with `schedule` above, so without a copy the response might already show the end.
  const outdatedList = structuredClone({payload: matches.getMatchesByState(userId)});
  const delayedResponse = {
    path: '/match/v1/matches/groupByState',
    delay: 300,
    status: 200,
    body: outdatedList,
  };
  testApp.sandbox.control.addFault(delayedResponse);
  // A request that is still running would make it unclear which one gets the delayed response.
  await until(() => !isLoadingMatches());
  void testApp.store.dispatch(getUserMatches({userId}, {force: true}));
  matches.finish(matchId);
  sendEvent('match_status_update', {state: 'ABORTED', playing: true});
  // The outdated list still contains the match, but it must not bring the match back.
  await until(() => !getOwnMatch());
  await until(() => !selectDraft(state(), `results ${matchId}`));
});

test('deletes the entered scores of a match that is played again, but not of a paused match', async () => {
  const {control, world} = testApp.sandbox;
  const matchId = stageMatch(world, 'MANUAL_RESULT');
  const {saveDraft, selectDraft} =
    require('#/core/memory/drafts') as typeof import('#/core/memory/drafts');
  const {getUserMatches} =
    require('./userMatches/requests') as typeof import('./userMatches/requests');
  const getDraft = () => selectDraft(state(), `results ${matchId}`);
  // Changes the record first, so that a refetch returns the same state as the event. With
  // `isEventLost`, the state reaches the app only through the list.
  const enterState = async (matchState: string, isEventLost = false) => {
    const entity = {id: matchId, state: matchState, playing: true};
    Object.assign(world.matches.get(matchId), entity);
    if (isEventLost) await testApp.store.dispatch(getUserMatches({userId}, {forceNew: true}));
    else world.emitToPlayer(userId, 'match_status_update', {entity});
    await until(() => live()?.state === matchState);
  };
  for (const isEventLost of [false, true]) {
    await enterState('MANUAL_RESULT');
    testApp.store.dispatch(saveDraft(`results ${matchId}`, [{faction1: {score: 13}}]));
    await enterState('PAUSED', isEventLost);
    await enterState('MANUAL_RESULT', isEventLost);
    expect(getDraft()).toBeDefined();
    await enterState('CONFIGURING', isEventLost);
    await until(() => !getDraft());
  }

  // An event that arrives late doesn't delete the scores of the current game.
  await enterState('MANUAL_RESULT');
  await testApp.store.dispatch(app.match.getMatch({matchId}, {forceNew: true}));
  testApp.store.dispatch(saveDraft(`results ${matchId}`, [{faction1: {score: 13}}]));
  const countRequests = () => control.requests.filter(({path}) => path.endsWith(matchId)).length;
  const requestCount = countRequests();
  const outdatedMatch = {id: matchId, state: 'CONFIGURING', playing: true};
  // Unlike in `enterState`, the record isn't changed, so the service still reports MANUAL_RESULT
  // when the app asks.
  world.emitToPlayer(userId, 'match_status_update', {entity: outdatedMatch});
  // The draft is checked only after the app has reacted to the event with a request. An earlier
  // check would pass without proving anything.
  await until(() => countRequests() > requestCount);
  expect(getDraft()).toBeDefined();
  world.matches.abort(matchId);
  await until(() => !live());
});

test('keeps a player in the second queue of a hub for as long as the service does', async () => {
  const {control, world} = testApp.sandbox;
  const [queue, other] = world.queues.getQueuesByEntity(getHubId(1)) as [Queue, Queue];
  other.open = true;
  // Swallows all events to players until `leave` has finished, so the app must notice the change
  // in another way.
  const leaveWithoutEvent = async (leave: () => unknown) => {
    const emitSpy = jest.spyOn(world, 'emitToPlayer').mockImplementation();
    await leave();
    emitSpy.mockRestore();
  };
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 2);
  world.queues.leave(userId, queue);
  await until(() => getQueueEntries()?.length === 1);
  expect(getQueueEntries()).toMatchObject([{queueId: other.id}]);

  // The service sends a single event for both queues.
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 2 && !isLoadingList('userQueues'));
  // The first departure is silent and the second sends an event, which must remove both entries.
  await leaveWithoutEvent(() => world.queues.leave(userId, other));
  world.queues.leave(userId, queue);
  await until(() => getQueueEntries()?.length === 0);

  // The player can leave a queue even if the service has already removed them from it.
  other.open = false;
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 1 && !isLoadingList('userQueues'));
  await leaveWithoutEvent(() => world.queues.leave(userId, queue));
  control.addFault({method: 'DELETE', path: '/queue/v1/player', status: 404});
  const leave = () => testApp.store.dispatch(app.queues.leaveQueue({id: queue.id, userId}));
  void leave();
  await until(() => getQueueEntries()?.length === 0);

  // Leaving a queue also works if no event arrives.
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 1 && !isLoadingList('userQueues'));
  await leaveWithoutEvent(leave);
  await until(() => getQueueEntries()?.length === 0);

  // If an event arrives, the queues are refetched only once.
  await join(getHubId(1));
  await until(() => getQueueEntries()?.length === 1 && !isLoadingList('userQueues'));
  const {queueApi} = require('./queues/api') as typeof import('./queues/api');
  const leaveLate = queueApi.leaveQueue;
  // Holds back the response until the event has emptied the list. The app then learns about the
  // same departure twice, first from the event and then from the response.
  jest.spyOn(queueApi, 'leaveQueue').mockImplementationOnce(async (...args) => {
    const response = await leaveLate(...args);
    await until(() => getQueueEntries()?.length === 0);
    return response;
  });
  const reading = jest.spyOn(queueApi, 'getUserQueues');
  await leave();
  await until(() => !isLoadingList('userQueues'));
  // Gives a second, unwanted refetch time to start before the calls are counted.
  await pause(200);
  expect(reading).toHaveBeenCalledTimes(1);
  reading.mockRestore();
});

test('compares the clocks when the app returns to the foreground, and keeps the offset on failure', async () => {
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const {control, world} = testApp.sandbox;
  const ahead = () => (state().time.entity.serverTimeOffset ?? 0) > MINUTE_MS;
  world.clockOffsetMs = 2 * MINUTE_MS;
  testApp.store.dispatch(appStateActive());
  await until(ahead);

  control.addFault({path: '/time', status: 403});
  const count = () => testApp.actions.filter(({type}) => type === 'time/getTime/failed').length;
  testApp.store.dispatch(appStateActive());
  // Counts failures since the app was started, so no earlier test may cause one.
  await until(() => count() === 1);
  // If the failure reset the offset to 0, this would be false.
  expect(ahead()).toBe(true);
  world.clockOffsetMs = 0;
});

test('fetches the list once after a return to the app, and never after a sign-out', async () => {
  const {fetchCurrentSessionRequest} =
    require('#/auth/session/actions') as typeof import('#/auth/session/actions');
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const countListRequests = () =>
    testApp.sandbox.control.requests.filter(({path}) => path.endsWith('/groupByState')).length;
  // A list that is still loading from the previous test would blur the counts below.
  await until(() => !isLoadingMatches());
  const first = countListRequests();
  testApp.store.dispatch(fetchCurrentSessionRequest());
  await until(() => countListRequests() === first + 1 && !isLoadingMatches());
  testApp.store.dispatch(appStateActive());
  await until(() => !isLoadingMatches());
  expect(countListRequests()).toBe(first + 2);

  // Signs out the app that all tests share, so tests that need the user must run before this one.
  testApp.store.dispatch({type: 'UNAUTH'});
  testApp.store.dispatch(appStateActive());
  // No state change can show that a request was not sent, so the test waits for a while instead.
  await pause();
  expect(countListRequests()).toBe(first + 2);
});
