import {openApp, signIn, tell} from './phone';

jest.setTimeout(60_000);

test('a player signs in, stays signed in over a reload, and signs out', async () => {
  const page = await openApp();
  await signIn(page);
  await page.getByText('demo', {exact: true}).waitFor();

  await page.reload();
  await page.getByText('demo', {exact: true}).waitFor();

  await page.getByRole('button', {name: 'Logout'}).click();
  await page.getByRole('button', {name: 'Login'}).waitFor();
  await page.reload();
  await page.getByRole('button', {name: 'Login'}).waitFor();
});

test('a login that was ended elsewhere leads back to the login page', async () => {
  const page = await openApp();
  await signIn(page, 'Jun');
  await page.getByText('Jun', {exact: true}).waitFor();
  await tell('tokens/revoke', {nickname: 'Jun'});
  await page.reload();
  await page.getByRole('button', {name: 'Login'}).waitFor();
});
