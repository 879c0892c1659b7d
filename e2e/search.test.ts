/*
 * Runs searches with no hits, with a failed request and with several results. A result that was
 * tapped must be listed under the recent searches when the screen is opened again.
 */
import {openAppAs, openRoute, press, sandbox, see, tap} from './setup';

test('a search shows errors and empty results, lists all results, and remembers the selected one', async () => {
  const page = await openAppAs('demo');
  await openRoute(page, 'GlobalSearch');
  const typeQuery = (text: string) => page.getByPlaceholder('Search').fill(text);
  await typeQuery('zzzzqq');
  await see(page, 'No results found');
  // Added before typing, which triggers the request. The retry then succeeds.
  sandbox.control.addFault({path: '/search', status: 400});
  await typeQuery('five alive');
  await press(page, 'Retry');
  await tap(page, 'Five Alive');
  await see(page, 'Invite players');
  await openRoute(page, 'GlobalSearch');
  await see(page, 'Recent searches');
  await see(page, 'Five Alive');

  await typeQuery('knockout');
  await page.getByTestId('see_all_tournament').click();
  await see(page, 'Tournaments');
  await see(page, /^Knockout/);
});
