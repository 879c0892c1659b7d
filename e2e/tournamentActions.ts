/*
 * Helpers for tests that work with tournaments. They look a tournament up by its seed's name in
 * the sandbox's world, and open it in the app by its ID, so tests needn't know IDs.
 */
import type {Page} from 'playwright-core';
import {openRoute, sandbox} from './setup';

export function findTournament(name: string) {
  const {tournaments} = sandbox.world;
  return tournaments.get(tournaments.getAllTournaments().find(({seed}) => seed.name === name)?.id);
}

export async function openTournament(page: Page, name: string) {
  const tournament = findTournament(name);
  await openRoute(page, 'Championship', {id: tournament.id});
  return tournament;
}

/**
 * Skips hidden checkboxes with the same label, and takes the last of the visible ones in document
 * order.
 */
export const toggleCheckbox = (page: Page, name: string) =>
  page.getByRole('checkbox', {name, exact: true}).filter({visible: true}).last().click();

/** Makes the next request with this method to the championships service fail. */
export const failNextRequest = (method: string) =>
  sandbox.control.addFault({
    method,
    path: '/championships',
    status: 400,
    body: {errors: [{code: 'x', message: 'Not now'}]},
  });
