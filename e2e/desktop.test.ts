/*
 * Tests the app in a desktop browser, where it runs in a phone-sized frame and is used with a
 * mouse and a hardware keyboard. One environment serves all the tests, and a hook fails a test
 * that leaves errors behind. Mouse and keyboard belong to the `page`, while elements are looked up
 * in the frame `app`, so a typical test needs both. Many checks type without clicking a field
 * first: the text arrives only if the app has kept or moved the focus correctly. Screens that take
 * many clicks to reach are opened by their route.
 */
import type {Frame, Locator, Page} from 'playwright-core';
import type {navigationRef} from '#/navigation/navigationService';
import {toUserRef} from '#sandbox/world/feed/item';
import {getPlayerId, HUBS} from '#sandbox/world/story';
import {openRoute, repeatUntil} from './pageActions';
import {SANDBOX, startTestEnvironment, type TestEnvironment} from './testEnvironment';

/**
 * This global exists only inside the app's frame, so use it only in functions that the frame
 * evaluates. The declaration merely tells the compiler its type.
 */
declare const zelvanRemoteControl: {navigation: typeof navigationRef};

let environment: TestEnvironment;

beforeAll(async () => {
  environment = await startTestEnvironment(undefined, {isDesktop: true});
});
// `splice(0)` returns the errors and empties the list at once, so an error fails the test that
// caused it, but not the following ones.
afterEach(() => expect(environment.errors.splice(0)).toEqual([]));
// If the start has failed, there is no environment. The optional call avoids a second error that
// would distract from the first.
afterAll(() => environment?.close());

/** Returns the phone-sized frame in which desktop browsers show the app. */
async function getAppFrame(page: Page): Promise<Frame> {
  const app = await (await page.waitForSelector('iframe')).contentFrame();
  if (!app) throw new Error('The frame is empty');
  return app;
}

async function openAppInFrame(): Promise<{page: Page; app: Frame}> {
  const page = await environment.openApp('/', {signedInAs: 'demo'});
  return {page, app: await getAppFrame(page)};
}

test('a mouse scrolls a horizontal list by its scrollbar', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByRole('button', {name: 'Cinder Siege 2'}).click();
  const tabs = app.getByRole('tablist').filter({hasText: 'Missions'});
  // Unlike `boundingBox`, `hover` waits until the page has stopped moving.
  await tabs.hover();
  // The box is measured from the corner of the whole page, even for an element inside a frame, so
  // its values can be passed to the page's mouse.
  const {x = 0, y = 0, width = 0, height = 0} = (await tabs.boundingBox()) ?? {};
  // Runs in the frame, so `innerWidth` is the width of the phone-sized frame and not of the
  // browser window.
  const isWithinWindow = (element: Node) =>
    (element as Element).getBoundingClientRect().right <= innerWidth;
  const lastTab = await tabs.getByText('Missions').elementHandle();
  expect(await lastTab?.evaluate(isWithinWindow)).toBe(false);

  // Six pixels above the lower edge is within the scrollbar. For a list at 100 with a height of
  // 48, that is 142.
  const scrollbarY = y + height - 6;
  await page.mouse.move(x + 50, scrollbarY);
  await page.mouse.down();
  await page.mouse.move(x + width / 2, scrollbarY);
  await page.mouse.up();
  await app.waitForFunction(isWithinWindow, lastTab, {timeout: 10_000});
});

test('turning the wheel up at the top of Home shows new posts', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('HomeNavigator-navItem').click();
  // The wheel acts on whatever is below the mouse, so the mouse has to be over the posts first.
  await app.getByText(/^Five Alive are ready/).hover();
  const {feed} = environment.sandbox.world;
  feed.publish({author: toUserRef(getPlayerId('Mirelle')), body: 'We have won the first match'});
  // A negative distance turns the wheel up. The list is already at its top and can't scroll
  // further, so the app has to take this as a wish for new posts.
  await page.mouse.wheel(0, -100);
  await app.getByText('We have won the first match').waitFor();
});

