import {openApp} from './phone';

jest.setTimeout(120_000);

test('the catalogue opens without signing in, and every demo draws', async () => {
  const page = await openApp('/devtools');
  const failures: string[] = [];
  page.on('pageerror', error => failures.push(`${page.url()} ${error}`));
  await page.getByRole('button', {name: 'Buttons'}).waitFor();
  const demos = await page.getByRole('button').allTextContents();
  expect(demos.length).toBeGreaterThan(10);
  for (const demo of demos) {
    const row = page.getByRole('button', {name: demo, exact: true});
    await row.click();
    await row.waitFor({state: 'hidden'});
    // The toast is always there, unseen.
    await page.locator('[dir=auto]:visible:not([aria-hidden=true] *)').first().waitFor();
    await page.goBack();
  }
  const fonts = await page.evaluate(() =>
    [...document.fonts].map(({family, weight, status}) => `${family} ${weight} ${status}`),
  );
  expect(fonts).toEqual(['Play normal loaded', 'Play bold loaded']);
  expect(failures).toEqual([]);
});
