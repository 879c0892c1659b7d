/*
 * Runs the linker in a test app against a sandbox service and checks what reaches the listeners,
 * the store and the demo player; two further tests cover the reply reader and `validateFields`.
 * `startRoad` is called once, so the linking tests share one store, one player and one action log,
 * and later tests build on accounts linked earlier. Each `makeView` creates a linker with a fake
 * sign-in page: `nextPage` waits until a page opens, its `end` closes it, and `bring` delivers a
 * URL from outside.
 */
import {CHILD_GAMES} from '#sandbox/world/games';
import {GAMES} from '#sandbox/world/story';
import {type Road, startRoad} from '../../../tests/road';
import {readSignInReply} from './signInReply';
import {validateFields} from './validateFields';

const APP = 'com.zelvan.mobile://open-id';

// Covers a percent-encoded value, a key without `=`, an entry that must be left out (`platform`),
// a `%` that can't be decoded and a foreign address. The last two must give undefined and not
// throw.
test.each([
  [`${APP}#token_type=steam&sig=YQ%3D%3D&bare`, {token_type: 'steam', sig: 'YQ==', bare: true}],
  ['https://a.test/open-id#x=%41&platform=..#more', {x: '%41'}],
  [`${APP}#x=%`, undefined],
  ['zelvan://login#token_type=steam', undefined],
])('the reply in %s', (url, reply) => expect(readSignInReply(url)).toEqual(reply));

test('a rule that cannot be read passes, and one without words has ours', () => {
  // Only the second rule can produce a message, because the first pattern doesn't compile. The
  // single expected text joins the `en` label and the fallback: `Number: No`.
  const validations = ['(?<', '^\\d+$'].map(regex => ({regex, error_message: {en: ''}}));
  const fields = [{name: 'id', label: {en: 'Number'}, validations}];
  expect(validateFields(fields, {id: 'x'}, {locale: 'de', fallback: 'No'})).toEqual(['Number: No']);
});

