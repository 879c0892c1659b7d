import type {Route} from 'playwright-core';
import type {Sandbox} from '#sandbox/sandbox';
import {SANDBOX, type Stage, startStage} from './stage';

export {openMenu, openRoute, press, see, seeButton, seeNoMore, signIn, tap} from './player';
export {SANDBOX} from './stage';

let stage: Stage;

/** This file's own, from its first test on: `sandbox.world` and `sandbox.control` steer it. */
export let sandbox: Sandbox;

beforeAll(async () => {
  stage = await startStage();
  sandbox = stage.sandbox;
});

afterEach(async () => {
  await Promise.all(stage.browser.contexts().map(phone => phone.close()));
  expect(stage.errors.splice(0)).toEqual([]);
});

afterAll(() => stage?.close());

/** A window that has never opened the app. */
export const openApp: Stage['openApp'] = (...args) => stage.openApp(...args);

/** A window in which a player is signed in. Call it twice for two players. */
export const openAs: Stage['openAs'] = (...args) => stage.openAs(...args);

/** Steers the sandbox, and gives its answer: `tell('push', {channel, event, message})`. */
export async function tell<T = void>(command: string, body: object = {}): Promise<T> {
  const answer = await fetch(`${sandbox.url}/sandbox/${command}`, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`The sandbox refused ${command}`);
  return (answer.status === 204 ? undefined : await answer.json()) as T;
}

/** Handles a route: the service carries the call out, and its answer never arrives. */
export async function loseAnswer(route: Route): Promise<void> {
  await route.fetch({url: route.request().url().replace(SANDBOX, sandbox.url)});
  await route.abort();
}

/** What the sandbox has recorded of one kind, such as "tracked-events". */
export const recorded = <T>(kind: string) => (sandbox.control.records.get(kind) ?? []) as T[];
