/*
 * Runs the flows that change the player's own account against a sandbox server, and checks that
 * the session and the copies of its data in other slices end up the same. `beforeAll` starts one
 * signed-in app, and all tests share its store and its world, so a test sees what earlier ones
 * have linked, bought or renamed. Thunks go through `run`, or through `operate` if an account
 * operation has to finish first. Copies are refetched in the background, which is why they are
 * checked with `waitForState` and the session mostly with a plain `expect`.
 */
import {inspect} from 'node:util';
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {TAKEN_NAME} from '#sandbox/world/gameAccounts';
import {CHILD_GAMES, PARENT_GAME} from '#sandbox/world/games';
import {PRODUCTS} from '#sandbox/world/memberships';
import {GAMES, getPlayerId, HIDDEN_GAME, MISSIONS, UNPLAYED_GAMES} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../tests/testApp';

const userId = getPlayerId('demo');
/**
 * Setup removes this game from the demo player, so that the first test can link it.
 */
const game = GAMES.siege.id;
const platform = 'steam';

let testApp: TestApp;
let app: ReturnType<typeof load>;

/** Requires the modules late, because they read the sandbox's URL when they are loaded. */
const load = () => ({
  ...(require('#/games/data/accounts/requests') as typeof import('#/games/data/accounts/requests')),
  ...(require('#/games/data/accounts/selectors') as typeof import('#/games/data/accounts/selectors')),
  ...(require('#/games/data/accounts/offeredGames') as typeof import('#/games/data/accounts/offeredGames')),
  ...(require('#/games/data/profile/requests') as typeof import('#/games/data/profile/requests')),
  ...(require('#/missions/data/campaign/requests') as typeof import('#/missions/data/campaign/requests')),
  ...(require('#/missions/data/memberships/selectors') as typeof import('#/missions/data/memberships/selectors')),
  ...(require('#/missions/data/monetization/requests') as typeof import('#/missions/data/monetization/requests')),
  ...(require('#/missions/data/summaries/requests') as typeof import('#/missions/data/summaries/requests')),
  ...(require('#/users/data/summaries/requests') as typeof import('#/users/data/summaries/requests')),
  ...(require('#/users/data/user/requests') as typeof import('#/users/data/user/requests')),
  events: {
    ...(require('#/games/data/accounts/events') as typeof import('#/games/data/accounts/events')),
    ...(require('#/missions/data/memberships/events') as typeof import('#/missions/data/memberships/events')),
  },
});

/**
 * Async, so that callers can await thunks and plain actions such as `REALTIME_RESUMED` alike.
 */
const run = async (thunk: unknown) => testApp.store.dispatch(thunk as UnknownAction);
const state = (): RootState => testApp.store.getState();
const getOwnProfile = () => state().users.entities[userId];

/**
 * Awaiting the thunk alone isn't enough, because an account operation can still be running
 * afterwards. The error is therefore read only once `selectIsRegistering` is false. Returns
 * undefined if the store contains no error, so success is checked with `toBeUndefined`.
 */
async function operate(thunk: unknown) {
  await run(thunk);
  await testApp.waitForState(now => !app.selectIsRegistering(now));
  return app.selectError(state())?.code;
}

/**
 * Plays a complete sign-in at the platform. `begin` leaves a redirect URL in the store, the code
 * is taken from its query, and `redirectPlatform` then hands that code back as the platform would.
 * `reply` is spread last, so it can add or replace fields of the answer, for example `profile:
 * 'private'`.
 */
async function signInAtPlatform(begin: typeof app.registerPlatform, reply = {}) {
  await run(begin({platform}));
  const code = new URL(app.selectPlatformRedirectUrl(state()) ?? '').searchParams.get('code');
  await run(app.resetPlatformRegistration());
  // Only actions from here on are searched for the code. The redirect URL itself contains it, so
  // earlier actions may do so, too.
  const before = testApp.actions.length;
  const error = await operate(
    app.redirectPlatform({platform, token_type: platform, code, ...reply}),
  );
  const requests = Object.keys(app.selectRequests(state()));
  // The code must not remain in actions or request states. The depth is raised because `inspect`
  // otherwise shortens deeply nested objects to `[Object]`, and the check would pass although the
  // code is in there.
  expect(inspect([testApp.actions.slice(before), requests], {depth: 9})).not.toContain(code);
  return error;
}

