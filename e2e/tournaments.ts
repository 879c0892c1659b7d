/*
 * Finds tournaments in the sandbox by name, opens them on a phone, and handles checkboxes and
 * failing calls there. The name must match exactly, because it is compared with `===`.
 */
import type {Page} from 'playwright-core';
import {openRoute, sandbox} from './phone';

export function tournamentNamed(name: string) {
  const {tournaments} = sandbox.world;
  return tournaments.get(tournaments.all().find(({seed}) => seed.name === name)?.id);
}

/**
 * Returns the sandbox's tournament too, so that a test can compare it with the page or change it.
 */
export async function openTournament(page: Page, name: string) {
  const tournament = tournamentNamed(name);
  await openRoute(page, 'Championship', {id: tournament.id});
  return tournament;
}

export const tick = (page: Page, name: string) =>
  page.getByRole('checkbox', {name, exact: true}).filter({visible: true}).last().click();

/** The next such call to the championships service fails. */
export const failNext = (method: string) =>
  sandbox.control.fail({
    method,
    path: '/championships',
    status: 400,
    body: {errors: [{code: 'x', message: 'Not now'}]},
  });
