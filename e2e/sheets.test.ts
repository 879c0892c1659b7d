import type {navigationRef} from '#/navigation/navigationService';
import {endsBeforeTimeout} from './pageActions';
import {openApp, openAppAs, openRoute, press} from './setup';

declare const zelvanRemoteControl: {navigation: typeof navigationRef};

test.each([false, true])(
  'a second sheet opens after the first has closed (reduced motion: %s)',
  async hasReducedMotion => {
    const page = await openApp('/devtools/ActionSheet', {hasReducedMotion});
    const first = page.getByText('What next?');
    const second = page.getByText('Second sheet');
    const openFirst = async () => {
      await press(page, 'Open action sheet with icons');
      await first.waitFor();
    };

    await openFirst();
    await page.getByText('Open second modal').click();
    await second.waitFor();
    expect(await first.count()).toBe(0);
    await press(page, 'Close');
    await second.waitFor({state: 'detached'});

    await openFirst();
    // Repeat the click, because a click outside the sheet has no effect until the sheet is open.
    do await page.mouse.click(200, 200);
    while (!(await endsBeforeTimeout(first.waitFor({state: 'detached', timeout: 2000}))));
    expect(await second.count()).toBe(0);

    await openFirst();
    // Going back must work even while the sheet is still opening.
    await page.keyboard.press('Escape');
    await first.waitFor({state: 'detached'});
  },
);

test('a sheet that is held while it closes still closes, and can be opened again', async () => {
  const page = await openApp('/devtools/ActionSheet', {clockAheadMs: 0});
  const title = page.getByText('What next?');
  for (const letGoAt of [830, 500]) {
    await press(page, 'Open action sheet with icons');
    await title.hover();
    await page.clock.runFor(1000);
    await page.mouse.down();
    await page.keyboard.press('Escape');
    await page.mouse.move(200, 600, {steps: 3});
    // After a second, the sheet tries again to close while the finger still holds it.
    await page.clock.runFor(1200);
    await page.mouse.move(200, letGoAt, {steps: 3});
    await page.mouse.up();
    await title.waitFor({state: 'detached'});
  }
});

test('after "Close", a sheet ignores presses, and the screen below soon reacts to them', async () => {
  const page = await openApp('/devtools/ActionSheet', {clockAheadMs: 0});
  await press(page, 'Open action sheet with icons');
  // Besides moving the mouse, `hover` waits until the sheet has opened.
  await page.getByText('Close', {exact: true}).hover();
  await page.clock.pauseAt(Date.now() + 10_000);
  // The first click closes the sheet. The others hit whatever has moved under the mouse.
  for (let time = 0; time < 500; time += 20) {
    await page.mouse.down();
    await page.mouse.up();
    await page.clock.runFor(20);
  }
  // If a click had pressed "Open second modal", the second sheet would cover this button.
  await press(page, 'Open action sheet');
  await page.clock.runFor(1000);
  await page.getByText('Title', {exact: true}).waitFor();
});

test('a footer keeps its state when its content changes', async () => {
  const page = await openApp('/devtools/Controls');
  await press(page, 'Open sheet');
  const remember = page.getByRole('switch', {name: 'Remember'});
  await remember.check();
  await page.getByText('Action 2', {exact: true}).click();
  await page.getByText('Remember Action 2').waitFor();
  expect(await remember.isChecked()).toBe(true);
});

test('a sheet closes with its screen, even right after it was opened', async () => {
  const page = await openAppAs();
  await openRoute(page, 'Storybook', {screen: 'ActionSheet'});
  const hasLeft = page.waitForFunction(() => {
    const hasCome = document.body.textContent.includes('What next?');
    if (hasCome) zelvanRemoteControl.navigation.goBack();
    return hasCome;
  });
  await press(page, 'Open action sheet with icons');
  await hasLeft;
  await page.getByText('What next?').waitFor({state: 'detached'});
});