beforeAll(async () => {
  testApp = await startTestApp({
    isSignedIn: true,
    settings: {__HIDDEN_GAMES__: btoa(HIDDEN_GAME.id)},
    prepare: ({world}) => delete world.demoPlayer.games[game],
  });
  app = load();
  const {world} = testApp.sandbox;
  world.gameAccounts.delays.operation = 0;
  await testApp.waitForState(now => app.selectMemberships(now).length === 2);
  // Treats each export of the two event modules as an action creator, so an export of another kind
  // would break this loop. The last test uses the same `id` to unsubscribe.
  for (const event of Object.values(app.events))
    await run(event({userId}, {id: 'test', subscribe: true}));
  // Memberships lack `slots` if they come from an event, which shows that the subscription works.
  await testApp.waitForState(now => {
    // Buys inside the condition, so the purchase is repeated with each check. The event of a
    // single purchase could be sent before the subscription is active, and the wait would then
    // never end.
    world.memberships.buy(world.demoPlayer, PRODUCTS.supporter);
    return app.selectMemberships(now)[0]?.slots === undefined;
  });
  await run(app.getGames({}));
  // `watchOwnAccount` refetches a copy only if its slice already has an entry for the user.
  // Without this request and the next one, the tests would wait in vain for `users` and
  // `userSummaries_next` to change.
  await run(app.getUserById({userId}));
  await run(app.getUserSummaries([userId]));
});

test('links a game through its platform, and updates all copies of the account', async () => {
  // Called three times below: before the platform is linked, after its sign-in has expired, and
  // after a new sign-in. Only the last call succeeds.
  const register = () => operate(app.registerGame({game, params: {platform}}));
  expect(await register()).toBe('game_user_bg16');
  expect(await signInAtPlatform(app.registerPlatform, {profile: 'private'})).toBe(
    'platform_user_bg2',
  );
  expect(await signInAtPlatform(app.registerPlatform)).toBeUndefined();
  expect(state().session?.platforms).toHaveProperty(platform);

  testApp.sandbox.world.gameAccounts.expireSignIn(testApp.sandbox.world.demoPlayer);
  expect(await register()).toBe('platform_user_bg5');
  expect(await signInAtPlatform(app.refreshPlatform, {profile: 'private'})).toBe(
    'platform_user_bg2',
  );
  // A refused refresh leaves the token expired. After the accepted one, the selector returns
  // undefined and not false.
  expect(app.selectIsTokenExpiredForPlatform(state(), {platform})).toBe(true);
  await signInAtPlatform(app.refreshPlatform);
  expect(app.selectIsTokenExpiredForPlatform(state(), {platform})).toBeUndefined();

  expect(await register()).toBeUndefined();
  expect(app.selectIsGameRegistered(state(), {gameId: game})).toBe(true);
  expect(state().session?.games?.[game]).toMatchObject({game_name: 'demo', skill_level: 3});
  // The session is already up to date here, but the summary and the profile follow only when their
  // refetch has finished.
  await testApp.waitForState(now => now.userSummaries_next.entities[userId]?.games?.includes(game));
  await testApp.waitForState(() => getOwnProfile()?.games?.[game]);

  // Returns to the first region at the end, so the copies must also accept a value that they had
  // before.
  for (const region of ['NA', 'EU', 'NA']) {
    await run(app.updateGameRegion({game, update: {region}}));
    expect(state().session?.games?.[game]).toMatchObject({region, zelvan_elo: 1000});
    await testApp.waitForState(() => getOwnProfile()?.games?.[game]?.region === region);
  }

  // The next test relies on this, because it expects the demo player to have no platforms.
  await run(app.deletePlatform({platform}));
  expect(state().session?.platforms).toEqual({});
});

test('ignores a platform sign-in of another player', async () => {
  const {world} = testApp.sandbox;
  // The code belongs to Jun's sign-in, while the app is signed in as the demo player.
  const code = world.gameAccounts.startSignIn(world.getPlayerByNickname('Jun'), 'register');
  await run(app.redirectPlatform({platform, code}));
  expect(app.selectIsRegistering(state())).toBe(false);
  expect(world.demoPlayer.platforms).toEqual({});
});

