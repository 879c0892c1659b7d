/*
 * Follows one mission of a campaign from its selection to the claimed reward, with the sandbox
 * winning the matches. Switching between the tabs makes the page load the campaign again, which
 * the test uses both to see progress and to create a race. In that race, a response from before
 * the claim arrives after it and must not bring the button back.
 */
import {WARM_UP_CAMPAIGN} from '#sandbox/world/campaignSeeds';
import {
  loseResponse,
  openAppAs,
  openRoute,
  runSandboxCommand,
  sandbox,
  see,
  seeButton,
  tap,
} from './setup';

/**
 * The promise runs its callback at once, so `resolve` is already the real function when it is
 * returned. Resolving before anyone waits is fine.
 */
function createSignal() {
  let resolve = () => {};
  const promise = new Promise<void>(done => {
    resolve = done;
  });
  return {promise, resolve};
}

test('a player selects a mission, makes progress with each match, and claims the reward once', async () => {
  const page = await openAppAs('Jun');
  // The exact name keeps "Claim" from matching "Claimed".
  const getButton = (name: string) => page.getByRole('button', {name, exact: true});
  await openRoute(page, 'Mission', {id: WARM_UP_CAMPAIGN.id});
  await see(page, '0/2');
  // The mission is selected on the server, but the response is lost.
  await page.route('**/select', loseResponse);
  await getButton('Select').first().click();
  await seeButton(page, 'Change');

  await runSandboxCommand('missions/win', {nickname: 'Jun'});
  await tap(page, 'Rewards');
  await see(page, '500 ZELVAN Points');
  await tap(page, 'Overview');
  await see(page, '1/2');
  await runSandboxCommand('missions/win', {nickname: 'Jun'});
  await tap(page, 'Rewards');
  const refusal = {errors: [{message: 'The shop is closed'}]};
  const path = `/campaign/v2/campaign/${WARM_UP_CAMPAIGN.id}`;
  sandbox.control.addFault({method: 'POST', path, status: 400, body: refusal});
  await getButton('Claim').click();
  // The page must show the server's own message, and the reward must stay claimable.
  await see(page, 'The shop is closed');
  await seeButton(page, 'Claim');

  // The server responds to a reload before the reward is claimed, but the response arrives later.
  const rewardClaimed = createSignal();
  const responseReceived = createSignal();
  // The pattern ends with the id, so the request to `/claim` isn't held back.
  await page.route(`**/campaign/${WARM_UP_CAMPAIGN.id}`, async route => {
    const response = await route.fetch({
      url: `${sandbox.url}/campaign/v2/campaign/${WARM_UP_CAMPAIGN.id}`,
    });
    responseReceived.resolve();
    await rewardClaimed.promise;
    await route.fulfill({response});
  });
  const claims: string[] = [];
  page.on(
    'request',
    call => call.method() === 'POST' && call.url().endsWith('/claim') && claims.push(call.url()),
  );
  await tap(page, 'Overview');
  await tap(page, 'Rewards');
  await responseReceived.promise;
  // Both clicks run in one call, so no response can arrive between them to disable the button.
  await getButton('Claim').evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await see(page, 'Claimed');
  // Starts waiting before the response is released, because it could be missed otherwise.
  const missionResponse = page.waitForResponse(`**/campaign/${WARM_UP_CAMPAIGN.id}`);
  rewardClaimed.resolve();
  await (await missionResponse).finished();
  // Gives the page a frame to draw the outdated data.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await getButton('Claim').count()).toBe(0);
  expect(claims).toHaveLength(1);
  const {world} = sandbox;
  // The server must refuse a second claim too, whatever the page does.
  expect(() =>
    world.campaigns.claimReward(world.getPlayerByNickname('Jun'), WARM_UP_CAMPAIGN.id, 'reward-0'),
  ).toThrow();
});
