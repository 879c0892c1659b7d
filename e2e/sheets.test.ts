import {openApp} from './phone';

jest.setTimeout(60_000);

test('a second sheet comes when the first has left, and each closes from either side', async () => {
  const page = await openApp('/devtools/ActionSheet');
  const first = page.getByText('What next?');
  const second = page.getByText('Second sheet');
  const openFirst = async () => {
    await page.getByRole('button', {name: 'Open action sheet with icons'}).click();
    await first.waitFor();
    // It takes no touches before it has come to rest.
    await page.waitForTimeout(500);
  };

  await openFirst();
  await page.getByText('Open second modal').click();
  await second.waitFor();
  expect(await first.count()).toBe(0);
  await page.getByRole('button', {name: 'Close', exact: true}).last().click();
  await second.waitFor({state: 'detached'});

  await openFirst();
  await page.mouse.click(200, 200);
  await first.waitFor({state: 'detached'});
  await page.waitForTimeout(500);
  expect(await second.count()).toBe(0);

  await openFirst();
  await page.keyboard.press('Escape');
  await first.waitFor({state: 'detached'});
});
