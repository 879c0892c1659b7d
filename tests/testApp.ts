import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {DOMAIN} from '#sandbox/chat/stanzas';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import {waitUntilTrue} from './waitUntilTrue';

/**
 * The app's real store with its workers, API clients and sockets, connected to a sandbox in this
 * process. Each test file can start only one app, because the app's modules are singletons.
 */
export interface TestApp {
  sandbox: Sandbox;
  store: ReturnType<typeof import('#/app/createAppStore').createAppStore>['store'];
  /** All actions that have reached the workers, in chronological order. */
  actions: UnknownAction[];
  /**
   * Resolves when `isReached` returns a truthy value. Otherwise, rejects with the slices that
   * `isReached` mentions.
   */
  waitForState: (isReached: (state: RootState) => unknown, limitMs?: number) => Promise<void>;
}

interface TestAppOptions {
  /** Whether the demo player is already signed in when the app starts. */
  isSignedIn?: boolean;
  /** Additional settings, which can also replace those of the sandbox. */
  settings?: Record<string, string>;
  /** Called after the sandbox has started, but before the app starts. */
  prepare?: (sandbox: Sandbox) => void;
}

const runningApps: Pick<TestApp, 'sandbox' | 'store'>[] = [];

const CONFIDENTIAL_KEYS =
  /authorization|password|token|^(code|text|message|body|content|comment)$/i;

/** Finds all confidential texts in a request: tokens, passwords, codes, and texts by players. */
function* findSecrets(value: unknown, key = ''): Generator<string> {
  if (typeof value === 'string' && CONFIDENTIAL_KEYS.test(key)) yield value.replace(/^\w+ /, '');
  if (typeof value !== 'object' || value === null || value instanceof Uint8Array) return;
  for (const [name, item] of Object.entries(value)) yield* findSecrets(item, name);
}

afterAll(async () => {
  for (const {sandbox, store} of runningApps) {
    const {control, close} = sandbox;
    // Sign out, because a signed-in app would never stop trying to reach the sandbox.
    store.dispatch({type: 'UNAUTH'});
    await close();
    const reports = JSON.stringify(control.records.get('crash-reports') ?? []);
    for (const {headers, body} of control.requests.filter(
      ({path}) => !path.startsWith('/sandbox'),
    )) {
      for (const secret of findSecrets({headers, body})) expect(reports).not.toContain(secret);
    }
  }
});

export async function startTestApp(options: TestAppOptions = {}): Promise<TestApp> {
  // Don't use the default password "demo", which is also a nickname. `afterAll` checks that crash
  // reports don't contain the password, but they may contain the nickname.
  process.env.SANDBOX_PASSWORD = 'road-password';
  const sandbox = await startSandbox();
  const {makeConfiguration, publishConfiguration} = require('#/core/config/configuration');
  publishConfiguration({
    ...makeConfiguration(
      {
        __ZELVAN_ENV__: 'stage',
        ZELVAN_API_BASE_URL: sandbox.url,
        APP_ZELVAN_OPEN_API_BASE_URL: `${sandbox.url}/open`,
        APP_ZELVAN_EDGE_URL: `${sandbox.url.replace('http', 'ws')}/v1/ws`,
        __XMPP_DOMAIN__: DOMAIN,
        __XMPP_WS_HOST__: `${sandbox.url.replace('http', 'ws')}/websocket`,
        __XMPP_REST_HOST__: `${sandbox.url}/chat`,
        ...options.settings,
      },
      true,
    ),
    // Tests cause errors on purpose. Logging them would hide the messages of failed tests.
    __IS_NOT_NODE_TEST__: false,
  });
  options.prepare?.(sandbox);
  if (options.isSignedIn) {
    const {refresh_token} = sandbox.world.logins.issueTokens(sandbox.world.demoPlayer.id);
    localStorage.setItem('secure/refresh_token', refresh_token);
  }

  return startAppOnSandbox(sandbox);
}

function startAppOnSandbox(sandbox: Sandbox): TestApp {
  const {startServices} = require('#/app/startServices') as typeof import('#/app/startServices');
  const {store} = startServices();
  runningApps.push({sandbox, store});
  const actions: UnknownAction[] = [];
  const {take} = require('redux-saga/effects') as typeof import('redux-saga/effects');
  store.runSaga(function* record() {
    while (true) actions.push(yield take('*'));
  });

  return {
    sandbox,
    store,
    actions,
    waitForState: (isReached, limitMs) => waitForState(store, isReached, limitMs),
  };
}

export type MemoryStorage = ReturnType<typeof createMemoryStorage>;

export function createMemoryStorage(entries: Record<string, string> = {}) {
  const items = new Map(Object.entries(entries));
  return {
    copy: () => createMemoryStorage(Object.fromEntries(items)),
    get: async (key: string) => items.get(key) ?? null,
    set: async (key: string, value: string) => void items.set(key, value),
    remove: async (key: string) => void items.delete(key),
  };
}

/**
 * Starts another phone with a signed-in player on the sandbox of an integration test. The phone has
 * its own storage and its own copy of the app's modules. `loadModules` requires the modules that
 * the test needs from this copy. `storage` can contain data from an earlier start.
 */
export function addPhone<Modules>(
  {sandbox}: TestApp,
  nickname: string,
  loadModules: () => Modules,
  storage = createMemoryStorage(),
) {
  const {refresh_token} = sandbox.world.logins.issueTokens(
    sandbox.world.getPlayerByNickname(nickname).id,
  );
  let phone!: TestApp & Modules;
  jest.isolateModules(() => {
    Object.assign(
      require('#/platform/secureStorage').secureStorage,
      createMemoryStorage({refresh_token}),
    );
    Object.assign(require('#/platform/keyValueStorage').keyValueStorage, storage);
    phone = {...startAppOnSandbox(sandbox), ...loadModules()};
  });
  return phone;
}

async function waitForState(
  store: TestApp['store'],
  isReached: (state: RootState) => unknown,
  limitMs = 30_000,
): Promise<void> {
  if (await waitUntilTrue(() => isReached(store.getState()), limitMs)) return;
  const words = String(isReached).match(/\w+/g);
  const slices = Object.entries(store.getState()).filter(([name]) => words?.includes(name));
  throw new Error(
    `The state never met this condition: ${isReached}\n${JSON.stringify(Object.fromEntries(slices), null, 2)}`,
  );
}
