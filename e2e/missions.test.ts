import {WARM_UP} from '#sandbox/world/campaignSeeds';
import {loseAnswer, openAs, openRoute, sandbox, see, seeButton, tap, tell} from './phone';

function signal() {
  let resolve = () => {};
  const promise = new Promise<void>(done => {
    resolve = done;
  });
  return {promise, resolve};
}

test('a mission is chosen, moves on with each match, and its reward is claimed once', async () => {
  const page = await openAs('Jun');
  const button = (name: string) => page.getByRole('button', {name, exact: true});
  await openRoute(page, 'Mission', {id: WARM_UP.id});
  await see(page, '0/2');
  // The choice arrives, and its answer is lost.
  await page.route('**/select', loseAnswer);
  await button('Select').first().click();
  await seeButton(page, 'Change');

  await tell('missions/win', {nickname: 'Jun'});
  await tap(page, 'Rewards');
  await see(page, '500 ZELVAN Points');
  await tap(page, 'Overview');
  await see(page, '1/2');
  await tell('missions/win', {nickname: 'Jun'});
  await tap(page, 'Rewards');
  const refusal = {errors: [{message: 'The shop is closed'}]};
  const path = `/campaign/v2/campaign/${WARM_UP.id}`;
  sandbox.control.fail({method: 'POST', path, status: 400, body: refusal});
  await button('Claim').click();
  await see(page, 'The shop is closed');
  await seeButton(page, 'Claim');

  // A reload is answered before the claim, and its answer arrives after it.
  const claimed = signal();
  const answered = signal();
  await page.route(`**/campaign/${WARM_UP.id}`, async route => {
    const response = await route.fetch({url: `${sandbox.url}/campaign/v2/campaign/${WARM_UP.id}`});
    answered.resolve();
    await claimed.promise;
    await route.fulfill({response});
  });
  const claims: string[] = [];
  page.on(
    'request',
    call => call.method() === 'POST' && call.url().endsWith('/claim') && claims.push(call.url()),
  );
  await tap(page, 'Overview');
  await tap(page, 'Rewards');
  await answered.promise;
  await button('Claim').evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await see(page, 'Claimed');
  const arrived = page.waitForResponse(`**/campaign/${WARM_UP.id}`);
  claimed.resolve();
  await (await arrived).finished();
  await page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await button('Claim').count()).toBe(0);
  expect(claims).toHaveLength(1);
  const {world} = sandbox;
  expect(() => world.campaigns.claim(world.playerNamed('Jun'), WARM_UP.id, 'reward-0')).toThrow();
});
