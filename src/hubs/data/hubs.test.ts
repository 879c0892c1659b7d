/*
 * Runs the hub, membership, invitation, leaderboard, organizer, space and rule requests in a
 * signed-in test app against a sandbox server. Most tests send a request through the real store
 * with `send` and then check the stored record, a selector or the sandbox's own world. All tests
 * share one app, so the store, the world and the request log keep what earlier tests left behind.
 * That is why some tests compare with a value taken at their start.
 */
import type {RootState} from '#/app/rootReducer';
import type {RequestThunk} from '#/core/requests/types';
import {getSpaceId} from '#sandbox/world/organizers';
import {GAMES, HUBS, ORGANIZERS, TOURNAMENTS} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';

let testApp: TestApp;
let userId: string;
/**
 * These `typeof import` types load nothing at runtime. The modules themselves are loaded in
 * `beforeAll`.
 */
let app: typeof import('./hub/requests') &
  typeof import('./memberships/requests') &
  typeof import('./memberships/selectors') &
  typeof import('./memberships/events') &
  typeof import('./invitations/requests') &
  typeof import('./invitations/selectors') &
  typeof import('./leaderboards/requests') &
  typeof import('./organizers/requests') &
  typeof import('./spaces/requests') &
  typeof import('./spaces/selectors') &
  typeof import('./rules/requests') &
  Pick<typeof import('./userRankings/requests'), 'getUserLeaderboardRankings'>;

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  // The modules are required only after `startTestApp` has finished. Static imports at the top
  // would evaluate them before the test app is set up.
  app = {
    ...require('./userRankings/requests'),
    ...require('./hub/requests'),
    ...require('./memberships/requests'),
    ...require('./memberships/selectors'),
    ...require('./memberships/events'),
    ...require('./invitations/requests'),
    ...require('./invitations/selectors'),
    ...require('./leaderboards/requests'),
    ...require('./organizers/requests'),
    ...require('./spaces/requests'),
    ...require('./spaces/selectors'),
    ...require('./rules/requests'),
  };
  userId = testApp.sandbox.world.demoPlayer.id;
  // Without this wait, the first test could send requests before the session is in the store.
  await testApp.waitForState(state => state.session);
});

/**
 * Reads the store anew on each call, so that checks after a dispatch don't see an old state.
 */
const state = (): RootState => testApp.store.getState();
const isMember = (hubId: string) => Boolean(app.selectUserHubMembership(state(), {hubId, userId}));

/** Sends a request and returns its record together with the entity that the response stored. */
async function send<A, R>(thunk: RequestThunk<A, R>, args: A) {
  await testApp.store.dispatch(thunk(args));
  const slice = thunk.selectDomain(state());
  // The record is found by the id that the thunk derives from the same arguments, so `args` must
  // not be changed while the request runs.
  const record = slice.requests[thunk.getRequestIdAndPagination(args).requestId];
  // `result` is used as the key of the stored entity. If the slice has no `entities` or none under
  // this key, `data` is undefined.
  return {
    ...record,
    data: 'entities' in slice ? (slice.entities[String(record?.result)] as R) : undefined,
  };
}

test('loads the games after signing in, without sending the access token', async () => {
  // The test doesn't request the games itself. It waits until the app has loaded them.
  await testApp.waitForState(
    ({games}) => games.entities[GAMES.siege.id]?.frontend?.shortLabel === 'CS2',
  );
  const call = testApp.sandbox.control.requests.find(({path}) => path === '/config/v1/games');
  // The comma in the query is expected in its encoded form, `%2C`, because the log keeps the query
  // as it was sent.
  expect([String(call?.query), call?.headers.authorization]).toEqual([
    'filter=core%2Cfrontend',
    undefined,
  ]);
});

