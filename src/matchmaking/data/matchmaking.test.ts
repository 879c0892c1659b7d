import type {RootState} from '#/app/rootReducer';
import type {Pace} from '#sandbox/world/matches';
import type {Queue} from '#sandbox/world/queues';
import {hubId} from '#sandbox/world/story';
import {Vote} from '#sandbox/world/votes';
import {stageMatch} from '../../../tests/matches';
import {pause} from '../../../tests/pause';
import {type Road, startRoad} from '../../../tests/road';

const MINUTE_MS = 60_000;

let road: Road;
let userId: string;
let app: {
  match: typeof import('./match/requests') & typeof import('./match/selectors');
  queues: typeof import('./queues/requests') & typeof import('./queues/userQueueSelectors');
  own: typeof import('./userMatches/currentUserSelectors');
};

beforeAll(async () => {
  road = await startRoad({isSignedIn: true});
  app = {
    match: {...require('./match/requests'), ...require('./match/selectors')},
    queues: {...require('./queues/requests'), ...require('./queues/userQueueSelectors')},
    own: require('./userMatches/currentUserSelectors'),
  };
  userId = road.sandbox.world.demoPlayer.id;
  await road.until(state => state.session);
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
  for (const event of CURRENT_USER_EVENTS) {
    road.store.dispatch(event({userId}, {id: 'road', subscribe: true}));
  }
  Object.assign(road.sandbox.world.matches.pace, {
    search: 10 * MINUTE_MS,
    checkIn: 2 * MINUTE_MS,
    accept: 5,
    vote: 5,
    voteTurn: 5,
    configure: 5,
    connect: 10 * MINUTE_MS,
  });
});

const until = (isReached: () => unknown) => road.until(isReached);
const state = (): RootState => road.store.getState();
const places = () => app.queues.selectCurrentUserQueue(state(), {userId})?.players;
const checkIn = () => app.own.selectCurrentUserCheckin(state());
const live = () => app.own.makeSelectCurrentUserLiveUserMatches()(state())?.[0];

const cooldown = () => app.queues.selectCurrentUserQueue(state(), {userId})?.lastPlayed?.cooldown;

const join = (hub: string) =>
  road.store.dispatch(app.queues.joinQueuesByEntity({entityType: 'hub', entityId: hub, userId}));

const isAsking = (list: 'userMatches' | 'userQueues') =>
  Object.values(state()[list].requests).some(({status}) => status === 'loading');
const isAskingForMatches = () => isAsking('userMatches');

/** Waits in the queue of a hub until the sandbox is told to find the match. */
async function findMatch(hub = hubId(1), pace?: Partial<Pace>): Promise<string> {
  const {queues} = road.sandbox.world;
  await join(hub);
  await until(() => places()?.length === 1 && !isAskingForMatches());
  return queues.findMatch(queues.of(hub)[0] as (typeof queues.all)[0], pace) as string;
}

const accept = (matchId: string) => road.store.dispatch(app.match.checkInMatch({matchId, userId}));

test.each([0, 10, -10])(
  'from the queue to a live match, with the phone’s clock %d minutes off',
  async minutes => {
    const {world} = road.sandbox;
    world.clockOffsetMs = -minutes * MINUTE_MS;
    const {getTime} = require('#/core/time/serverTime') as typeof import('#/core/time/serverTime');
    const asked = Date.now();
    await road.store.dispatch(getTime(undefined, {force: true}));
    const answerMs = Date.now() - asked;

    const matchId = await findMatch();
    await until(checkIn);
    expect(places()).toEqual([]);
    void road.store.dispatch(app.match.getMatch({matchId}));
    await until(() => app.match.selectMatchCheckIn(state(), {matchId})?.endTime);
    const left = app.match.selectMatchCheckInRemainingTime(state(), {matchId}) as number;
    const end = Date.parse(world.matches.get(matchId).createdAt) + world.matches.pace.checkIn;
    // The server tells its time in whole seconds, and the answer takes a while.
    expect(Math.abs(left - (end - world.now()))).toBeLessThan(2000 + answerMs);

    await accept(matchId);
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => app.match.selectMatchCheckInTotalCheckedIn(state(), {matchId}) === 10);
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => live()?.state === 'READY');
    expect(checkIn()).toBeUndefined();

    world.matches.advance(matchId);
    world.matches.advance(matchId);
    await until(() => !live());
  },
);

