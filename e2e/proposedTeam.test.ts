/*
 * Tests how the app presents proposed teams while the sandbox plays the part of the server and the
 * other players. Each test first joins a queue, then triggers the wave that proposes a team, then
 * the answers. The pace given on joining is so slow that these steps happen only by command.
 */
import type {Page} from 'playwright-core';
import {getTournamentId, TOURNAMENTS} from '#sandbox/world/story';
import {repeatUntil} from './pageActions';
import {openAppAs, openMenu, press, runSandboxCommand, see, seeNoMore} from './setup';

const MINUTE_MS = 60_000;
/**
 * One hour, which is finite but far longer than a test runs.
 */
const NEVER = 60 * MINUTE_MS;
const SECONDS = /^\d{2,3}$/;

const NIGHT_OPEN = `tournaments/${TOURNAMENTS.nightOpen.id}/queue`;
const LONE_WOLVES = `tournaments/${getTournamentId(7)}/queue`;

/** Joins a queue as if on another device. The test itself must trigger what happens next. */
async function joinQueue(page: Page, queue: string, nickname: string) {
  // Starts listening before the first join, so that a fast response isn't missed. For
  // `tournaments/X/queue`, the URL must contain `X/queue/entry`.
  const queueRequest = page.waitForResponse(response =>
    response.url().includes(`${queue.split('/')[1]}/queue/entry`),
  );
  // Repeat the command, because the app may not have subscribed to events yet. Joining again only
  // sends the event again.
  const join = () =>
    runSandboxCommand(`${queue}/join`, {
      nickname,
      pace: {wave: NEVER, accept: NEVER, answer: 118_000},
    });
  await repeatUntil(join, queueRequest);
}

const waitForAcceptance = (page: Page) =>
  page.getByLabel('Waiting for players to accept (1/5)').waitFor();

test('a player with two proposed teams can answer each, and sees both results', async () => {
  const nickname = 'Mirelle';
  const page = await openAppAs(nickname);
  await joinQueue(page, NIGHT_OPEN, nickname);
  await joinQueue(page, LONE_WOLVES, nickname);

  await runSandboxCommand(`${NIGHT_OPEN}/wave`);
  await see(page, 'Night Open');
  await runSandboxCommand(`${LONE_WOLVES}/wave`);
  await see(page, 'Lone Wolves');
  await runSandboxCommand(`${LONE_WOLVES}/answer`, {nickname, doAccept: false});
  await see(page, 'Another player didn’t accept');

  // Declining one team must leave the other proposal open, so it can still be accepted.
  await see(page, 'Night Open');
  await seeNoMore(page, 'Lone Wolves');
  await press(page, 'Accept');
  await waitForAcceptance(page);
  await runSandboxCommand(`${NIGHT_OPEN}/answer`, {nickname, doAccept: true});
  await see(page, 'Joined');
  await seeNoMore(page, 'Team ready');
});

test('a proposed team appears despite a wrong clock, a restart and missing events', async () => {
  const nickname = 'Harrow';
  // Ten minutes is more than the 118 seconds for answering. A countdown that trusted the device's
  // clock would already be over.
  const page = await openAppAs(nickname, {clockAheadMs: 10 * MINUTE_MS});
  await joinQueue(page, NIGHT_OPEN, nickname);
  // Reload only after the tournament's id is in the browser's storage, or the restart could come
  // too early.
  await page.waitForFunction(
    id => JSON.stringify(localStorage).includes(id),
    TOURNAMENTS.nightOpen.id,
  );
  // With the realtime connection down for an hour, the app must learn of the wave without an
  // event.
  await runSandboxCommand('realtime/drop', {downFor: NEVER});
  await page.reload();
  await openMenu(page);
  await see(page, nickname);

  await runSandboxCommand(`${NIGHT_OPEN}/wave`);
  await see(page, SECONDS);
  await press(page, 'Close');
  await see(page, /^\d{2,3}s$/);
  await press(page, 'Accept');
  await page.getByRole('button', {name: 'Team ready'}).click();
  await waitForAcceptance(page);
  await runSandboxCommand(`${NIGHT_OPEN}/answer`, {nickname, doAccept: true});
  await see(page, 'Joined');
  await seeNoMore(page, 'Team ready');
});
