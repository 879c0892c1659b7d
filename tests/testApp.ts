import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {DOMAIN} from '#sandbox/chat/stanzas';
import {type Sandbox, startSandbox} from '#sandbox/sandbox';
import {waitUntilTrue} from './waitUntilTrue';

/**
 * The real store with its workers, clients and sockets, against a sandbox in this process. One app
 * for each test file: its modules are singletons, as on a phone.
 */
export interface TestApp {
  sandbox: Sandbox;
  store: ReturnType<typeof import('#/app/createAppStore').createAppStore>['store'];
  /** Every action that the workers saw, in order. */
  actions: UnknownAction[];
  /** Resolves once the state is as asked; fails after a while, with the state as it is. */
  waitForState: (isReached: (state: RootState) => unknown, limitMs?: number) => Promise<void>;
}

interface TestAppOptions {
  /** The phone holds a login of the demo player from an earlier start. */
  isSignedIn?: boolean;
  /** Settings beside those of the sandbox. */
  settings?: Record<string, string>;
  /** Called when the sandbox is up and the app isn't. */
  prepare?: (sandbox: Sandbox) => void;
}

const runningApps: Pick<TestApp, 'sandbox' | 'store'>[] = [];

const CONFIDENTIAL_KEYS =
  /authorization|password|token|^(code|text|message|body|content|comment)$/i;

/** What the app has told the platform in confidence: tokens, passwords, codes, written texts. */
function* findSecrets(value: unknown, key = ''): Generator<string> {
  if (typeof value === 'string' && CONFIDENTIAL_KEYS.test(key)) yield value.replace(/^\w+ /, '');
  if (typeof value !== 'object' || value === null || value instanceof Uint8Array) return;
  for (const [name, item] of Object.entries(value)) yield* findSecrets(item, name);
}

afterAll(async () => {
  for (const {sandbox, store} of runningApps) {
    const {control, close} = sandbox;
    // A signed-in app would look for the sandbox for ever.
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
  // The usual one is a nickname too, and would be looked for in vain in crash reports.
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
    // Failures are provoked here; their log lines would only hide what a test says.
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
 * One more phone on a road's sandbox, signed in, with storages and modules of its own. `load`
 * requires those of its modules that the test wants to call, `storage` is what it holds already.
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
  throw new Error(`Not reached: ${isReached}\n${JSON.stringify(store.getState(), null, 2)}`);
}