test('offers a parent game until all its child games are linked, but never a hidden game', async () => {
  const selectLeft = app.makeSelectRegisterPlatformGames();
  const unplayedIds = Object.values(UNPLAYED_GAMES).map(({id}) => id);
  // Reduces the offered games to pairs of ID and number of children left, such as
  // `[PARENT_GAME.id, 2]`. Unplayed games are left out, because they would be offered throughout
  // the test.
  const left = () =>
    selectLeft(state())
      .filter(({id}) => !unplayedIds.includes(id))
      .map(({id, children}) => [id, children?.length]);
  const [first = '', second = ''] = CHILD_GAMES.map(({id}) => id);
  const link = (game: string, game_name: string) =>
    operate(app.registerGame({game, params: {game_name}}));

  // A refused name links nothing, so both child games are still offered afterwards.
  expect(await link(first, TAKEN_NAME)).toBe('game_user_bg6');
  expect(left()).toEqual([[PARENT_GAME.id, 2]]);
  // The spaces around the name are deliberate: `'  Rook '` has to be stored as `'Rook'`.
  await link(first, '  Rook ');
  expect(state().session?.games?.[first]).toMatchObject({game_name: 'Rook', tags: ['manual']});
  expect(left()).toEqual([[PARENT_GAME.id, 1]]);
  expect(Object.keys(app.makeSelectGameChildren()(state(), {parentId: PARENT_GAME.id}))).toEqual([
    second,
  ]);
  // Uses `run` and not `operate`, because this link is completed only by the answer to the
  // redirect on the next line.
  await run(app.registerGame({game: second, params: {game_name: 'Rook'}}));
  await fetch(`${app.selectGameRedirect(state())}&answer=yes`);
  await testApp.waitForState(() => left().length === 0);
  expect(app.makeSelectIsGameAvailable()(state(), {gameId: HIDDEN_GAME.id})).toBe(false);
});

test('updates all copies of the nickname, and allows an old one to be reused', async () => {
  const {world} = testApp.sandbox;
  for (const nickname of ['Alpha', 'Beta', 'Alpha']) {
    // Grants one rename per round. The attempt after the loop gets no such permission, so the
    // nickname stays `Alpha`.
    world.memberships.allowRename(world.demoPlayer);
    await run(app.updateUserNicknameViaBenefit({nickname}));
    expect(state().session?.nickname).toBe(nickname);
    await testApp.waitForState(
      now => now.userSummaries_next.entities[userId]?.nickname === nickname,
    );
    await testApp.waitForState(() => getOwnProfile()?.nickname === nickname);
  }
  await run(app.updateUserNicknameViaBenefit({nickname: 'TooSoon'}));
  expect(state().session?.nickname).toBe('Alpha');
});

test('adds claimed points to the account', async () => {
  const campaignId = MISSIONS.fiveWins.id;
  // Read before the claim, because the expected total builds on it: with 100 points and a reward
  // of 50, the wait ends at 150.
  const points = state().session?.zelvan_points ?? 0;
  await run(app.getCampaign({campaignId}));
  const rewards = state().campaign.entities[campaignId]?.rewards ?? [];
  const reward = rewards.find(
    ({status, type}) => status === 'available' && type === 'zelvan_points',
  );
  await run(app.claimCampaignReward({campaignId, rewardId: reward?.id ?? ''}));
  await testApp.waitForState(
    ({session}) => session?.zelvan_points === points + (reward?.points?.amount ?? 0),
  );
  // Without a reward, the expected total would equal the old balance and the wait would end at
  // once. This check makes the test fail in that case.
  expect(reward?.points?.amount).toBeGreaterThan(0);
});

test('updates memberships that end or pause, even if their events were missed', async () => {
  const {memberships, demoPlayer} = testApp.sandbox.world;
  const summaries = () => state().userMembershipsSummaries.entities[userId];
  // Creates the entry that `watchOwnAccount` needs before it refetches these summaries.
  await run(app.getUserMembershipSummaries({userId}));

  memberships.end(demoPlayer, PRODUCTS.supporter);
  await testApp.waitForState(() => summaries()?.length === 1);
  expect(summaries()).toMatchObject([
    {membershipType: 'premium', nicknameChange: {eligible: false}},
  ]);
  expect(app.selectUserOrganizerMemberships(state())).toEqual([]);

  memberships.pause(demoPlayer, PRODUCTS.premium);
  await testApp.waitForState(() => summaries()?.length === 0);
  expect(app.selectMemberships(state())).toEqual([]);
  // A paused membership disappears from the lists above, but this selector still returns it.
  expect(app.selectUserZELVANMembership(state())?.paused).toBe(true);

  // Ends the subscription from `beforeAll`, so that the app isn't told when the membership ends on
  // the next line. The app has to catch up after `REALTIME_RESUMED` instead.
  await run(app.events.membershipsUpdated({userId}, {id: 'test', subscribe: false}));
  memberships.end(demoPlayer, PRODUCTS.premium);
  await run({type: 'REALTIME_RESUMED'});
  await testApp.waitForState(now => !app.selectUserZELVANMembership(now));
});
