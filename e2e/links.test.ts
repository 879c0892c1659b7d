import type {Page} from 'playwright-core';
import {openApp, press, SANDBOX, signIn, tell} from './phone';

const mail = `${SANDBOX}/en/settings/account?verifyEmail=12`;
const short = `${SANDBOX}/go/mail`;

const hand = (page: Page, event: string, detail: unknown) =>
  page.evaluate(([type, item]) => dispatchEvent(new CustomEvent(type, {detail: item})), [
    event,
    detail,
  ] as [string, unknown]);

/** The screen is there, once, and closing it leads to the app's own first page. */
async function expectScreen(page: Page): Promise<void> {
  const title = page.getByText('Verify your email address');
  await title.waitFor();
  expect(await title.count()).toBe(1);
  await press(page, 'Close');
  await page.getByRole('tab').first().waitFor();
  await title.waitFor({state: 'detached'});
}

test('links and notifications open their screen after the sign-in, at a start and later', async () => {
  await tell('short-links', {code: 'mail', url: mail});
  const page = await openApp(`/?link=${encodeURIComponent(mail)}`);
  await signIn(page);
  await expectScreen(page);

  await hand(page, 'incominglink', short);
  await expectScreen(page);
  await hand(page, 'tappednotification', {ab_uri: mail});
  await expectScreen(page);

  await page.goto(`/?link=${encodeURIComponent(short)}`);
  await expectScreen(page);
  await page.goto(`/?notification=${encodeURIComponent(JSON.stringify({ab_uri: mail}))}`);
  await expectScreen(page);
});