test('a mouse drags a horizontal list without pressing it, and still selects other texts', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('HomeNavigator-navItem').click();
  const dragLeft = async (text: string | RegExp) => {
    // This fails if the click at the end of the previous drag has opened another screen.
    await app.getByText(text).hover();
    const {x = 0, y = 0, width = 0, height = 0} = (await app.getByText(text).boundingBox()) ?? {};
    await page.mouse.move(x + width - 5, y + height / 2);
    await page.mouse.down();
    // The steps give the app several mouse movements to follow, as in a real drag, instead of a
    // single jump to the end.
    await page.mouse.move(x, y + height / 2, {steps: 5});
    await page.mouse.up();
  };
  // Each frame has its own selection, so this has to be asked in the app's frame and not in the
  // page.
  const getSelectedText = () => app.evaluate(() => String(getSelection()));

  const streamer = app.getByText('Velvetine');
  const startX = (await streamer.boundingBox())?.x ?? 0;
  await dragLeft('Velvetine');
  // A small shift could have other reasons, so the list must move by more than 20 pixels. A name
  // that starts at 200 has to end up left of 180.
  expect((await streamer.boundingBox())?.x).toBeLessThan(startX - 20);
  expect(await getSelectedText()).toBe('');
  // The text of a post isn't in a horizontal list, so the same movement must select it as usual.
  await dragLeft(/^Five Alive are ready/);
  expect(await getSelectedText()).toContain('Five Alive');
});

test('clicks in a chat drawer leave the focus in its text field, and Escape closes the drawer', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('MenuNavigator-navItem').click();
  await app.getByText('Hubs', {exact: true}).click();
  await app.getByText('Ember Nights').click();
  const title = app.getByTestId('chatDrawer').getByRole('button').first();
  const isOpen = async () => (await title.getAttribute('aria-expanded')) === 'true';
  // The browser ends this drag with a click, which must not open the drawer.
  await title.hover({position: {x: 100, y: 10}});
  await page.mouse.down();
  await title.hover({position: {x: 100, y: 50}});
  await page.mouse.up();
  expect(await isOpen()).toBe(false);

  await title.click();
  const field = app.getByPlaceholder('Message Ember Nights');
  await field.click();
  await page.keyboard.type('@Ju');
  // The pattern accepts a name that starts or ends with 'Jun', so the button may contain more than
  // the nickname.
  await app.getByRole('button', {name: /^Jun|Jun$/}).click();
  await page.keyboard.type('go');
  expect(await field.inputValue()).toBe('@Jun go');
  await app.getByRole('button', {name: 'Send', exact: true}).click();
  await page.keyboard.type('Ready?');
  expect(await field.inputValue()).toBe('Ready?');
  await page.keyboard.press('Escape');
  expect(await isOpen()).toBe(false);
});

test("the sandbox's buttons act for the player who signs in beside them, and leave the focus in the app", async () => {
  const page = await environment.openApp(SANDBOX);
  // The sandbox's page shows the desktop page in a frame, which in turn contains the frame of the
  // app, so two steps are needed.
  const app = page.frameLocator('iframe').frameLocator('iframe');
  // Without the permissions of its frames, the app couldn't use the clipboard either.
  expect(await app.locator('body').evaluate(() => document.fullscreenEnabled)).toBe(true);
  // The login opens in a window of its own. Wait for it before the click, or the event could be
  // missed.
  const opened = page.waitForEvent('popup');
  await app.getByRole('button', {name: 'Login'}).click();
  const loginPage = await opened;
  await loginPage.getByLabel('Nickname').fill('Mirelle');
  await loginPage.getByLabel('Password').fill('wrong');
  await loginPage.getByRole('button').click();
  // After a refusal, the player only has to type the password again.
  await loginPage.getByLabel('Password').and(loginPage.locator(':focus')).waitFor();
  await loginPage.keyboard.type('demo');
  await loginPage.keyboard.press('Enter');

  await app.getByRole('tab', {name: 'Chats'}).click();
  await app.getByText('Kindling').click();
  const field = app.getByPlaceholder('Message Kindling');
  await field.click();
  await page.keyboard.type('Are you ');
  // The buttons act for the player selected in this list. Pressing one before the selection has
  // followed the login would act for somebody else.
  await page.locator('select:has(:checked:text("Mirelle"))').waitFor();
  await page.getByRole('button', {name: 'Send me a friend request', exact: true}).click();
  await page.getByText('Mirelle has 1 pending friend request').waitFor();
  // The click went to a button outside the app's frame. The second half of the sentence reaches
  // the field only if the focus has returned to it or never left.
  await page.keyboard.type('ready?');
  expect(await field.inputValue()).toBe('Are you ready?');
});