describe('linking through the platform', () => {
  const game = GAMES.siege.id;
  const platform = 'steam';
  const link = {game, params: {platform}};
  let road: Road;

  beforeAll(async () => {
    road = await startRoad({
      isSignedIn: true,
      // Linking can be observed only if the player doesn't have the game at the start.
      prepare: ({world}) => delete world.demoPlayer.games[game],
    });
    const {world} = road.sandbox;
    world.gameAccounts.pace.operation = 0;
    // Subscribes to every event that the module exports. An export that isn't an action creator
    // would fail here.
    for (const event of Object.values<CallableFunction>(require('#/games/data/accounts/events')))
      road.store.dispatch(event({userId: world.demoPlayer.id}, {id: 'test', subscribe: true}));
    // The channel is open once something has come through it.
    const probe = {operation: 'register', type: 'game', error: {code: 'probe'}};
    // The condition has a side effect: it pushes another probe each time it is evaluated, since a
    // probe sent before the subscription is active may be lost. The wait ends when one shows up as
    // the stored error.
    await road.until(state => {
      world.pushToPlayer(world.demoPlayer.id, 'account_operation_failed', probe);
      return state.accountIntegration.entity.error;
    });
    await road.store.dispatch(require('#/games/data/accounts/requests').getGames({}));
  });

  // This flag belongs to the store, not to a view, so tests with two views must know which one
  // should own it.
  const isSpinning = () => road.store.getState().accountIntegration.entity.isRegistering;
  // Nothing here empties the action log, so the number grows from test to test.
  const repliesSent = () =>
    road.actions.filter(({type}) => type.endsWith('redirectPlatform/pending')).length;

  /** A view, and the page that it has opened. */
  function makeView(waits?: number[]) {
    const {createLinker} = require('./linker') as typeof import('./linker');
    const incoming = new Set<(url: string) => void>();
    // Holds the pages that were opened but not yet taken by `nextPage`. A test plays the player:
    // `end(reply)` finishes the sign-in, and `end()` leaves the page without one.
    const pages: {reply: string; end(url?: string): void}[] = [];
    const signInPage: Parameters<typeof createLinker>[1] = {
      open: url =>
        new Promise(end => {
          // Copies the query of the opened address into the reply, so whatever the service put
          // there comes back to it, as after a real sign-in.
          pages.push({reply: `${APP}#token_type=steam&${new URL(url).searchParams}`, end});
        }),
      // Does not settle the promise of `open`. A page that the linker closes stays pending until
      // the test calls its `end`.
      close: () => {},
      onIncoming(listener) {
        incoming.add(listener);
        return () => incoming.delete(listener);
      },
    };
    const store = road.store as Parameters<typeof createLinker>[0];
    // An undefined `waits` selects the linker's default, if its parameter has one.
    const linker = createLinker(store, signInPage, waits);
    async function nextPage() {
      // The address must first come back from the service, so the page isn't there right after
      // `signIn`. `shift` hands out each page once, oldest first.
      await road.until(() => pages.length);
      return pages.shift() as (typeof pages)[number];
    }
    const bring = (url: string) => [...incoming].map(listener => listener(url));
    return {...linker, nextPage, bring};
  }

  test('a cancelled, foreign or failed reply links nothing and leaves no spinner', async () => {
    const view = makeView();
    // Arrives before any sign-in, so it must not be sent. The count of 1 below would reveal it.
    view.bring(`${APP}#token_type=steam&code=unasked`);
    for (const reply of [undefined, `${APP}#token_type=other`, `${APP}#token_type=steam&code=no`]) {
      view.signIn({platform, next: link}, {});
      // Of the three endings, only the last is a `steam` reply, so it alone may reach the service.
      // In each case the spinner must stop, or the loop would hang here.
      (await view.nextPage()).end(reply);
      await road.until(() => !isSpinning());
    }
    // Relies on this being the first test that sends a reply.
    expect(repliesSent()).toBe(1);
    expect(road.sandbox.world.demoPlayer.platforms[platform]).toBeUndefined();
  });

  test('the view that began last owns the link, and takes a reply once, even after its page', async () => {
    const [first, second] = [makeView(), makeView()];
    first.signIn({platform, next: link}, {});
    const abandoned = await first.nextPage();
    const onLinked = jest.fn();
    second.signIn({platform, next: link}, {onLinked});
    const page = await second.nextPage();
    // The first view has lost the link to the second. Neither its late reply nor giving up may
    // change anything, so the spinner must still be on.
    abandoned.end(abandoned.reply);
    first.giveUp();
    expect(isSpinning()).toBe(true);

    const before = repliesSent();
    page.end();
    await road.until(() => !isSpinning());
    // The page has already been closed without a reply, yet the first delivery must count. The
    // second is the same URL again and must not be sent, so the count rises by exactly one.
    second.bring(page.reply);
    second.bring(page.reply);
    await road.until(() => onLinked.mock.calls.length);
    expect(repliesSent()).toBe(before + 1);
    expect(road.store.getState().session?.games?.[game]).toBeDefined();
  });

  test('no page of somebody else answers in the place of the one that was left', async () => {
    const [view, other] = [makeView(), makeView()];
    const before = repliesSent();
    view.signIn({platform, isFirst: true}, {});
    const page = await view.nextPage();
    page.end();
    await road.until(() => !isSpinning());
    // Moves the clock 61 seconds ahead for this one delivery, by which time the reply must be too
    // old. The clock is restored at once so that the rest of the test runs on normal time.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
    view.bring(page.reply);
    clock.mockRestore();
    expect(repliesSent()).toBe(before);

    const redirect = 'https://epic.test/?code=1';
    const path = '/account-integration/v1/platforms/epic';
    // Despite its name, `fail` gives a response with status 200 here, whose address opens a page
    // for `epic`. That page's reply has `token_type=steam` and so must not be taken for this
    // sign-in.
    road.sandbox.control.fail({path, status: 200, body: {payload: {redirect}}});
    other.signIn({platform: 'epic'}, {});
    other.bring((await other.nextPage()).reply);
    expect(repliesSent()).toBe(before);
    other.giveUp();
  });

  test('an expired sign-in is told, renewed, and lets the game be reconnected', async () => {
    const {world} = road.sandbox;
    const view = makeView();
    const told = {onRefused: jest.fn(), onLinked: jest.fn()};
    world.gameAccounts.expire(world.demoPlayer);
    view.linkGame({game, isReconnect: true}, told);
    // The refusal must arrive before the renewal starts, because both operations use the same
    // listeners.
    await road.until(() => told.onRefused.mock.calls.length);
    view.signIn({platform}, told);
    const page = await view.nextPage();
    page.end(page.reply);
    await road.until(state => !state.accountIntegration.entity.tokenExpired[platform]);
    // Renewing the sign-in doesn't reconnect the game by itself. That takes the second `linkGame`
    // below.
    expect(told.onLinked).not.toHaveBeenCalled();
    view.linkGame({game, isReconnect: true}, told);
    await road.until(() => told.onLinked.mock.calls.length);
    expect(told.onRefused.mock.calls).toEqual([[{code: 'platform_user_bg5'}]]);
  });

  // Each row gives the event's fields and the error that must be told, or undefined if the view
  // must stay silent. Events that lack an error are told as `err_g0`. An event that names another
  // game or a platform the game doesn't use must be ignored.
  test.each<[string, object, object | undefined]>([
    ['of an unknown kind', {type: 'region', entity: {game}, error: {code: 'x'}}, {code: 'x'}],
    ['without an error', {type: 'game', entity: {game}}, {code: 'err_g0'}],
    ['that names nothing', {error: null}, {code: 'err_g0'}],
    ['of another game', {type: 'game', entity: {game: 'other'}, error: {code: 'x'}}, undefined],
    ['of its platform', {entity: {platform}, error: {code: 'x'}}, {code: 'x'}],
    ['of another platform', {entity: {platform: 'other'}, error: {code: 'x'}}, undefined],
  ])(
    'a refusal %s is told after a lost answer and a spinner that has ended',
    async (_, failure, told) => {
      const {world, control} = road.sandbox;
      const listeners = {onRefused: jest.fn(), onLinked: jest.fn()};
      // The answer to the request is lost, so the event pushed later is the only source of the
      // outcome.
      control.fail({path: `/account-integration/v1/games/${game}`, status: 500});
      const view = makeView();
      view.linkGame({game, isReconnect: true}, listeners);
      await road.until(() => !isSpinning());
      const selectOutcome = () => road.store.getState().accountIntegration.entity.outcome;
      const before = selectOutcome();
      const event = {operation: 'updategameprofile', ...failure};
      world.pushToPlayer(world.demoPlayer.id, 'account_operation_failed', event);
      // Waits until the event has changed the store. Otherwise an empty list of calls could just
      // mean that the event is still on its way.
      await road.until(() => selectOutcome() !== before);
      expect(listeners.onRefused.mock.calls).toEqual(told ? [[told]] : []);
      expect(listeners.onLinked).not.toHaveBeenCalled();
      view.giveUp();
    },
  );

  test('what is decided in the game is told, though another view has begun', async () => {
    const {world} = road.sandbox;
    const [, child = GAMES.siege] = CHILD_GAMES;
    const addresses: string[] = [];
    const told = {onRefused: jest.fn(), onLinked: jest.fn()};
    const listeners = {...told, onGameAddress: (url: string) => addresses.push(url)};
    const [view, other] = [makeView(), makeView()];
    // The refusal is repeated to show that a second one is told like the first. Only `yes` may
    // link the game.
    for (const answer of ['no', 'no', 'yes']) {
      view.linkGame({game: child.id, params: {game_name: 'Demo'}}, listeners);
      await road.until(() => addresses.length);
      // With the address handed over, the player decides in the game, so the spinner must already
      // be off.
      expect(isSpinning()).toBe(false);
      other.signIn({platform}, {});
      // Answers in the player's place. The answer is added with `&`, so the address must already
      // have a query.
      await fetch(`${addresses.pop()}&answer=${answer}`);
      const ends = [told.onRefused, told.onLinked];
      await road.until(() => ends.some(end => end.mock.calls.length));
      // Exactly one listener may be called per round, and only once: `[1, 0]` after a refusal and
      // `[0, 1]` after consent.
      expect(ends.map(end => end.mock.calls.length)).toEqual(answer === 'no' ? [1, 0] : [0, 1]);
      for (const end of ends) end.mockClear();
    }
    other.giveUp();
    expect(world.demoPlayer.games[child.id]).toBeDefined();
  });

  test('a form opens no late address of the one before it, nor loses its spinner to it', async () => {
    const {control} = road.sandbox;
    const [, child = GAMES.siege] = CHILD_GAMES;
    const [slow, next] = [makeView(), makeView()];
    const onGameAddress = jest.fn();
    control.fail({path: `/account-integration/v1/games/${child.id}`, delay: 300});
    slow.linkGame({game: child.id, params: {game_name: 'Demo'}}, {onGameAddress});
    slow.giveUp();
    // The delays of 300 and 600 ms make the abandoned request answer while the next one is still
    // running.
    control.fail({path: `/account-integration/v1/games/${GAMES.drift.id}`, delay: 600});
    next.linkGame({game: GAMES.drift.id, params: {game_name: 'Demo'}}, {onGameAddress});
    const answers = () => road.actions.filter(({type}) => type.endsWith('registerGame/succeeded'));
    const before = answers().length;
    await road.until(() => answers().length > before);
    // Both views use the same listener, so a call from either of them would show up here.
    expect(onGameAddress).not.toHaveBeenCalled();
    expect(isSpinning()).toBe(true);
    next.giveUp();
  });

  // In the first row nothing is pushed, and the short waits let the linker check for the account
  // soon. In the second, the push arrives without its `user` part. `road` is read only when the
  // push happens, because the table is built before `beforeAll` has run.
  test.each([
    ['no push', () => {}, [100, 100, 100]],
    [
      'a push that lacks the account',
      (id: string, event: string, {user: _, ...message}: {user: unknown}) =>
        road.sandbox.world.push(`private-user-${id}`, event, message),
      undefined,
    ],
  ])('a game is known to be linked after %s', async (_, push, waits) => {
    const {world} = road.sandbox;
    const selectAccount = () => road.store.getState().session?.games?.[game];
    // Removes the game from both the sandbox and the session, so that finding it later proves a
    // new link.
    delete world.demoPlayer.games[game];
    road.store.dispatch(require('#/auth/session/actions').setGames({}));
    const pushing = jest.spyOn(world, 'pushToPlayer').mockImplementation(push as never);
    const onLinked = jest.fn();
    makeView(waits).linkGame(link, {onLinked});
    await road.until(() => selectAccount() && !isSpinning());
    expect(onLinked).toHaveBeenCalledTimes(1);
    // The game's own entry is updated apart from the session, so it needs its own wait.
    await road.until(state => state.accountIntegration.entity.games[game]?.isRegistered);
    pushing.mockRestore();
  });

  test('whoever has the platform linked can link it again, as a screening asks', async () => {
    // States the precondition left by earlier tests. Without it, this would be an ordinary first
    // sign-in.
    expect(road.store.getState().session?.platforms?.[platform]).toBeDefined();
    const view = makeView();
    view.signIn({platform, isFirst: true}, {});
    // A page must open even though the platform is linked, so the existing link must not be taken
    // for the result.
    const page = await view.nextPage();
    page.end(page.reply);
    await road.until(() => !isSpinning());
  });
});
