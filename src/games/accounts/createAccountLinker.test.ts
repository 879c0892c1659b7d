/*
 * Checks how linking a game or platform account ends when pages, responses and events come in
 * different orders, and also tests the reply parser and the field validation. One app with its
 * sandbox is started for the whole `describe` block, so the store, the demo player's accounts and
 * the recorded actions carry over between tests. The order of the tests therefore matters: the
 * platform and game linked by the second linking test are reused later. `makeView` replaces only
 * the sign-in page, while requests and events pass through the app's store.
 */
import {CHILD_GAMES} from '#sandbox/world/games';
import {GAMES} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';
import {parseSignInReply} from './parseSignInReply';
import {validateFields} from './validateFields';

const APP = 'com.zelvan.mobile://open-id';

// `YQ%3D%3D` must decode to `YQ==`, and a key without `=` becomes true. A lone `%` can't be
// decoded and must give undefined instead of an exception, because the linker drops an undefined
// reply.
test.each([
  [`${APP}#token_type=steam&sig=YQ%3D%3D&bare`, {token_type: 'steam', sig: 'YQ==', bare: true}],
  ['https://a.test/open-id#x=%41&platform=..#more', {x: '%41'}],
  [`${APP}#x=%`, undefined],
  ['zelvan://login#token_type=steam', undefined],
])('parses the sign-in reply in %s', (url, reply) => expect(parseSignInReply(url)).toEqual(reply));

test('ignores invalid patterns and shows a default message if a validation has none', () => {
  // `(?<` isn't a valid regular expression, so it must be skipped, not thrown. The value `x` then
  // fails the digits pattern, which leaves exactly one message. There is no `de` label, so the
  // `en` label is used.
  const validations = ['(?<', '^\\d+$'].map(regex => ({regex, error_message: {en: ''}}));
  const fields = [{name: 'id', label: {en: 'Number'}, validations}];
  expect(validateFields(fields, {id: 'x'}, {locale: 'de', fallback: 'No'})).toEqual(['Number: No']);
});