test("a double click on the last digit of an email's code selects exactly the code", async () => {
  const {world} = environment.sandbox;
  world.accounts.sendVerificationMail(world.getPlayerByNickname('Jun'));
  const page = await environment.openApp(SANDBOX);
  const code = page.locator('#emails code').first();
  const {width = 0, height = 0} = (await code.boundingBox()) ?? {};
  // Two pixels from the right edge is on the last digit. There, a double click would easily
  // include a space or text that follows the code, and the exact comparison would notice it.
  await code.dblclick({position: {x: width - 2, y: height / 2}});
  expect(await page.evaluate(() => String(getSelection()))).toBe('123456');
});

test('typed text reaches the composer without a click, and Enter sends it', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByRole('tab', {name: /Chats/}).click();
  await app.getByTestId('chat').filter({hasText: 'Five Alive'}).click();
  const field = app.getByPlaceholder('Message Five Alive');
  await field.and(app.locator(':focus')).waitFor();
  await app.getByRole('button', {name: 'Emoji', exact: true}).click();
  await app.getByRole('button', {name: 'thumbs up', exact: true}).click();
  await page.keyboard.type('@ju');
  await page.keyboard.press('Enter');
  await page.keyboard.type('go');
  await page.keyboard.press('Shift+Enter');
  await page.keyboard.type('now');
  expect(await field.inputValue()).toBe(':thumbs_up: @Jun go\nnow');
  await page.keyboard.press('Enter');
  await app.getByTestId('message').filter({hasText: '@Jun go'}).waitFor();
  // The field is empty now, so the button is disabled, and Enter must not add a line either.
  await page.keyboard.press('Enter');
  expect(await field.inputValue()).toBe('');

  // This click takes the focus out of the field, so the next text shows whether typing alone
  // brings it back.
  await app.getByTestId('messages').click();
  await page.keyboard.type('Well played');
  expect(await field.inputValue()).toBe('Well played');

  // The emoji panel stays open below another screen, where it must not handle the Back button.
  await app.getByRole('button', {name: 'Emoji', exact: true}).click();
  await app.evaluate(() => zelvanRemoteControl.navigation.navigate('SettingsAbout'));
  await field.waitFor({state: 'hidden'});
  // A single step back has to reveal the chat again. If the hidden panel handled it, the field
  // would stay covered.
  await page.evaluate(() => history.back());
  await field.waitFor();
});

