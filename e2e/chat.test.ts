import type {Page} from 'playwright-core';
import {roomIds} from '../sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '../sandbox/world/story';
import {
  DEMO,
  getChatRow,
  getChatsTab,
  getMessageField,
  getMessageRow,
  getUserChatParams,
  JUN,
  sendMessage,
  TEAM,
} from './chatActions';
import {openAppAs, openRoute, press, SANDBOX, sandbox, see, tap} from './setup';

const getImageButtons = (page: Page) => page.getByRole('button', {name: 'Image', exact: true});

beforeEach(() => {
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
});

test('two players see each other type, send, react and delete, and share a picture and a link', async () => {
  const [demo, jun] = await Promise.all([openAppAs('demo'), openAppAs('Jun')]);
  await getChatsTab(demo).click();
  await getChatsTab(demo).getByText('6', {exact: true}).waitFor();
  await getChatsTab(jun).click();
  await getChatRow(jun, TEAMS.fiveAlive.name).waitFor();
  await press(jun, 'New Message');
  await tap(jun, 'demo');

  await getMessageField(jun).fill('Fish & chips');
  await see(demo, 'Jun is typing...');
  await press(jun, 'Send');
  await getChatRow(demo, 'Fish & chips').getByText('1', {exact: true}).waitFor();
  await getChatsTab(demo).getByText('7', {exact: true}).waitFor();

  await getChatRow(demo, 'Fish & chips').click();
  await getMessageRow(demo, 'Fish & chips').waitFor();
  await sendMessage(demo, `Read this: ${SANDBOX}/news/season?a=1&b=2`);
  // The link's card moves the reactions, so that an earlier press would miss them.
  for (const page of [demo, jun]) await see(page, 'The new season begins on Monday');

  // Only the website can add a new reaction. The app's players can join existing ones.
  const {chats} = sandbox.world;
  const link = chats.getMessages(DEMO, {id: JUN, isRoom: false}).at(-1);
  chats.setReaction(JUN, link?.id ?? '', ':lit:', true);
  await press(demo, 'lit 1');
  await press(jun, 'lit 2');
  await demo.getByRole('button', {name: 'lit 1'}).waitFor();

  await getMessageRow(jun, 'Fish & chips').getByText('Fish & chips').last().click();
  await press(jun, 'Delete');
  await getMessageRow(demo, 'Fish & chips').waitFor({state: 'hidden'});

  const chooser = jun.waitForEvent('filechooser');
  await press(jun, 'Send an image');
  await (await chooser).setFiles('src/assets/images/nolva/Smiley.png');
  await getImageButtons(demo).locator('img').waitFor();
  await getImageButtons(jun).waitFor();

  for (const page of [demo, jun]) await press(page, 'Back');
  await getChatsTab(demo).getByText('6', {exact: true}).waitFor();
  // The only unread messages are those of the team.
  await getChatsTab(jun).getByText('4', {exact: true}).waitFor();

  await Promise.all([openRoute(demo, 'Messages', TEAM), openRoute(jun, 'Messages', TEAM)]);
  await getMessageField(demo).pressSequentially('Ready, @ju');
  await demo.getByRole('button', {name: /^Jun|Jun$/}).click();
  await press(demo, 'Send');
  await getMessageRow(demo, 'Ready,').getByRole('link', {name: '@Jun'}).waitFor();
  await getMessageRow(jun, 'Ready, @Jun').waitFor();
});

test('a double tap on an own message only opens its actions', async () => {
  const page = await openAppAs('demo', {clockAheadMs: 0});
  sandbox.world.chats.sendMessage(DEMO, {id: JUN, isRoom: false}, {body: 'Good game'});
  await openRoute(page, 'Messages', getUserChatParams(JUN));
  const message = getMessageRow(page, 'Good game').getByText('Good game').last();
  await message.waitFor();
  // Stop the phone's clock, because a busy machine could delay the second tap.
  await page.clock.pauseAt(Date.now() + 10_000);
  await message.tap();
  await page.clock.runFor(300);
  // By now, "Delete" covers the message. A tap above the sheet must not close the sheet either.
  await message.tap({force: true});
  await page.touchscreen.tap(200, 200);
  await page.clock.runFor(1000);
  await page.clock.resume();
  expect(await message.count()).toBe(1);
  await press(page, 'Delete');
  await message.waitFor({state: 'detached'});
});

test('the list of mentions opens at its best match, which is next to the text field', async () => {
  const page = await openAppAs();
  await openRoute(page, 'Messages', {
    channelId: roomIds.hub(HUBS.emberNights.id),
    channelType: 'HUB',
  });
  await getMessageField(page).pressSequentially('@');
  const bestMatch = page.getByRole('button', {name: /^Pascal|Pascal$/}).last();
  await page.waitForFunction(
    element => {
      const {x, y, height} = element?.getBoundingClientRect() ?? new DOMRect();
      return element?.contains(document.elementFromPoint(x, y + height / 2));
    },
    await bestMatch.elementHandle(),
  );
});

test('a picture preview opens with an animation from its thumbnail', async () => {
  const page = await openAppAs();
  await openRoute(page, 'Messages', getUserChatParams(getPlayerId('Tarkin_9')));
  await tap(page, 'See image');
  await page.waitForFunction(
    () => document.querySelector<HTMLImageElement>('[aria-label=Image] img')?.naturalWidth,
  );
  const thumbnail = await getImageButtons(page).boundingBox();
  const first = await page.evaluateHandle(() => ({
    box: new Promise<DOMRect>(resolve => {
      new MutationObserver(() => {
        const picture = document.querySelector('[data-testid=previewPicture]');
        if (picture) resolve(picture.getBoundingClientRect());
      }).observe(document.body, {childList: true, subtree: true});
    }),
  }));
  // Repeat the press, because the app ignores it until it knows the picture's size.
  const preview = page.getByTestId('previewPicture');
  while ((await preview.count()) === 0) {
    await getImageButtons(page).first().dispatchEvent('click');
    await preview.waitFor({state: 'attached', timeout: 5000}).catch(() => undefined);
  }

  const {x, y, width} = await first.evaluate(async ({box}) => (await box).toJSON());
  expect([x, y, width].map(Math.round)).toEqual(
    [thumbnail?.x, thumbnail?.y, thumbnail?.width].map(n => Math.round(n ?? 0)),
  );
  // The picture's layout is twice as large as what is visible. Phones scale pictures down to their
  // layout, and would have no details left to zoom into.
  await page.waitForFunction(() => {
    const picture = document.querySelector('[data-testid=previewPicture] img');
    const filled = Math.round(picture?.getBoundingClientRect().width ?? 0);
    return filled === innerWidth && picture?.clientWidth === 2 * innerWidth;
  });
  await press(page, 'Close');
  // A screen that opens while the picture fades out must not be closed instead.
  await openRoute(page, 'Account');
  await preview.waitFor({state: 'detached'});
  await see(page, 'Account information');
});
