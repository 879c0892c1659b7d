import {openApp, openMenu, press, sandbox, see, seeButton, signIn, tell} from './phone';

const TOKENS = '/auth/v1/oauth/token';

test('a player signs in, stays signed in over a reload, and signs out', async () => {
  const page = await openApp();
  await signIn(page);
  await openMenu(page);
  await see(page, 'demo');
  await page.reload();
  await openMenu(page);
  await see(page, 'demo');

  await press(page, 'Logout');
  await seeButton(page, 'Login');
  await page.reload();
  await seeButton(page, 'Login');
});

test('a login that was ended elsewhere leads back to the login page', async () => {
  const page = await openApp();
  await signIn(page, 'Jun');
  await openMenu(page);
  await see(page, 'Jun');
  await tell('tokens/revoke', {nickname: 'Jun'});
  await page.reload();
  await seeButton(page, 'Login');
});

test('a start sends its login anew only if that has not left the phone', async () => {
  const page = await openApp();
  await signIn(page);
  await openMenu(page);
  const grants: string[] = [];
  await page.route('**/oauth/token', route => {
    grants.push(route.request().postData() ?? '');
    // The first one stays on the phone for ever.
    return grants.length > 1 ? route.continue() : undefined;
  });
  await page.reload();
  await openMenu(page);
  await see(page, 'demo');
  expect(grants).toEqual([grants[0], grants[0]]);

  await page.unrouteAll();
  const arrived = () => sandbox.control.calls.filter(({path}) => path === TOKENS).length;
  const before = arrived();
  sandbox.control.fail({path: TOKENS, delay: 8000});
  await page.reload();
  await openMenu(page);
  await see(page, 'demo');
  expect(arrived()).toBe(before + 1);
});
