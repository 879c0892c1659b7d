import type {Page} from 'playwright-core';
import {roomIds} from '../sandbox/world/chatRooms';
import {AWKWARD, HUBS, playerId, TEAMS} from '../sandbox/world/story';
import {comesTrue} from '../tests/patience';
import {
  openApp,
  openAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeNoMore,
  signIn,
  tap,
} from './phone';

const [DEMO, JUN] = [playerId('demo'), playerId('Jun')];
const TEAM = {channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'};
const withUser = (channelId: string) => ({channelId, channelType: 'USER'});

const field = (page: Page) => page.getByRole('textbox', {name: /^Message /});
const row = (page: Page, text: string) => page.getByTestId('message').filter({hasText: text});
const chat = (page: Page, name: string) => page.getByTestId('chat').filter({hasText: name});
const chatsTab = (page: Page) => page.getByRole('tab', {name: /Chats/});
const pictures = (page: Page) => page.getByRole('button', {name: 'Image', exact: true});

const isHistoryQuery = (stanza: Stanza) =>
  stanza.first('query')?.attributes.xmlns === 'urn:xmpp:mam:0';

async function say(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await press(page, 'Send');
}

type Stanza = Parameters<NonNullable<typeof sandbox.chat.interfere>>[0];

beforeEach(() => {
  sandbox.world.chats.scripts.isOn = false;
  sandbox.chat.interfere = undefined;
});

test('two players type, write, react and delete, and send a picture and a link', async () => {
  const [demo, jun] = await Promise.all([openAs('demo'), openAs('Jun')]);
  await chatsTab(demo).click();
  await chatsTab(demo).getByText('6', {exact: true}).waitFor();
  await chatsTab(jun).click();
  await chat(jun, TEAMS.fiveAlive.name).waitFor();
  await press(jun, 'New Message');
  await tap(jun, 'demo');

  await field(jun).fill('Fish & chips');
  await see(demo, 'Jun is typing...');
  await press(jun, 'Send');
  await chat(demo, 'Fish & chips').getByText('1', {exact: true}).waitFor();
  await chatsTab(demo).getByText('7', {exact: true}).waitFor();

  await chat(demo, 'Fish & chips').click();
  await row(demo, 'Fish & chips').waitFor();
  await say(demo, `Read this: ${SANDBOX}/news/season?a=1&b=2`);
  await see(jun, 'The new season begins on Monday');

  // A first reaction is made on the web site; in the app one joins it.
  const {chats} = sandbox.world;
  const link = chats.messagesOf(DEMO, {id: JUN, isRoom: false}).at(-1);
  chats.react(JUN, link?.id ?? '', ':lit:', true);
  await press(demo, 'lit 1');
  await press(jun, 'lit 2');
  await demo.getByRole('button', {name: 'lit 1'}).waitFor();

  await row(jun, 'Fish & chips').getByText('Fish & chips').last().click();
  await press(jun, 'Delete');
  await row(demo, 'Fish & chips').waitFor({state: 'hidden'});

  const chooser = jun.waitForEvent('filechooser');
  await press(jun, 'Send an image');
  await (await chooser).setFiles('src/assets/images/nolva/Smiley.png');
  await pictures(demo).locator('img').waitFor();
  await pictures(jun).waitFor();

  for (const page of [demo, jun]) await press(page, 'Back');
  await chatsTab(demo).getByText('6', {exact: true}).waitFor();
  // Only what the team has said is unread.
  await chatsTab(jun).getByText('4', {exact: true}).waitFor();

  await Promise.all([openRoute(demo, 'Messages', TEAM), openRoute(jun, 'Messages', TEAM)]);
  await field(demo).pressSequentially('Ready, @ju');
  await demo.getByRole('button', {name: /^Jun|Jun$/}).click();
  await press(demo, 'Send');
  await row(demo, 'Ready,').getByRole('link', {name: '@Jun'}).waitFor();
  await row(jun, 'Ready, @Jun').waitFor();
});

test('a picture grows out of its thumbnail', async () => {
  const page = await openAs();
  await openRoute(page, 'Messages', withUser(playerId('Tarkin_9')));
  await tap(page, 'See image');
  await page.waitForFunction(
    () => document.querySelector<HTMLImageElement>('[aria-label=Image] img')?.naturalWidth,
  );
  const thumbnail = await pictures(page).boundingBox();
  const first = await page.evaluateHandle(() => ({
    box: new Promise<DOMRect>(resolve => {
      new MutationObserver(() => {
        const picture = document.querySelector('[data-testid=previewPicture]');
        if (picture) resolve(picture.getBoundingClientRect());
      }).observe(document.body, {childList: true, subtree: true});
    }),
  }));
  // A press counts only once the picture has told the app its size.
  const preview = page.getByTestId('previewPicture');
  while ((await preview.count()) === 0) {
    await pictures(page).first().dispatchEvent('click');
    await preview.waitFor({state: 'attached', timeout: 5000}).catch(() => undefined);
  }

  const {x, y, width} = await first.evaluate(async ({box}) => (await box).toJSON());
  expect([x, y, width].map(Math.round)).toEqual(
    [thumbnail?.x, thumbnail?.y, thumbnail?.width].map(n => Math.round(n ?? 0)),
  );
  // A phone keeps as many pixels as it is laid out with: twice those that it fills, to be magnified.
  await page.waitForFunction(() => {
    const picture = document.querySelector('[data-testid=previewPicture] img');
    const filled = Math.round(picture?.getBoundingClientRect().width ?? 0);
    return filled === innerWidth && picture?.clientWidth === 2 * innerWidth;
  });
  await press(page, 'Close');
  // What opens while it fades is not closed in its place.
  await openRoute(page, 'Account');
  await preview.waitFor({state: 'detached'});
  await see(page, 'Account information');
});

test('what is written without a connection arrives once: by itself, or on a retry', async () => {
  const page = await openAs('demo', {clockAheadMs: 0});
  const peer = playerId('Mirelle');
  const copies = (text: string) =>
    sandbox.world.chats.messagesOf(DEMO, {id: peer, isRoom: false}).filter(m => m.body === text);
  await openRoute(page, 'Messages', withUser(peer));
  await see(page, 'Check-in opens soon');

  const again = page.waitForEvent('websocket');
  sandbox.chat.drop(1500);
  // What is written before the app knows of the loss fails, and waits for the player.
  await again;
  await say(page, 'From the tunnel');
  await seeNoMore(page, /^(Sending|Failed to send)$/);
  await row(page, 'From the tunnel').waitFor();

  sandbox.world.blocks.add(peer, {blocked: {id: DEMO, type: 'user'}, type: 'social'});
  await say(page, 'Are you there?');
  await page.clock.fastForward(10_000);
  await tap(page, 'Failed to send');
  sandbox.world.blocks.remove(peer, DEMO);
  await press(page, 'Retry');
  await seeNoMore(page, /^(Sending|Failed to send)$/);

  for (const text of ['From the tunnel', 'Are you there?']) {
    await comesTrue(() => copies(text).length, 60_000);
    expect(copies(text)).toHaveLength(1);
    expect(await row(page, text).filter({visible: true}).count()).toBe(1);
  }
});

test('a chat into which much has come opens before its history is there', async () => {
  const page = await openAs();
  await chatsTab(page).click();
  const authors = ['Mirelle', 'Jun', 'Wren', 'Saffi'] as const;
  for (const [place, name] of authors.entries()) {
    const delay = 20 + place * 30;
    const author = playerId(name);
    for (let n = 0; n < 30; n++)
      sandbox.world.chats.post(author, {id: DEMO, isRoom: false}, {body: `${name} ${n}`});
    sandbox.chat.interfere = stanza => (isHistoryQuery(stanza) ? delay : undefined);
    await chat(page, `${name} 29`).click();
    await row(page, `${name} 29`).waitFor();
    await press(page, 'Back');
  }
});

test('a reconnection leaves the keyboard, the text and the place in a room alone', async () => {
  const page = await openAs();
  const room = {id: roomIds.hub(HUBS.nightOwls.id), isRoom: true};
  const {chats} = sandbox.world;
  const post = (body: string, from = DEMO) => chats.post(from, room, {body}).message;
  const other = playerId(AWKWARD.cyrillic);
  // In turns, so that each row names its author: one that lost that line to an older page would move
  // the others.
  const posted = Array.from({length: 150}, (_, n) => post(`Line ${n}`, n % 2 ? other : DEMO));
  await openRoute(page, 'Messages', {channelId: room.id, channelType: 'HUB'});
  await see(page, 'Line 149');
  await field(page).fill('Half a thou');

  const read = page.getByText('Line 60', {exact: true}).last();
  await page.getByTestId('messages').hover();
  // Towards it from wherever the list stands: a busy machine scrolls past it between two looks.
  while (!(await read.isVisible())) {
    const drawn = await page.getByText(/^Line \d+$/).allTextContents();
    const isAbove = drawn.filter(line => Number(line.slice(5)) > 60).length >= drawn.length / 2;
    await page.mouse.wheel(0, isAbove ? -200 : 200);
  }
  await read.scrollIntoViewIfNeeded();
  await read.hover();
  const top = async () => Math.round((await read.boundingBox())?.y ?? 0);
  const before = await top();

  sandbox.chat.drop(500);
  post('Said meanwhile');
  chats.react(DEMO, posted[61]?.id ?? '', ':lit:', true);
  // Only the history that is loaded anew tells of the reaction.
  await page.getByRole('button', {name: 'lit 1'}).waitFor();

  expect(await top()).toBe(before);
  expect(await field(page).inputValue()).toBe('Half a thou');
  expect(await field(page).evaluate(input => input === document.activeElement)).toBe(true);
});

test('who reads at the end follows it past links, and has only the last page loaded after an absence', async () => {
  const page = await openAs();
  const {chats} = sandbox.world;
  const peer = playerId('Saffi');
  const post = (body: string) => chats.post(peer, {id: DEMO, isRoom: false}, {body});
  const isLast = (text: string) => {
    const edgeOf = (element?: Element | null) => element?.getBoundingClientRect().bottom ?? NaN;
    const rows = [...document.querySelectorAll('[data-testid=message]')];
    const last = rows.filter(row => row.textContent?.endsWith(text)).at(-1);
    return Math.abs(edgeOf(last) - edgeOf(document.querySelector('[data-testid=messages]'))) < 20;
  };
  const untilLast = (text: string) => page.waitForFunction(isLast, text, {timeout: 10_000});

  for (let n = 0; n < 60; n++) post(`Line ${n}`);
  await openRoute(page, 'Messages', withUser(peer));
  await untilLast('Line 59');
  for (let n = 0; n < 5; n++) {
    post(`Read this: ${SANDBOX}/news/season?n=${n}`);
    await row(page, `season?n=${n}`).getByText('The new season begins on Monday').waitFor();
    post(`Said after link ${n}`);
    await untilLast(`Said after link ${n}`);
  }

  let queries = 0;
  sandbox.chat.interfere = stanza => {
    if (isHistoryQuery(stanza)) queries++;
    return undefined;
  };
  sandbox.chat.drop(500);
  for (let n = 0; n < 1000; n++) post(`Missed ${n}`);
  await untilLast('Missed 999');
  await page.waitForTimeout(2000);
  await untilLast('Missed 999');
  expect(queries).toBeLessThan(5);
});

const SHORT_CHAT = {id: playerId('Wren'), from: playerId('Wren'), channelType: 'USER', count: 3};
const LONG_ROOM = {
  id: roomIds.hub(HUBS.nightOwls.id),
  from: playerId(AWKWARD.cyrillic),
  channelType: 'HUB',
  count: 60,
};

test.each([SHORT_CHAT, LONG_ROOM])(
  'a reconnection moves none of $count messages',
  async chatWith => {
    const {id, from, channelType, count} = chatWith;
    const page = await openAs();
    const isRoom = channelType === 'HUB';
    for (let n = 0; n < count; n++)
      sandbox.world.chats.post(from, {id: isRoom ? id : DEMO, isRoom}, {body: `Line ${n}`});
    await openRoute(page, 'Messages', {channelId: id, channelType});
    await row(page, `Line ${count - 1}`).waitFor();
    await page.waitForTimeout(2000);
    const looks = page.evaluate(async () => {
      const seen = new Set<string>();
      const end = Date.now() + 5000;
      while (Date.now() < end) {
        await new Promise(requestAnimationFrame);
        const list = document.querySelector('[data-testid=messages]');
        const {top = 0} = list?.getBoundingClientRect() ?? {};
        const texts = [...(list?.querySelectorAll('[dir=auto]') ?? [])].flatMap(text => {
          const {y, height} = text.getBoundingClientRect();
          return y + height > top ? `${text.textContent} ${Math.round(y)}` : [];
        });
        seen.add(texts.sort().join('\n'));
      }
      return [...seen];
    });
    const again = page.waitForEvent('websocket');
    sandbox.chat.drop(500);
    await again;
    expect(await looks).toHaveLength(1);
  },
);

test('a draft and what has not gone out outlive a restart, and not a sign-out', async () => {
  const page = await openAs();
  const isKept = (text: string) => Object.values(localStorage).join().includes(text);
  await openRoute(page, 'Messages', TEAM);
  sandbox.chat.interfere = stanza => (stanza.first('body') ? 'before' : undefined);
  await say(page, 'Lost on the way');
  await page.waitForFunction(isKept, 'Lost on the way');
  await field(page).fill('To be continued');
  await page.waitForFunction(isKept, 'To be continued');

  await page.reload();
  await chatsTab(page).click();
  await chat(page, TEAMS.fiveAlive.name).click();
  expect(await field(page).inputValue()).toBe('To be continued');
  await row(page, 'Lost on the way').getByText('Failed to send').waitFor();

  await press(page, 'Back');
  await page.getByRole('tab', {name: /Menu/}).click();
  await press(page, 'Logout');
  await signIn(page, 'Jun');
  await chatsTab(page).click();
  await chat(page, TEAMS.fiveAlive.name).click();
  expect(await field(page).inputValue()).toBe('');
  expect(await row(page, 'Lost on the way').count()).toBe(0);
});

test('a tapped notification opens its chat: at a cold start with no connection yet, and later', async () => {
  const from = (user_id: string) => ({category: 'user_message_sent', user_id});
  sandbox.chat.drop(3000);
  const launch = encodeURIComponent(JSON.stringify(from(JUN)));
  const page = await openApp(`/?notification=${launch}`, {as: 'demo'});
  await row(page, 'Thanks for the carry!').waitFor();

  await page.evaluate(
    detail => dispatchEvent(new CustomEvent('tappednotification', {detail})),
    from(playerId('Mirelle')),
  );
  await row(page, 'Check-in opens soon').waitFor();
});