test('when another player declines, the user waits on', async () => {
  const matchId = await findMatch(hubId(1), {accept: MINUTE_MS});
  await until(checkIn);
  // Neither a network that is gone for a moment nor a call that hangs costs an acceptance.
  road.sandbox.control.fail({path: '/match/v1/checkin', status: 503, times: 2});
  road.sandbox.control.fail({path: '/match/v1/checkin', delay: 20_000});
  void accept(matchId);
  await road.until(state => app.match.selectMatchCheckedIn(state, {matchId}), 10_000);
  road.sandbox.world.matches.cancel(matchId, 'somebody');
  await until(() => !checkIn() && places()?.length === 1);
  expect(cooldown()).toBeNull();
  await road.store.dispatch(app.queues.leaveQueue({id: places()?.[0]?.queueId as string, userId}));
  await until(() => places()?.length === 0);
});

test('what happens while the connection is down is not missed', async () => {
  const {control, world} = road.sandbox;
  await join(hubId(1));
  await until(() => places()?.length === 1);
  // Services that have been down may need a moment more.
  control.fail({path: '/match/v1/matches/groupByState', status: 403});
  control.fail({path: '/queue/v2/player/user', status: 403, times: 2});
  // Some networks never let a realtime connection pass.
  control.realtime.drop(MINUTE_MS);
  const matchId = await findMatch();
  await until(() => checkIn() && places()?.length === 0);
  // The check-in screen needs the whole match, and nobody has pushed a thing.
  await until(() => app.match.selectMatchCheckIn(state(), {matchId})?.endTime);

  // The acceptance counts, only its answer is lost.
  world.matches.accept(matchId, userId);
  control.fail({path: '/match/v1/checkin', status: 500});
  await accept(matchId);
  await until(() => app.match.selectMatchCheckedIn(state(), {matchId}));

  control.realtime.drop();
  world.matches.advance(matchId);
  await until(live);
  const {isRealtimeConnected} =
    require('#/auth/realtime/edge') as typeof import('#/auth/realtime/edge');
  control.realtime.drop(300);
  await until(() => !isRealtimeConnected());
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
  // The list no longer names it, and an open room shows the match itself.
  await until(() => app.match.selectMatch(state(), {matchId})?.state === 'FINISHED');
});

test('a join that nobody pushes is found, also one whose answer is lost, and so is its match', async () => {
  const {control, world} = road.sandbox;
  control.realtime.drop(MINUTE_MS);
  const queue = world.queues.of(hubId(1))[0] as (typeof world.queues.all)[0];
  world.queues.join(world.demoPlayer, queue);
  control.fail({method: 'POST', path: '/queue', status: 504});
  await join(hubId(1));
  await until(() => places()?.length === 1);

  const seen = road.actions.length;
  const since = (type: string) => road.actions.slice(seen).filter(action => action.type === type);
  const foreign = ['<html>Log in to our network</html>', 'Log in to our network', ''];
  for (const [i, body] of foreign.entries()) {
    control.fail({path: '/queue/v2/player/user', status: 200, body});
    await until(() => since(app.queues.getUserQueues.failure.type).length > i);
    expect(places()).toHaveLength(1);
  }

  // A call that hangs must not take up the time in which to accept, nor a slow network hide the match.
  const asked = () => control.calls.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = asked();
  control.fail({path: '/match/v1/matches/groupByState', delay: 20_000});
  control.fail({path: '/match/v1/matches/groupByState', delay: 7000, times: 9});
  await until(() => asked() > before);
  const matchId = world.queues.findMatch(queue) as string;
  await road.until(checkIn, 18_000);
  control.heal();
  expect(since('time/getTime/pending')).toEqual([]);
  control.realtime.drop();
  world.matches.accept(matchId, userId);
  while (world.matches.advance(matchId) !== 'FINISHED');
  const {isRealtimeConnected, checkConnection} =
    require('#/auth/realtime/edge') as typeof import('#/auth/realtime/edge');
  checkConnection();
  await until(() => isRealtimeConnected() && !checkIn() && !live() && !places()?.length);
});

