import type {Route} from 'playwright-core';
import type {Sandbox} from '#sandbox/sandbox';
import {SANDBOX, startTestEnvironment, type TestEnvironment} from './testEnvironment';

export {openMenu, openRoute, press, see, seeButton, seeNoMore, signIn, tap} from './pageActions';
export {SANDBOX} from './testEnvironment';

let environment: TestEnvironment;

/** The test file's own sandbox. Use its `world` and `control` to trigger events and failures. */
export let sandbox: Sandbox;

beforeAll(async () => {
  environment = await startTestEnvironment();
  sandbox = environment.sandbox;
});

afterEach(async () => {
  await Promise.all(environment.browser.contexts().map(phone => phone.close()));
  expect(environment.errors.splice(0)).toEqual([]);
});

afterAll(() => environment?.close());

/** Opens the app in a new window with its own empty storage. */
export const openApp: TestEnvironment['openApp'] = (...args) => environment.openApp(...args);

/** Opens the app in a new window in which a player is signed in. */
export const openAppAs: TestEnvironment['openAppAs'] = (...args) => environment.openAppAs(...args);

/** Sends a command to the sandbox, such as "push" with `{channel, event, message}`. */
export async function runSandboxCommand<T = void>(command: string, body: object = {}): Promise<T> {
  const response = await fetch(`${sandbox.url}/sandbox/${command}`, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`The sandbox command ${command} has failed`);
  return (response.status === 204 ? undefined : await response.json()) as T;
}

/** Handles a route: forwards the request to the sandbox, but drops the response. */
export async function loseResponse(route: Route): Promise<void> {
  await route.fetch({url: route.request().url().replace(SANDBOX, sandbox.url)});
  await route.abort();
}

/** Returns the analytics data of one kind that the app has sent, such as "tracked-events". */
export const getSandboxRecords = <T>(kind: string) =>
  (sandbox.control.records.get(kind) ?? []) as T[];