test("loads a hub's organizer and rules by the ids in the hub", async () => {
  const {data: hub} = await send(app.getHub, {hubId: HUBS.evening.id});
  const organizer = await send(app.getOrganizerById, {organizerId: hub?.organizerGuid ?? ''});
  expect(organizer.data?.name).toBe(hub?.organizerName);
  // The pattern looks for a line that starts with `# `, a top-level Markdown heading, so the
  // rule's actual text must have arrived.
  expect((await send(app.getRule, {ruleId: hub?.rulesGuid ?? ''})).data?.body).toMatch(/^# /m);
});

test('updates the membership when a player joins, leaves or is removed from a hub', async () => {
  const member = {hubId: HUBS.pitLane.id, userId};
  // Before `joinHub` is sent, asking for the membership must already end as loaded and without an
  // error.
  expect(await send(app.getHubMembership, member)).toMatchObject({status: 'loaded', error: null});
  await send(app.joinHub, member);
  expect(isMember(member.hubId)).toBe(true);
  // The fault answers the next hub request with an empty membership, as if the player had been
  // removed. It is used up by that request, so the second forced fetch gets the real membership
  // again.
  testApp.sandbox.control.addFault({path: '/hub', status: 200, body: {payload: null}});
  // `send` can't pass options, so the thunk is dispatched directly. `force` asks for a new request
  // although this membership was fetched before.
  await testApp.store.dispatch(app.getHubMembership(member, {force: true}));
  expect(isMember(member.hubId)).toBe(false);
  await testApp.store.dispatch(app.getHubMembership(member, {force: true}));
  expect(isMember(member.hubId)).toBe(true);
  await send(app.leaveHub, member);
  expect(isMember(member.hubId)).toBe(false);
  // Leaving twice fails, and the record's `error` is then the plain error code instead of an error
  // object.
  expect((await send(app.leaveHub, member)).error).toBe('membership_not_found');

  // The cached list is still fresh when the player joins, but it must be refetched to include the
  // new hub.
  await send(app.getHubMemberships, {userId});
  await send(app.joinHub, member);
  expect((await send(app.getHubMemberships, {userId})).result).toContain(
    `${member.hubId}|${userId}`,
  );
  // The player is a member again at this point. From here on, no leave request is sent, so the
  // membership can only disappear through the `hub_left` event.
  testApp.store.dispatch(app.hubUserLeft({userId}, {id: 'road', subscribe: true}));
  const {world} = testApp.sandbox;
  // Repeat the event until the app receives it, because the subscription might not be active yet.
  await testApp.waitForState(() => {
    world.emitToPlayer(userId, 'hub_left', {entity: {guid: member.hubId}});
    return !isMember(member.hubId);
  });
});

test('lets a player join an invite-only hub repeatedly with the same invitation', async () => {
  const member = {hubId: HUBS.innerCircle.id, userId};
  // This is the sandbox's own member list, so the checks below prove that the server added the
  // player, not just the store.
  const {members} = testApp.sandbox.world.hubs.get(member.hubId);
  expect((await send(app.joinHub, member)).status).toBe('failed');
  await send(app.getInviteByCode, {code: 'inner-circle'});
  expect(app.selectInviteByCode(state(), {code: 'inner-circle'})).toMatchObject({
    entity: {id: member.hubId},
    expiredAt: expect.any(String),
  });
  // The second round fails if accepting an invitation uses it up.
  for (const _ of ['first', 'again']) {
    await send(app.acceptInvite, {inviteId: 'inner-circle'});
    expect(members.has(userId)).toBe(true);
    await send(app.leaveHub, member);
  }
  // The message is expected at `response.data.message`, which is where `parseInviteError` reads
  // the description.
  expect((await send(app.acceptInvite, {inviteId: 'expired'})).error).toMatchObject({
    response: {data: {message: 'This invitation has expired'}},
  });
});

test("adds the player to the inviter's tournament team until the team is full", async () => {
  const {world} = testApp.sandbox;
  const {entries} = world.tournaments.get(TOURNAMENTS.nightOpen.id);
  const link = {
    entity_type: 'championship',
    entity_id: TOURNAMENTS.nightOpen.id,
    type: 'tournament_participation',
  } as const;
  // Creating a link fails here, but the same call succeeds below, once the player is in the
  // captain's team.
  expect((await send(app.createInvite, link)).status).toBe('failed');

  const captain = world.getPlayerByNickname('Anouk');
  const entry = entries.join(captain, captain.id);
  await send(app.acceptInvite, {inviteId: world.invitations.create(captain, link).code});
  // The captain comes first in the roster, followed by players in the order in which they joined.
  expect(entry.roster).toEqual([captain.id, userId]);

  const code = (await send(app.createInvite, link)).data?.code ?? '';
  // Accepts directly in the sandbox, because the app is signed in as one player only.
  const accept = (nickname: string) =>
    world.invitations.accept(code, world.getPlayerByNickname(nickname));
  // The captain, the demo player and these five make seven members, so the eighth player, `lumen`,
  // is refused.
  for (const nickname of ['Bixby', 'Teodor', 'halfmoon', 'Okoro', 'Wren']) accept(nickname);
  expect(() => accept('lumen')).toThrow('This team is full');
});

test("adds the points of a hub's match to the hub's leaderboard", async () => {
  const {queues, matches, demoPlayer} = testApp.sandbox.world;
  const choice = {entityType: 'hub', entityId: HUBS.emberNights.id, userId} as const;
  const {data: before} = await send(app.getUserLeaderboardRankings, choice);
  // Takes the first queue of the hub. The cast is needed where the compiler treats an indexed
  // element as possibly undefined.
  const id = matches.create(
    queues.getQueuesByEntity(choice.entityId)[0] as (typeof queues.allQueues)[0],
    [demoPlayer],
  );
  expect(matches.getFactions(id)).toHaveLength(GAMES.pubgMobile.factions);
  // Each call moves the match on by one status, so four calls take it from creation to the end.
  expect([1, 2, 3, 4].map(() => matches.advance(id))).toEqual([
    'CONFIGURING',
    'READY',
    'ONGOING',
    'FINISHED',
  ]);
  const {data: after} = await send(app.getUserLeaderboardRankings, {
    ...choice,
    leaderboardType: 'hub_general',
  });
  // One finished match adds 3 points. A player without a ranking before counts as 0 and must now
  // have exactly 3.
  expect(after?.points).toBe((before?.points ?? 0) + 3);
});

test.each(['..', '../../../users/v1/sessions/me', 'x?y=1', ''])(
  'the code or id "%s" of a link cannot change the path of a request',
  async crafted => {
    const {requests} = testApp.sandbox.control;
    // Earlier tests have filled the log, so only the requests after this position are examined.
    const before = requests.length;
    expect((await send(app.acceptInvite, {inviteId: crafted})).status).toBe('failed');
    expect((await send(app.getHub, {hubId: crafted})).status).toBe('failed');
    // The app may send other requests in the meantime. Only those to the hub and invitation
    // services matter here.
    const paths = requests
      .slice(before)
      .map(({path}) => path)
      .filter(path => /^\/(hubs|invitations)/.test(path));
    const segment = encodeURIComponent(crafted);
    // `..` and the empty string have at most two characters, and for them no request may be sent:
    // encoding leaves dots as they are, so `..` would still be a step up in the path. The longer
    // values must arrive as one encoded segment, for example `/hubs/v1/hub/x%3Fy%3D1`.
    expect(paths).toEqual(
      crafted.length > 2 ? [`/invitations/v1/invite/${segment}`, `/hubs/v1/hub/${segment}`] : [],
    );
  },
);

test('stores the client id of each space separately', async () => {
  const [a = '', b = ''] = [ORGANIZERS.zelvan.id, ORGANIZERS.lantern.id].map(getSpaceId);
  // Space `a` is requested again after `b`. If both shared one stored client id, that of `b` could
  // remain after the last request and the check would fail.
  for (const spaceId of [a, b, a]) await send(app.getSpaceAction, {spaceId});
  expect(app.selectSpaceClientId(state(), {spaceId: a})).toContain(ORGANIZERS.zelvan.id);
});

test("completes a screening step when the player signs in to the organizer's app", async () => {
  const {world, url} = testApp.sandbox;
  // Uses the first tournament that has a screening, so the test doesn't depend on a particular
  // one.
  const screening = world.tournaments
    .getAllTournaments()
    .find(({screening}) => screening)?.screening;
  const {data: space} = await send(app.getSpaceAction, {spaceId: screening?.spaceId ?? ''});
  // The screening must be started first, so that there is progress in which the `app` step can be
  // completed.
  screening?.start(userId);
  // The client id comes from the organizer's space and ties this sign-in to the organizer's app.
  // `fetch` sends `URLSearchParams` as a form, like a login page does.
  const body = new URLSearchParams({
    nickname: 'demo',
    password: world.password,
    client_id: space?.default_client_id ?? '',
  });
  await fetch(`${url}/login`, {method: 'POST', body});
  expect(screening?.toProgressRecord(userId).steps.find(({id}) => id === 'app')?.completed).toBe(
    true,
  );
});

test("returns the same ranking for the player as in the season's pages", async () => {
  const hub = {entityType: 'hub', entityId: HUBS.evening.id} as const;
  const {data: boards} = await send(app.getEntityLeaderboards, hub);
  // The season is taken from the hub's current leaderboard, so both requests below refer to the
  // same ranking.
  const params = {
    ...hub,
    leaderboardType: 'hub_season',
    season: boards?.currentLeaderboard?.season,
  } as const;
  const {data: own} = await send(app.getUserLeaderboardRankings, {...params, userId});
  // Positions start at 1 and offsets at 0. A player at position 21 gives offset 20, so the page
  // begins with that player and its first entry must equal `own`.
  const offset = (own?.position ?? 0) - 1;
  const {data: page} = await send(app.getLeaderboardRankings, {params, limit: 20, offset});
  expect(page?.rankings?.[0]).toEqual(own);
  expect(own?.placement?.entity_name).toBe('demo');
});

test('formats lists and objects in queries as each service expects them', async () => {
  // The API functions are called directly here, because the test is about the query they send and
  // not about the store.
  const leaderboards: typeof import('./leaderboards/api') = require('./leaderboards/api');
  const organizers: typeof import('./organizers/api') = require('./organizers/api');
  // Ignores a failed call, since only the query that was sent matters. It takes the latest request
  // under the prefix and decodes it to keep the expected strings readable.
  const queryOf = async (call: Promise<unknown>, prefix: string) => {
    await call.catch(() => {});
    const sent = testApp.sandbox.control.requests
      .filter(({path}) => path.startsWith(prefix))
      .at(-1);
    return decodeURIComponent(String(sent?.query));
  };
  const params = {games: ['a', 'b'], regions: ['EU'], limit: 5};
  // Lists are sent as repeated keys in the singular: `games: ['a', 'b']` becomes `game=a&game=b`.
  expect(
    await queryOf(
      leaderboards.getLeaderboards('hub', 'event', 'ONGOING', {params}),
      '/leaderboard',
    ),
  ).toBe('limit=5&entityType=hub&type=event&status=ONGOING&game=a&game=b&region=EU');
  // Here the rounds are joined with a comma under one key, and `segment` is sent twice, as `group`
  // and as `segment`.
  expect(
    await queryOf(
      leaderboards.getLeaderboardStandings('c', {rounds: [1, 2], segment: 1}),
      '/leaderboard',
    ),
  ).toBe('round=1,2&group=1&segment=1');
  // The organizer service gets brackets instead: nested objects by key, list items by index.
  expect(
    await queryOf(organizers.getReports('o', {by: {hub: 'h'}, ids: ['x']}), '/organizers'),
  ).toBe('by[hub]=h&ids[0]=x');
});