test('Back keeps the text of a chat, a post and a comment, and typing continues at its end', async () => {
  const {page, app} = await openAppInFrame();
  const goBackFrom = async (field: Locator) => {
    await page.evaluate(() => history.back());
    // Once the old field is gone, reopening creates a new one, so its text can come only from the
    // saved draft.
    await field.waitFor({state: 'detached'});
  };
  const checkDraft = async (placeholder: string | RegExp, openField: () => Promise<void>) => {
    const field = app.getByPlaceholder(placeholder);
    const hasDraft = (element: Node | null) => (element as HTMLTextAreaElement).value === 'first';
    await openField();
    await field.waitFor();
    await page.keyboard.type('first');
    await goBackFrom(field);
    await openField();
    // Typing before the draft is restored could mix the two texts. After that, ' more' lands at
    // the end only if the cursor is there: at the start, the result would be ' morefirst'.
    await app.waitForFunction(hasDraft, await field.elementHandle());
    await page.keyboard.type(' more');
    expect(await field.inputValue()).toBe('first more');
    await goBackFrom(field);
  };
  await app.getByRole('tab', {name: /Chats/}).click();
  await checkDraft('Message Kindling', () => app.getByText('Kindling', {exact: true}).click());
  await checkDraft(/^Post to your friends/, () => openRoute(app, 'CreatePost'));
  await app.getByTestId('HomeNavigator-navItem').click();
  await checkDraft(/comment/, () => app.getByText(/^Five Alive are ready/).click());
});

test('Back forgets changed settings, so that the next change is saved without them', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('accountCover').waitFor({state: 'detached'});
  const field = app.getByLabel('Last Name', {exact: true});
  await openRoute(app, 'SettingsName');
  const savedName = await field.inputValue();
  await field.click();
  await page.keyboard.type('Wrong');
  // The typed name was never submitted, so the reopened form has to show the name that was read
  // before.
  await page.evaluate(() => history.back());
  await field.waitFor({state: 'detached'});
  await openRoute(app, 'SettingsName');
  expect(await field.inputValue()).toBe(savedName);
});

test('the field of a post shows all lines of a restored text, and shrinks with its text', async () => {
  const {page, app} = await openAppInFrame();
  const field = app.getByPlaceholder(/^Post to your friends/);
  const getHeight = () => field.evaluate(element => element.clientHeight);
  await openRoute(app, 'CreatePost');
  await field.and(app.locator(':focus')).waitFor();
  // Eight times 'line' and a final 'end' make nine lines, enough for the field to grow.
  await page.keyboard.type(`${'line\n'.repeat(8)}end`);
  const fullHeight = await getHeight();
  await page.evaluate(() => history.back());
  await field.waitFor({state: 'detached'});
  await openRoute(app, 'CreatePost');
  // An empty value counts as false, so this waits until the draft is back. Measured earlier, the
  // height would be that of an empty field.
  await app.waitForFunction(
    element => (element as HTMLTextAreaElement | null)?.value,
    await field.elementHandle(),
  );
  expect(await getHeight()).toBe(fullHeight);
  await field.fill('line');
  expect(await getHeight()).toBeLessThan(fullHeight);
});

test('Page Down and the space bar scroll the visible list, unless a space continues a text', async () => {
  const {page, app} = await openAppInFrame();
  // A `scrollTop` of 0 counts as false, so this waits for a real movement. It looks at the focused
  // element, so it also requires that the list itself has received the focus.
  const waitUntilScrolled = () => app.waitForFunction(() => document.activeElement?.scrollTop);
  await app.getByTestId('HomeNavigator-navItem').click();
  await app.getByText(/^Five Alive are ready/).waitFor();
  await page.keyboard.press('PageDown');
  await waitUntilScrolled();

  await app.getByText(/^Five Alive are ready/).click();
  const comment = app.getByTestId('comment').first();
  await comment.waitFor();
  await page.keyboard.press('Space');
  await waitUntilScrolled();

  const field = app.getByPlaceholder(/comment/);
  await page.keyboard.type('pic');
  await comment.click();
  // The field has to lose the focus first. Otherwise the next space would simply go into it and
  // prove nothing.
  await field.and(app.locator(':not(:focus)')).waitFor();
  await page.keyboard.type(' post');
  // Another press of the space bar must not take the like back.
  await comment.getByRole('button', {name: /^Like/}).click();
  await page.keyboard.type(' again');
  // The text consists of 'pic', ' post' and ' again'. Both later parts begin with a space, which
  // would be missing if it had scrolled the list or pressed the Like button.
  expect(await field.inputValue()).toBe('pic post again');
});

