import {openApp, signIn} from './phone';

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
