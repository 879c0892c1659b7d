import type {Route} from 'playwright-core';
import type {Sandbox} from '#sandbox/sandbox';
import {SANDBOX, startTestEnvironment, type TestEnvironment} from './testEnvironment';

export {openMenu, openRoute, press, see, seeButton, seeNoMore, signIn, tap} from './pageActions';
export {SANDBOX} from './testEnvironment';

let environment: TestEnvironment;

/** This file's own, from its first test on: `sandbox.world` and `sandbox.control` steer it. */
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

/** A window that has never opened the app. */
export const openApp: TestEnvironment['openApp'] = (...args) => environment.openApp(...args);

/** A window in which a player is signed in. Call it twice for two players. */
export const openAppAs: TestEnvironment['openAppAs'] = (...args) => environment.openAppAs(...args);

/** Steers the sandbox, and gives its answer: `tell('push', {channel, event, message})`. */
export async function runSandboxCommand<T = void>(command: string, body: object = {}): Promise<T> {
  const response = await fetch(`${sandbox.url}/sandbox/${command}`, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`The sandbox refused ${command}`);
  return (response.status === 204 ? undefined : await response.json()) as T;
}

/** Handles a route: the service carries the call out, and its answer never arrives. */
export async function loseResponse(route: Route): Promise<void> {
  await route.fetch({url: route.request().url().replace(SANDBOX, sandbox.url)});
  await route.abort();
}

/** What the sandbox has recorded of one kind, such as "tracked-events". */
export const getSandboxRecords = <T>(kind: string) =>
  (sandbox.control.records.get(kind) ?? []) as T[];