test('the space bar does not leave a queue after a click on "Play", but keys can press the button', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('accountCover').waitFor({state: 'detached'});
  await openRoute(app, 'Hub', {id: HUBS.emberNights.id});
  const button = app.getByTestId('queueButton');
  // These are the same button in different states: with the focus, and with the label that it has
  // while the player is in a queue.
  const focusedButton = button.and(app.locator(':focus'));
  const leaveButton = button.and(app.getByLabel('Leave queue'));
  await button.click();
  await leaveButton.waitFor();
  // A focused button is pressed by the space bar, so the click must not leave the focus on it.
  expect(await focusedButton.count()).toBe(0);

  // Starts from the tab before the button, so that a real press of the Tab key moves the focus
  // there.
  await app.getByRole('tab', {name: 'Rules'}).focus();
  await page.keyboard.press('Tab');
  await focusedButton.waitFor();
  // The button ignores presses for a moment after it has changed.
  await repeatUntil(() => page.keyboard.press('Enter'), leaveButton.waitFor({state: 'detached'}));
});

test('a ring shows the focus of the Tab key, but not a comment that was clicked', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('HomeNavigator-navItem').click();
  await app.getByText(/^Five Alive are ready/).click();
  const hasRing = () =>
    app.evaluate(() => getComputedStyle(document.activeElement as Element).outlineStyle !== 'none');

  await app.getByTestId('comment').first().click();
  await app.locator('[tabindex="-1"]:focus').waitFor();
  // Browsers may treat the focus as a keyboard focus after any key press, so the ring is checked
  // after one.
  await page.keyboard.press('PageDown');
  expect(await hasRing()).toBe(false);
  await page.keyboard.press('Tab');
  // An element with a tabindex of -1 can't be reached by the Tab key, so this waits until the
  // focus has moved on from the comment.
  await app.locator(':focus:not([tabindex="-1"])').waitFor();
  expect(await hasRing()).toBe(true);
});

test('Enter keeps the focus in a field, and submits the form once its button is enabled', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('accountCover').waitFor({state: 'detached'});
  await openRoute(app, 'SettingsName');
  await app.getByLabel('Name', {exact: true}).click();
  // The last Enter sends the request, so the wait for it has to begin before the typing.
  const saving = page.waitForRequest(
    request => request.method() === 'PUT' && request.url().includes('/users/'),
  );
  await page.keyboard.type('Ad');
  // The form is still incomplete, so this press must do nothing. 'Ada' in the request shows both
  // that it didn't submit 'Ad' and that the field kept the focus for the last letter.
  await page.keyboard.press('Enter');
  await page.keyboard.type('a');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Lind');
  await page.keyboard.press('Enter');
  expect((await saving).postDataJSON()).toEqual({firstname: 'Ada', lastname: 'Lind'});
});

