import {openAs, openRoute, press, sandbox, see, tap} from './phone';

test('a search tells a failure from nothing found, lists all, and remembers the pick', async () => {
  const page = await openAs('demo');
  await openRoute(page, 'GlobalSearch');
  const type = (text: string) => page.getByPlaceholder('Search').fill(text);
  await type('zzzzqq');
  await see(page, 'No results found');
  sandbox.control.fail({path: '/search', status: 400});
  await type('five alive');
  await press(page, 'Retry');
  await tap(page, 'Five Alive');
  await see(page, 'Invite players');
  await openRoute(page, 'GlobalSearch');
  await see(page, 'Recent searches');
  await see(page, 'Five Alive');

  await type('knockout');
  await page.getByTestId('see_all_tournament').click();
  await see(page, 'Tournaments');
  await see(page, /^Knockout/);
});
