/*
 * Plays matchmaking end to end against the sandbox world, from joining a hub's queues to a match
 * that ends or is declined. The tests dispatch requests or move the world on, then wait until
 * selectors show the result in the store. All cases share one store and one world, so each starts
 * from what the previous one left behind.
 */
import {hubId} from '#sandbox/world/queues';
import {type Road, startRoad} from '../../tests/road';
import type {MatchState} from './match/types';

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
  Object.assign(road.sandbox.world.matches.pace, {accept: 5, vote: 5, voteTurn: 5, configure: 5});
});

const until = (isReached: () => unknown) => road.until(isReached);
const state = () => road.store.getState();
const places = () => app.queues.selectCurrentUserQueue(state(), {userId})?.players;
const checkIn = () => app.own.selectCurrentUserCheckin(state());
const live = () => app.own.makeSelectCurrentUserLiveUserMatches()(state())?.[0];

async function findMatch(): Promise<string> {
  const {world} = road.sandbox;
  const [queue] = world.queues.of(hubId(1));
  const args = {entityType: 'hub', entityId: hubId(1), userId} as const;
  await road.store.dispatch(app.queues.joinQueuesByEntity(args));
  // The place must have reached the store first, otherwise the later check that it is gone could
  // pass without it ever having arrived.
  await until(() => places()?.length === 1);
  return world.queues.findMatch(queue as NonNullable<typeof queue>) as string;
}

const accept = (matchId: string) => road.store.dispatch(app.match.checkInMatch({matchId, userId}));

test.each([0, 10, -10])(
  'from the queue to a live match, with the phone’s clock %d minutes off',
  async minutes => {
    const {world} = road.sandbox;
    // The offset moves the world's clock, not the phone's, so the sign is reversed: 10 gives
    // -600,000, which puts the world ten minutes behind the phone.
    world.clockOffsetMs = -minutes * MINUTE_MS;
    const {getTime} = require('#/core/time/serverTime') as typeof import('#/core/time/serverTime');
    // The shared store may still hold the time learned under the previous case's offset.
    await road.store.dispatch(getTime(undefined, {force: true}));

    const matchId = await findMatch();
    await until(checkIn);
    expect(places()).toEqual([]);
    await road.store.dispatch(app.match.getMatch({matchId}));
    const left = app.match.selectMatchCheckInRemainingTime(state(), {matchId}) as number;
    // A clock error left uncorrected would be 600,000 here, far outside this tolerance.
    expect(Math.abs(left - world.matches.pace.checkIn)).toBeLessThan(3000);

    await accept(matchId);
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => app.match.selectMatchCheckInTotalCheckedIn(state(), {matchId}) === 10);
    // Checked again, because the other players' updates must not overwrite the user's own
    // acceptance.
    expect(app.match.selectMatchCheckedIn(state(), {matchId})).toBe(true);
    await until(() => live()?.state === ('READY' satisfies MatchState));
    expect(checkIn()).toBeUndefined();

    // From READY, the match stops being live only after both steps.
    world.matches.advance(matchId);
    world.matches.advance(matchId);
    await until(() => !live());
  },
);

test('another player declines: the user waits on in the queue', async () => {
  const matchId = await findMatch();
  await until(checkIn);
  await accept(matchId);
  road.sandbox.world.matches.cancel(matchId, 'somebody');
  // Both are checked together, because the check-in may vanish before the place in the queue is
  // back.
  await until(() => !checkIn() && places()?.length === 1);
});