describe('linking an account', () => {
  const game = GAMES.siege.id;
  const platform = 'steam';
  const link = {game, params: {platform}};
  let testApp: TestApp;

  beforeAll(async () => {
    testApp = await startTestApp({
      isSignedIn: true,
      // The game must start out unlinked, because the linker counts an account's appearance as
      // success only if it was absent before.
      prepare: ({world}) => delete world.demoPlayer.games[game],
    });
    const {world} = testApp.sandbox;
    world.gameAccounts.delays.operation = 0;
    // Calls each export of the events module as an action creator, so an export of another kind
    // would break this loop.
    for (const event of Object.values<CallableFunction>(require('#/games/data/accounts/events')))
      testApp.store.dispatch(event({userId: world.demoPlayer.id}, {id: 'test', subscribe: true}));
    // Repeat a test event until the app receives it. This shows that the subscriptions are active.
    const probe = {operation: 'register', type: 'game', error: {code: 'probe'}};
    await testApp.waitForState(state => {
      world.emitToPlayer(world.demoPlayer.id, 'account_operation_failed', probe);
      return state.accountIntegration.entity.error;
    });
    await testApp.store.dispatch(require('#/games/data/accounts/requests').getGames({}));
  });

  // The store has one spinner for all linkers, so this doesn't tell which of them turned it on.
  const isSpinning = () => testApp.store.getState().accountIntegration.entity.isRegistering;
  // Counts from the start of the app, so later tests compare with a count taken beforehand.
  const countSentReplies = () =>
    testApp.actions.filter(({type}) => type.endsWith('redirectPlatform/pending')).length;

  /** Creates a linker whose sign-in pages are controlled by the test. */
  function makeView(waits?: number[]) {
    // The module keeps the current owner of each store in a map. The views must share one module
    // instance, or their linkers wouldn't notice each other.
    const {createAccountLinker} =
      require('./createAccountLinker') as typeof import('./createAccountLinker');
    const incoming = new Set<(url: string) => void>();
    // `end` settles the promise that `showPage` awaits. Without a URL, it stands for a page closed
    // without a reply.
    const pages: {reply: string; end(url?: string): void}[] = [];
    const signInPage: Parameters<typeof createAccountLinker>[1] = {
      prepare: () => () => {},
      open: url =>
        new Promise(end => {
          pages.push({reply: `${APP}#token_type=steam&${new URL(url).searchParams}`, end});
        }),
      close: () => {},
      onUrl(listener) {
        incoming.add(listener);
        return () => incoming.delete(listener);
      },
    };
    const store = testApp.store as Parameters<typeof createAccountLinker>[0];
    const linker = createAccountLinker(store, signInPage, waits);
    async function nextPage() {
      await testApp.waitForState(() => pages.length);
      return pages.shift() as (typeof pages)[number];
    }
    // The copy fixes which listeners get the URL, even if handling it adds or removes some.
    const deliverUrl = (url: string) => [...incoming].map(listener => listener(url));
    return {...linker, nextPage, deliverUrl};
  }

  test('links nothing and stops the spinner after a canceled, unrelated or failed reply', async () => {
    const view = makeView();
    // No sign-in has started, so the linker isn't listening yet.
    view.deliverUrl(`${APP}#token_type=steam&code=unasked`);
    for (const reply of [undefined, `${APP}#token_type=other`, `${APP}#token_type=steam&code=no`]) {
      view.signIn({platform, nextLink: link}, {});
      // The first two replies lead to `leftPage` without a request. Only the third is sent to the
      // service, which doesn't link the platform.
      (await view.nextPage()).end(reply);
      await testApp.waitForState(() => !isSpinning());
    }
    // An absolute count works here only because no earlier test has sent a reply.
    expect(countSentReplies()).toBe(1);
    expect(testApp.sandbox.world.demoPlayer.platforms[platform]).toBeUndefined();
  });

  test('only the linker that started last accepts a reply, once, even after its page was closed', async () => {
    const [first, second] = [makeView(), makeView()];
    first.signIn({platform, nextLink: link}, {});
    const abandoned = await first.nextPage();
    const onLinked = jest.fn();
    // This makes the first linker yield. It is only signing in, so it becomes idle.
    second.signIn({platform, nextLink: link}, {onLinked});
    const page = await second.nextPage();
    // `showPage` finds that its stage is no longer current and drops this reply. `cancel` returns
    // early in an idle linker, so the second linker's spinner keeps running.
    abandoned.end(abandoned.reply);
    first.cancel();
    expect(isSpinning()).toBe(true);

    const before = countSentReplies();
    page.end();
    await testApp.waitForState(() => !isSpinning());
    // The page was closed just now, so this reply is accepted and the stage becomes
    // `sendingReply`. No reply is expected in that stage, so the repeated one is dropped.
    second.deliverUrl(page.reply);
    second.deliverUrl(page.reply);
    await testApp.waitForState(() => onLinked.mock.calls.length);
    expect(countSentReplies()).toBe(before + 1);
    expect(testApp.store.getState().session?.games?.[game]).toBeDefined();
  });

  test('ignores late replies and replies from other platforms', async () => {
    const [view, other] = [makeView(), makeView()];
    const before = countSentReplies();
    view.signIn({platform, isFirstSignIn: true}, {});
    const page = await view.nextPage();
    page.end();
    await testApp.waitForState(() => !isSpinning());
    // Makes the reply 61,000 ms old, beyond the limit of 60,000 ms. Its age is computed during
    // delivery, so the clock can be restored right afterward.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
    view.deliverUrl(page.reply);
    clock.mockRestore();
    expect(countSentReplies()).toBe(before);

    const redirect = 'https://epic.test/?code=1';
    const path = '/account-integration/v1/platforms/epic';
    // This fault is a successful response with a page URL. The fake page still replies with
    // `token_type=steam`, which the linker must drop because the sign-in is for `epic`.
    testApp.sandbox.control.addFault({path, status: 200, body: {payload: {redirect}}});
    other.signIn({platform: 'epic'}, {});
    other.deliverUrl((await other.nextPage()).reply);
    expect(countSentReplies()).toBe(before);
    other.cancel();
  });

  test('reports an expired sign-in and reconnects the game after a new one', async () => {
    const {world} = testApp.sandbox;
    const view = makeView();
    const told = {onError: jest.fn(), onLinked: jest.fn()};
    world.gameAccounts.expireSignIn(world.demoPlayer);
    view.linkGame({game, isReconnect: true}, told);
    await testApp.waitForState(() => told.onError.mock.calls.length);
    // Without `nextLink` and `isFirstSignIn`, this only renews the sign-in, so `onLinked` must not
    // be called.
    view.signIn({platform}, told);
    const page = await view.nextPage();
    page.end(page.reply);
    await testApp.waitForState(state => !state.accountIntegration.entity.tokenExpired[platform]);
    expect(told.onLinked).not.toHaveBeenCalled();
    // The game was linked all along, so only a new result can count as success, not the account's
    // presence.
    view.linkGame({game, isReconnect: true}, told);
    await testApp.waitForState(() => told.onLinked.mock.calls.length);
    expect(told.onError.mock.calls).toEqual([[{code: 'platform_user_bg5'}]]);
  });

  // The last value is the error that `onError` must get, or undefined if the event isn't the
  // linker's own. If the entity names a game, that game alone decides, whatever the `type`. An
  // event that names neither a game nor a platform goes to the linker that started last.
  test.each<[string, object, object | undefined]>([
    ['of an unknown kind', {type: 'region', entity: {game}, error: {code: 'x'}}, {code: 'x'}],
    ['without an error', {type: 'game', entity: {game}}, {code: 'err_g0'}],
    ['without any details', {error: null}, {code: 'err_g0'}],
    ['of another game', {type: 'game', entity: {game: 'other'}, error: {code: 'x'}}, undefined],
    ["of the game's platform", {entity: {platform}, error: {code: 'x'}}, {code: 'x'}],
    ['of another platform', {entity: {platform: 'other'}, error: {code: 'x'}}, undefined],
  ])('handles a failure event %s after the request has failed', async (_, failure, told) => {
    const {world, control} = testApp.sandbox;
    const listeners = {onError: jest.fn(), onLinked: jest.fn()};
    // The linker doesn't take the failed request as a result. It keeps listening after the spinner
    // has stopped.
    control.addFault({path: `/account-integration/v1/games/${game}`, status: 500});
    const view = makeView();
    view.linkGame({game, isReconnect: true}, listeners);
    await testApp.waitForState(() => !isSpinning());
    const selectLatestResult = () =>
      testApp.store.getState().accountIntegration.entity.latestResult;
    const before = selectLatestResult();
    const event = {operation: 'updategameprofile', ...failure};
    world.emitToPlayer(world.demoPlayer.id, 'account_operation_failed', event);
    // Without this wait, the cases that expect no call could pass before the event arrives.
    await testApp.waitForState(() => selectLatestResult() !== before);
    expect(listeners.onError.mock.calls).toEqual(told ? [[told]] : []);
    expect(listeners.onLinked).not.toHaveBeenCalled();
    view.cancel();
  });

  test('reports the decision made in the game even if another linker has started', async () => {
    const {world} = testApp.sandbox;
    const [, child = GAMES.siege] = CHILD_GAMES;
    const addresses: string[] = [];
    const told = {onError: jest.fn(), onLinked: jest.fn()};
    const listeners = {...told, onGameUrl: (url: string) => addresses.push(url)};
    const [view, other] = [makeView(), makeView()];
    for (const answer of ['no', 'no', 'yes']) {
      view.linkGame({game: child.id, params: {game_name: 'Demo'}}, listeners);
      await testApp.waitForState(() => addresses.length);
      expect(isSpinning()).toBe(false);
      // The other linker takes over the spinner, but the first one stays in `awaitingResult`
      // because it is linking a game.
      other.signIn({platform}, {});
      await fetch(`${addresses.pop()}&answer=${answer}`);
      const ends = [told.onError, told.onLinked];
      await testApp.waitForState(() => ends.some(end => end.mock.calls.length));
      expect(ends.map(end => end.mock.calls.length)).toEqual(answer === 'no' ? [1, 0] : [0, 1]);
      // Calls left from this round would end the next round's wait at once.
      for (const end of ends) end.mockClear();
    }
    other.cancel();
    expect(world.demoPlayer.games[child.id]).toBeDefined();
  });

  test('ignores the late response to the request of a canceled linker', async () => {
    const {control} = testApp.sandbox;
    const [, child = GAMES.siege] = CHILD_GAMES;
    const [slow, next] = [makeView(), makeView()];
    const onGameUrl = jest.fn();
    control.addFault({path: `/account-integration/v1/games/${child.id}`, delay: 300});
    slow.linkGame({game: child.id, params: {game_name: 'Demo'}}, {onGameUrl});
    slow.cancel();
    // The canceled request is delayed by 300 ms and this one by 600 ms, so the outdated response
    // should arrive first.
    control.addFault({path: `/account-integration/v1/games/${GAMES.drift.id}`, delay: 600});
    next.linkGame({game: GAMES.drift.id, params: {game_name: 'Demo'}}, {onGameUrl});
    const answers = () =>
      testApp.actions.filter(({type}) => type.endsWith('registerGame/succeeded'));
    const before = answers().length;
    await testApp.waitForState(() => answers().length > before);
    expect(onGameUrl).not.toHaveBeenCalled();
    expect(isSpinning()).toBe(true);
    next.cancel();
  });

  // The table is built before `beforeAll` runs, so `testApp` may be read only when a push function
  // is called. Without an event, the account is refetched after about 100, 200 and 300 ms.
  test.each([
    ['a missing event', () => {}, [100, 100, 100]],
    [
      'an event without the account',
      (id: string, event: string, {user: _, ...message}: {user: unknown}) =>
        testApp.sandbox.world.emit(`private-user-${id}`, event, message),
      undefined,
    ],
  ])('detects the linked game after %s', async (_, push, waits) => {
    const {world} = testApp.sandbox;
    const selectAccount = () => testApp.store.getState().session?.games?.[game];
    // The account must be gone from both the sandbox and the store. If it stayed in the store,
    // `wasLinked` would be true and finding the account would prove nothing.
    delete world.demoPlayer.games[game];
    testApp.store.dispatch(require('#/auth/session/actions').setGames({}));
    const pushing = jest.spyOn(world, 'emitToPlayer').mockImplementation(push as never);
    const onLinked = jest.fn();
    makeView(waits).linkGame(link, {onLinked});
    await testApp.waitForState(() => selectAccount() && !isSpinning());
    expect(onLinked).toHaveBeenCalledTimes(1);
    // The account and the game's `isRegistered` are stored separately. If the linker found the
    // account without an event, it refetches the game to update this field.
    await testApp.waitForState(state => state.accountIntegration.entity.games[game]?.isRegistered);
    pushing.mockRestore();
  });

  test('links a platform again that is already linked, as a screening may require', async () => {
    expect(testApp.store.getState().session?.platforms?.[platform]).toBeDefined();
    const view = makeView();
    // The platform was linked before, so its presence doesn't count as success. Otherwise the
    // linker would finish before it showed the page.
    view.signIn({platform, isFirstSignIn: true}, {});
    const page = await view.nextPage();
    page.end(page.reply);
    await testApp.waitForState(() => !isSpinning());
  });
});