test('a captain votes in turn with the other, and calls an admin', async () => {
  const {store, sandbox} = road;
  const {matches} = sandbox.world;
  const votes = require('./votes/requests') as typeof import('./votes/requests');
  const {matchDemocracyUpdated} = require('./votes/events') as typeof import('./votes/events');
  const {createTicket} = require('./tickets/requests') as typeof import('./tickets/requests');
  matches.pace.voteTurn = MINUTE_MS;

  const matchId = await findMatch();
  await accept(matchId);
  await until(() => live()?.state === 'VOTING');
  await store.dispatch(votes.getMatchDemocracy({matchId}));
  const vote = () => state().matchDemocracies.entities[matchId];
  const dropped = () =>
    vote()?.tickets?.[0]?.entities.flatMap(({status}, i) => (status === 'drop' ? [i] : []));
  const drop = (entity: number, round: number) =>
    store.dispatch(votes.voteMatchDemocracy({matchId, ticket: 0, round, action: 'drop', entity}));

  // A turn of which a dead connection doesn't tell is soon over, so it is tested more than usual.
  await store.dispatch(app.match.getMatch({matchId}));
  const sending = jest.spyOn(WebSocket.prototype, 'send');
  const pings = () => sending.mock.calls.filter(([frame]) => frame === '{"type":"ping"}');
  await road.until(() => pings().length > 1, 12_000);
  sending.mockRestore();

  // Nothing that is pushed tells of it yet.
  await drop(2, 1);
  await until(() => dropped()?.includes(2));
  store.dispatch(matchDemocracyUpdated({matchId}, {id: 'road', subscribe: true}));
  await store.dispatch(votes.getMatchDemocracy({matchId}));
  await until(() => vote()?.conditions?.round === 3);
  expect(dropped()).toHaveLength(2);

  // One that shows by the time it is answered isn't read.
  const countReads = () =>
    road.actions.filter(({type}) => type === votes.getMatchDemocracy.request.type).length;
  const count = countReads();
  sandbox.control.fail({method: 'POST', path: '/democracy', status: 200});
  await drop(2, 1);
  expect(countReads()).toBe(count);

  // An admin has them begin anew, and the app holds a vote that is further on.
  const restarted = new Vote(matchId, {faction1: [userId]}, MINUTE_MS, sandbox.world);
  jest.spyOn(matches, 'voteOf').mockReturnValue(restarted);
  sandbox.world.push(`democracy-${matchId}`, 'voting_update', {entity: restarted.record});
  await until(() => vote()?.conditions?.round === 1);

  // It counts, only its answer is lost.
  restarted.cast(userId, {ticket: 0, round: 1, action: 'drop', entity: 3});
  sandbox.control.fail({method: 'POST', path: '/democracy', status: 504});
  await drop(3, 1);
  await until(() => dropped()?.includes(3));
  jest.restoreAllMocks();

  await store.dispatch(createTicket({matchGuid: matchId}));
  expect(Object.values(state().ticketsV2.entities)).toMatchObject([
    {status: 'open', match: {guid: matchId}},
  ]);
  while (matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
});

test('a check-in that runs out costs a wait, and the service says so', async () => {
  const matchId = await findMatch(hubId(2), {accept: MINUTE_MS});
  await until(checkIn);
  road.sandbox.control.fail({path: '/match/v2/match', status: 403});
  await road.store.dispatch(app.match.getMatch({matchId}));
  road.sandbox.world.matches.cancel(matchId);
  await until(() => !checkIn() && cooldown());
  // What could not be read is asked for again when it goes on.
  await until(() => app.match.selectMatch(state(), {matchId})?.version);
  expect(places()).toEqual([]);
  await join(hubId(2));
  const args = {entityType: 'hub', entityId: hubId(2), userId} as const;
  const {requestId} = app.queues.joinQueuesByEntity.getRequestIdAndPagination(args);
  expect(state().queueUserSubscriptions.requests[requestId]?.error).toMatchObject({
    response: {data: {message: 'Wait for your cooldown to end'}},
  });
});

test('a match that only a push has told of is loaded, and anew when it goes on', async () => {
  const {matchApi} = require('./match/api') as typeof import('./match/api');
  const {matches} = road.sandbox.world;
  Object.assign(matches.pace, {accept: MINUTE_MS, checkIn: MINUTE_MS});
  const matchId = await findMatch();
  const push = (entity?: object) =>
    road.sandbox.world.pushToPlayer(userId, 'match_status_update', {entity});
  const held = () => state().matches.entities[matchId];
  matches.accept(matchId, userId);
  await until(() => held()?.state === 'CHECK_IN');
  const asked = checkIn();

  // Only an open match room hears of the next states. An answer from before them comes after.
  const read = matchApi.getMatch;
  let deliver: (() => void) | undefined;
  jest.spyOn(matchApi, 'getMatch').mockImplementationOnce(async id => {
    const answer = await read(id);
    await new Promise<void>(resolve => {
      deliver = resolve;
    });
    return answer;
  });
  void road.store.dispatch(app.match.getMatch({matchId}));
  await until(() => deliver);
  matches.advance(matchId);
  await until(live);
  deliver?.();
  await until(() => held()?.state === live()?.state);

  // A push that comes again brings back what is over, until the match itself is asked.
  push(asked);
  await until(checkIn);
  await until(live);
  const played = live();
  while (matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
  push(played);
  await until(live);
  await until(() => !live());
});

test('a check-in that is over ends though its one push is lost', async () => {
  const {control, world} = road.sandbox;
  const matchId = await findMatch(hubId(1), {accept: MINUTE_MS, checkIn: 1000});
  await until(checkIn);
  await accept(matchId);
  const push = world.pushToPlayer.bind(world);
  const pushing = jest.spyOn(world, 'pushToPlayer').mockImplementation((id, event, message) => {
    if (event !== 'match_status_update') push(id, event, message);
  });
  const asked = () => control.calls.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = asked();
  await until(() => world.matches.get(matchId).state === 'CANCELLED');
  await road.until(() => !checkIn(), 15_000);
  expect(asked()).toBe(before + 1);
  pushing.mockRestore();
  while (places()?.length)
    await road.store.dispatch(app.queues.leaveQueue({id: places()?.[0]?.queueId ?? '', userId}));
});

test('a found match shows though its one push is lost', async () => {
  const {control, world} = road.sandbox;
  const push = world.pushToPlayer.bind(world);
  const pushing = jest.spyOn(world, 'pushToPlayer').mockImplementation((id, event, message) => {
    if (event !== 'match_status_update') push(id, event, message);
  });
  const matchId = await findMatch(hubId(1), {accept: MINUTE_MS, checkIn: MINUTE_MS});
  const asked = () => control.calls.filter(({path}) => path.endsWith('/groupByState')).length;
  const before = asked();
  await road.until(checkIn, 10_000);
  expect(asked()).toBe(before + 1);
  pushing.mockRestore();
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !checkIn() && !live());
});

test('where a match is played is known though its push says no more than that it is ready', async () => {
  const {world} = road.sandbox;
  const {matchStateUpdated} = require('./match/events') as typeof import('./match/events');
  const matchId = await findMatch(hubId(1), {configure: MINUTE_MS});
  await until(checkIn);
  road.store.dispatch(matchStateUpdated({matchId}, {id: 'road', subscribe: true}));
  while (world.matches.advance(matchId) !== 'CONFIGURING');
  await until(() => app.match.selectMatchState(state(), {matchId}) === 'CONFIGURING');
  // The player's own list has been compared with the match by then.
  await pause(1000);

  const push = world.push.bind(world);
  const pushing = jest.spyOn(world, 'push').mockImplementation((channel, event, message) => {
    if (!channel.startsWith('room_')) push(channel, event, message);
    else push(channel, 'match_state_update', {entity: {id: matchId, state: 'READY'}});
  });
  world.matches.advance(matchId);
  await until(() => app.match.selectServerAddress(state(), {matchId}));
  pushing.mockRestore();
  while (world.matches.advance(matchId) !== 'FINISHED');
  await until(() => !live());
});

test('an aborted match goes once the list lacks it, and a new date stands in the list', async () => {
  const {matches} = road.sandbox.world;
  const matchId = stageMatch(road.sandbox.world, 'SCHEDULED');
  const push = (event: string, entity: object) =>
    road.sandbox.world.pushToPlayer(userId, event, {entity: {id: matchId, ...entity}});
  const own = () => app.own.makeSelectCurrentUserMatch()(state(), {matchId});
  push('match_reschedule', {});
  await until(own);
  const {saveDraft, selectDraft} =
    require('#/core/memory/drafts') as typeof import('#/core/memory/drafts');
  road.store.dispatch(saveDraft(`results ${matchId}`, [{faction1: {score: 13}}]));
  matches.get(matchId).schedule = '2030-01-01T12:00:00Z';
  push('match_reschedule', {});
  await until(() => own()?.schedule === '2030-01-01T12:00:00Z');
  expect(selectDraft(state(), `results ${matchId}`)).toBeDefined();

  // A list that the player has asked for before comes after.
  const {getUserMatches} =
    require('./userMatches/requests') as typeof import('./userMatches/requests');
  const old = structuredClone({payload: matches.byState(userId)});
  const late = {path: '/match/v1/matches/groupByState', delay: 300, status: 200, body: old};
  road.sandbox.control.fail(late);
  await until(() => !isAskingForMatches());
  void road.store.dispatch(getUserMatches({userId}, {force: true}));
  matches.finish(matchId);
  push('match_status_update', {state: 'ABORTED', playing: true});
  await until(() => !own());
  await until(() => !selectDraft(state(), `results ${matchId}`));
});

test('who has lost one place in a hub keeps the other, as long as the service does', async () => {
  const {control, world} = road.sandbox;
  const [queue, other] = world.queues.of(hubId(1)) as [Queue, Queue];
  other.open = true;
  const leaveUnheard = async (leave: () => unknown) => {
    const push = jest.spyOn(world, 'pushToPlayer').mockImplementation();
    await leave();
    push.mockRestore();
  };
  await join(hubId(1));
  await until(() => places()?.length === 2);
  world.queues.leave(userId, queue);
  await until(() => places()?.length === 1);
  expect(places()).toMatchObject([{queueId: other.id}]);

  // One push for both.
  await join(hubId(1));
  await until(() => places()?.length === 2 && !isAsking('userQueues'));
  await leaveUnheard(() => world.queues.leave(userId, other));
  world.queues.leave(userId, queue);
  await until(() => places()?.length === 0);

  // A place of which only the app still knows can be left too.
  other.open = false;
  await join(hubId(1));
  await until(() => places()?.length === 1 && !isAsking('userQueues'));
  await leaveUnheard(() => world.queues.leave(userId, queue));
  control.fail({method: 'DELETE', path: '/queue/v1/player', status: 404});
  const leave = () => road.store.dispatch(app.queues.leaveQueue({id: queue.id, userId}));
  void leave();
  await until(() => places()?.length === 0);

  // Nor need a push tell of one that has been left.
  await join(hubId(1));
  await until(() => places()?.length === 1 && !isAsking('userQueues'));
  await leaveUnheard(leave);
  await until(() => places()?.length === 0);

  // Where one does, the queues are read for that alone.
  await join(hubId(1));
  await until(() => places()?.length === 1 && !isAsking('userQueues'));
  const {queueApi} = require('./queues/api') as typeof import('./queues/api');
  const leaveLate = queueApi.leaveQueue;
  jest.spyOn(queueApi, 'leaveQueue').mockImplementationOnce(async (...args) => {
    const answer = await leaveLate(...args);
    await until(() => places()?.length === 0);
    return answer;
  });
  const reading = jest.spyOn(queueApi, 'getUserQueues');
  await leave();
  await until(() => !isAsking('userQueues'));
  await pause(200);
  expect(reading).toHaveBeenCalledTimes(1);
  reading.mockRestore();
});

test('the app compares the clocks again when it comes back, and keeps what it knows if it can’t', async () => {
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const {control, world} = road.sandbox;
  const ahead = () => (state().time.entity.serverTimeOffset ?? 0) > MINUTE_MS;
  world.clockOffsetMs = 2 * MINUTE_MS;
  road.store.dispatch(appStateActive());
  await until(ahead);

  control.fail({path: '/time', status: 403});
  const count = () => road.actions.filter(({type}) => type === 'time/getTime/failed').length;
  road.store.dispatch(appStateActive());
  await until(() => count() === 1);
  expect(ahead()).toBe(true);
  world.clockOffsetMs = 0;
});

test('who comes back to the app is asked about once, and who has left not at all', async () => {
  const {fetchCurrentSessionRequest} =
    require('#/auth/session/actions') as typeof import('#/auth/session/actions');
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const asked = () =>
    road.sandbox.control.calls.filter(({path}) => path.endsWith('/groupByState')).length;
  await until(() => !isAskingForMatches());
  const first = asked();
  road.store.dispatch(fetchCurrentSessionRequest());
  await until(() => asked() === first + 1 && !isAskingForMatches());
  road.store.dispatch(appStateActive());
  await until(() => !isAskingForMatches());
  expect(asked()).toBe(first + 2);

  road.store.dispatch({type: 'UNAUTH'});
  road.store.dispatch(appStateActive());
  await pause();
  expect(asked()).toBe(first + 2);
});