test('a rejected email code can be replaced without a click', async () => {
  const player = environment.sandbox.world.getPlayerByNickname('demo');
  player.email_verified = false;
  const {page, app} = await openAppInFrame();
  await app.getByTestId('accountCover').waitFor({state: 'detached'});
  await openRoute(app, 'VerifyEmail');
  const field = app.getByLabel('Enter your verification code');
  await field.and(app.locator(':focus')).waitFor();
  await page.keyboard.type('654321');
  await app.getByText('This Code Is Not Valid').waitFor();
  // The error is also announced to screen readers. If that made the page scrollable, the focus of a
  // field would move the whole app up.
  await app.waitForFunction(() => document.body.lastElementChild?.getBoundingClientRect().height);
  expect(await app.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
  // The new code has to replace the rejected one. If it were added to the old digits, the field
  // would not be accepted and would stay open.
  await page.keyboard.type('123456');
  await field.waitFor({state: 'detached'});
  expect(player.email_verified).toBe(true);
});

test('Back closes a sheet, then returns to the previous screen, and leaves the app only from the first one', async () => {
  const {page, app: firstApp} = await openAppInFrame();
  await firstApp.getByTestId('MenuNavigator-navItem').click();
  // A reload leaves an entry in the browser's history, which must not restart the app.
  await page.reload();
  // The reload has replaced the frame, so `firstApp` can't be used any longer.
  const app = await getAppFrame(page);
  await app.getByTestId('MenuNavigator-navItem').click();
  await app.getByText('Hubs', {exact: true}).click();
  await app.getByText('Ember Nights').click();
  await app.getByTestId('hubMenu').filter({visible: true}).click();
  const sheet = app.getByText('Leave hub');
  await sheet.waitFor();
  const goBack = async () => {
    // The app returns to its own entry after each press.
    await app.waitForFunction(() => history.state !== null);
    // Unlike `page.goBack`, this doesn't wait for another page.
    await page.evaluate(() => history.back());
  };

  // If the app rendered a screen before it returns to its entry, another press would leave the app.
  const entries = await app.evaluateHandle(() => {
    const states: unknown[] = [];
    zelvanRemoteControl.navigation.addListener('state', () => states.push(history.state));
    return states;
  });
  await goBack();
  await sheet.waitFor({state: 'detached'});
  // The hub was opened from the list of hubs, and that from the menu, so the screens return in
  // reverse order, one for each press.
  for (const screen of ['Hubs', 'Menu', 'Home']) {
    await goBack();
    await app.waitForFunction(
      name => zelvanRemoteControl.navigation.getCurrentRoute()?.name === name,
      screen,
    );
  }
  // Without duplicates, exactly one state must remain. An empty list would fail as well, so this
  // also proves that the listener was called.
  expect([...new Set(await entries.jsonValue())]).toEqual(['app']);
  await goBack();
  // The blank page came before the app in the history, so arriving there means that the app was
  // left.
  await page.waitForURL('about:blank');
});

test('Escape closes one thing at a time, and a click beside a dropdown closes its list', async () => {
  const {page, app} = await openAppInFrame();
  await app.getByTestId('accountCover').waitFor({state: 'detached'});
  const pressEscape = () => page.keyboard.press('Escape');

  await openRoute(app, 'Storybook', {screen: 'SelectDropdown'});
  const dropdown = app.getByRole('combobox', {name: 'Select Dropdown', exact: true});
  const closedDropdown = dropdown.and(app.locator('[aria-expanded=false]'));
  await dropdown.click();
  await app.getByText('Select Dropdown', {exact: true}).last().click();
  await closedDropdown.waitFor();
  await dropdown.click();
  await pressEscape();
  await closedDropdown.waitFor();

  const picture = {source: `${SANDBOX}/missing.png`, size: {width: 300, height: 200}};
  await openRoute(app, 'ImagePreview', picture);
  await app.getByRole('button', {name: 'More options'}).click();
  await app.getByText('Share', {exact: true}).waitFor();
  // The menu lies above the picture, so the first press must close only the menu. The picture has
  // to be there still, and goes with the second press.
  await pressEscape();
  await app.getByText('Share', {exact: true}).waitFor({state: 'detached'});
  await app.getByTestId('previewPicture').waitFor();
  await pressEscape();
  await app.getByTestId('previewPicture').waitFor({state: 'detached'});

  await openRoute(app, 'NewChat');
  // Screens below this one may have a search field too, so only the visible one is used.
  const search = app.getByPlaceholder('Search').filter({visible: true});
  await search.fill('Mirelle');
  // The first press only leaves the field, because closing the page would discard the text.
  await pressEscape();
  expect(await search.inputValue()).toBe('Mirelle');
  await pressEscape();
  await search.waitFor({state: 'detached'});
});
