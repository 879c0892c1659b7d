/*
 * Tests what a player sees in a chat while its connection drops, its history is slow or the app
 * restarts. Each test opens the app, changes the simulated world or its connection through
 * `sandbox`, and waits for the effect in the page. The sandbox outlives a single test, so a hook
 * clears the interceptor before each one. Functions handed to the page run in the browser, where
 * they see only their arguments and the browser's globals, not the variables of the test.
 */
import {roomIds} from '../sandbox/world/chatRooms';
import {EDGE_CASE_PLAYERS, getPlayerId, HUBS, TEAMS} from '../sandbox/world/story';
import {waitUntilTrue} from '../tests/waitUntilTrue';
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
import {
  openApp,
  openAppAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeNoMore,
  signIn,
  tap,
} from './setup';

type Stanza = Parameters<NonNullable<typeof sandbox.chat.interceptStanza>>[0];

/**
 * This is the XML namespace of XMPP's message archive. A stanza without a `query` child gives
 * undefined here, which differs from the namespace, so it doesn't count as a history query.
 */
const isHistoryQuery = (stanza: Stanza) =>
  stanza.getChild('query')?.attributes.xmlns === 'urn:xmpp:mam:0';

beforeEach(() => {
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
  sandbox.chat.interceptStanza = undefined;
});

test('messages written while offline arrive exactly once, automatically or after a retry', async () => {
  const page = await openAppAs('demo', {clockAheadMs: 0});
  const peerId = getPlayerId('Mirelle');
  // Reads the copies from the simulated world instead of the page, so a duplicate is found even if
  // the app shows only one row.
  const getCopies = (text: string) =>
    sandbox.world.chats.getMessages(DEMO, {id: peerId, isRoom: false}).filter(m => m.body === text);
  await openRoute(page, 'Messages', getUserChatParams(peerId));
  await see(page, 'Check-in opens soon');

  // Start to listen before the connections drop. An event that fires before anyone waits for it
  // would be missed, and the test would hang.
  const reconnection = page.waitForEvent('websocket');
  sandbox.chat.dropConnections(1500);
  // Wait until the app notices the disconnection. A message sent before then would need a retry.
  await reconnection;
  await sendMessage(page, 'From the tunnel');
  await seeNoMore(page, /^(Sending|Failed to send)$/);
  await getMessageRow(page, 'From the tunnel').waitFor();

  sandbox.world.blocks.add(peerId, {blocked: {id: DEMO, type: 'user'}, type: 'social'});
  await sendMessage(page, 'Are you there?');
  // Moves the page's clock ahead, so that the message blocked by the other player fails without
  // ten seconds of real waiting.
  await page.clock.fastForward(10_000);
  await tap(page, 'Failed to send');
  // The block has to go before the retry, which would otherwise fail for the same reason.
  sandbox.world.blocks.remove(peerId, DEMO);
  await press(page, 'Retry');
  await seeNoMore(page, /^(Sending|Failed to send)$/);

  for (const text of ['From the tunnel', 'Are you there?']) {
    // The wait ends with the first copy, and the exact length then reveals a second one. The
    // visible rows are counted too, because the app could show one stored message twice.
    await waitUntilTrue(() => getCopies(text).length, 60_000);
    expect(getCopies(text)).toHaveLength(1);
    expect(await getMessageRow(page, text).filter({visible: true}).count()).toBe(1);
  }
});

test('a chat with many new messages opens before its history has loaded', async () => {
  const page = await openAppAs();
  await getChatsTab(page).click();
  const authors = ['Mirelle', 'Jun', 'Wren', 'Saffi'] as const;
  for (const [place, name] of authors.entries()) {
    // The four chats get delays of 20, 50, 80 and 110, so that the history arrives at a different
    // moment after the opening of each chat.
    const delay = 20 + place * 30;
    const author = getPlayerId(name);
    for (let n = 0; n < 30; n++)
      sandbox.world.chats.sendMessage(author, {id: DEMO, isRoom: false}, {body: `${name} ${n}`});
    sandbox.chat.interceptStanza = stanza => (isHistoryQuery(stanza) ? delay : undefined);
    await getChatRow(page, `${name} 29`).click();
    await getMessageRow(page, `${name} 29`).waitFor();
    await press(page, 'Back');
  }
});

test('a reconnect keeps the keyboard open, the draft and the scroll position', async () => {
  const page = await openAppAs();
  const room = {id: roomIds.hub(HUBS.nightOwls.id), isRoom: true};
  const {chats} = sandbox.world;
  const post = (body: string, from = DEMO) => chats.sendMessage(from, room, {body}).message;
  const other = getPlayerId(EDGE_CASE_PLAYERS.cyrillic);
  // Alternate the authors, so that every message shows its author's name. If the name disappeared
  // when an older page loads, the other messages would move.
  const posted = Array.from({length: 150}, (_, n) => post(`Line ${n}`, n % 2 ? other : DEMO));
  await openRoute(page, 'Messages', {channelId: room.id, channelType: 'HUB'});
  await see(page, 'Line 149');
  await getMessageField(page).fill('Half a thou');

  // Scroll towards line 60 once per frame, like a player. Don't let the test library scroll to it,
  // because the list reuses the views of its rows. The view that contained the line could already
  // show another message.
  await page.waitForFunction(() => {
    const rows = [...document.querySelectorAll('[data-testid=message]')];
    const middleRow = rows.find(row => Math.abs(row.getBoundingClientRect().top - 400) < 100);
    // This is NaN while the list hasn't drawn the rows in the middle of the window yet.
    const middleLine = Number(middleRow?.textContent?.match(/Line (\d+)/)?.[1]);
    const list = [...document.querySelectorAll('[data-testid=messages] *')].find(
      element => getComputedStyle(element).overflowY === 'auto',
    );
    if (middleLine > 62) list?.scrollBy(0, -200);
    if (middleLine < 58) list?.scrollBy(0, 200);
    return middleLine >= 58 && middleLine <= 62;
  });
  const read = page.getByText('Line 60', {exact: true});
  const getTop = async () => Math.round((await read.boundingBox())?.y ?? 0);
  const before = await getTop();

  sandbox.chat.dropConnections(500);
  post('Said meanwhile');
  chats.setReaction(DEMO, posted[61]?.id ?? '', ':lit:', true);
  // The reaction was added during the disconnection, so it appears once the history was reloaded.
  await page.getByRole('button', {name: 'lit 1'}).waitFor();

  expect(await getTop()).toBe(before);
  expect(await getMessageField(page).inputValue()).toBe('Half a thou');
  // An on-screen keyboard stays open only as long as its field has the focus, so the focus stands
  // for the keyboard here.
  expect(await getMessageField(page).evaluate(input => input === document.activeElement)).toBe(
    true,
  );
});

test('the list stays at the newest message, and loads only the last page after a disconnection', async () => {
  const page = await openAppAs();
  const {chats} = sandbox.world;
  const peerId = getPlayerId('Saffi');
  const post = (body: string) => chats.sendMessage(peerId, {id: DEMO, isRoom: false}, {body});
  const isLastMessage = (text: string) => {
    // A missing element gives NaN, and `NaN < 20` is false. The wait therefore continues until
    // both the row and the list exist.
    const getBottom = (element?: Element | null) => element?.getBoundingClientRect().bottom ?? NaN;
    const rows = [...document.querySelectorAll('[data-testid=message]')];
    const last = rows.filter(row => row.textContent?.endsWith(text)).at(-1);
    return (
      Math.abs(getBottom(last) - getBottom(document.querySelector('[data-testid=messages]'))) < 20
    );
  };
  const waitUntilLast = (text: string) =>
    page.waitForFunction(isLastMessage, text, {timeout: 10_000});

  for (let n = 0; n < 60; n++) post(`Line ${n}`);
  await openRoute(page, 'Messages', getUserChatParams(peerId));
  await waitUntilLast('Line 59');
  for (let n = 0; n < 5; n++) {
    // The changing `n` makes five different links. Waiting for the text of the preview ensures
    // that the row has its final content before the next message must appear at the bottom.
    post(`Read this: ${SANDBOX}/news/season?n=${n}`);
    await getMessageRow(page, `season?n=${n}`)
      .getByText('The new season begins on Monday')
      .waitFor();
    post(`Said after link ${n}`);
    await waitUntilLast(`Said after link ${n}`);
  }

  let queries = 0;
  sandbox.chat.interceptStanza = stanza => {
    if (isHistoryQuery(stanza)) queries++;
    // Returning undefined lets the stanza pass unchanged, so the interceptor only counts.
    return undefined;
  };
  sandbox.chat.dropConnections(500);
  for (let n = 0; n < 1000; n++) post(`Missed ${n}`);
  await waitUntilLast('Missed 999');
  // History that arrives late could still push the newest message away, so its position is checked
  // again after a pause.
  await page.waitForTimeout(2000);
  await waitUntilLast('Missed 999');
  // Loading all 1000 missed messages page by page would take many queries, so a small number shows
  // that the app skipped the older ones.
  expect(queries).toBeLessThan(5);
});

const SHORT_CHAT = {
  id: getPlayerId('Wren'),
  from: getPlayerId('Wren'),
  channelType: 'USER',
  count: 3,
};
const LONG_ROOM = {
  id: roomIds.hub(HUBS.nightOwls.id),
  from: getPlayerId(EDGE_CASE_PLAYERS.cyrillic),
  channelType: 'HUB',
  count: 60,
};

test.each([SHORT_CHAT, LONG_ROOM])(
  'a reconnect moves none of $count messages on the screen',
  async conversation => {
    const {id, from, channelType, count} = conversation;
    const page = await openAppAs();
    const isRoom = channelType === 'HUB';
    // A private message is addressed to DEMO, while the route below needs the id of the other
    // player. In a room, both use the id of the room.
    for (let n = 0; n < count; n++)
      sandbox.world.chats.sendMessage(from, {id: isRoom ? id : DEMO, isRoom}, {body: `Line ${n}`});
    await openRoute(page, 'Messages', {channelId: id, channelType});
    await getMessageRow(page, `Line ${count - 1}`).waitFor();
    await page.waitForTimeout(2000);
    // Don't await this yet. The page records its layout for five seconds while the connection
    // drops and returns below, and awaiting it here would finish the recording before the drop.
    const layouts = page.evaluate(async () => {
      const seen = new Set<string>();
      const end = Date.now() + 5000;
      while (Date.now() < end) {
        await new Promise(requestAnimationFrame);
        const list = document.querySelector('[data-testid=messages]');
        const {top = 0} = list?.getBoundingClientRect() ?? {};
        const texts = [...(list?.querySelectorAll('[dir=auto]') ?? [])].flatMap(text => {
          const {y, height} = text.getBoundingClientRect();
          // Texts that end above the list's top edge are ignored. With the edge at 100, a text at
          // 60 with a height of 30 ends at 90 and is left out.
          return y + height > top ? `${text.textContent} ${Math.round(y)}` : [];
        });
        // Sorting removes the order of the elements, which can change without a visible movement.
        // The set keeps one entry per distinct layout, so a single entry means that nothing moved.
        seen.add(texts.sort().join('\n'));
      }
      return [...seen];
    });
    const reconnection = page.waitForEvent('websocket');
    sandbox.chat.dropConnections(500);
    await reconnection;
    expect(await layouts).toHaveLength(1);
  },
);

test('drafts and unsent messages are kept after a restart, but hidden from the next player', async () => {
  const page = await openAppAs();
  const isStored = (text: string) => Object.values(localStorage).join().includes(text);
  await openRoute(page, 'Messages', TEAM);
  sandbox.chat.interceptStanza = stanza => (stanza.getChild('body') ? 'before' : undefined);
  await sendMessage(page, 'Lost on the way');
  // A reload before the message is stored would lose it, and the test would fail by chance.
  await page.waitForFunction(isStored, 'Lost on the way');
  await getMessageField(page).fill('To be continued');
  // Nothing waits for the draft to be stored, so the app has to save it by the time the page
  // unloads.
  await page.reload();
  await getChatsTab(page).click();
  await getChatRow(page, TEAMS.fiveAlive.name).click();
  expect(await getMessageField(page).inputValue()).toBe('To be continued');
  await getMessageRow(page, 'Lost on the way').getByText('Failed to send').waitFor();

  await press(page, 'Back');
  await page.getByRole('tab', {name: /Menu/}).click();
  await press(page, 'Logout');
  // Jun signs in on the same page and opens the same team chat, so what demo left in the browser's
  // storage is still within reach.
  await signIn(page, 'Jun');
  await getChatsTab(page).click();
  await getChatRow(page, TEAMS.fiveAlive.name).click();
  expect(await getMessageField(page).inputValue()).toBe('');
  expect(await getMessageRow(page, 'Lost on the way').count()).toBe(0);
});

test('a tapped notification opens its chat, even at a cold start without a connection', async () => {
  const createNotification = (user_id: string) => ({category: 'user_message_sent', user_id});
  // The connections drop before the app opens, so its first start has to show the chat without
  // one.
  sandbox.chat.dropConnections(3000);
  const launch = encodeURIComponent(JSON.stringify(createNotification(JUN)));
  const page = await openApp(`/?notification=${launch}`, {signedInAs: 'demo'});
  await getMessageRow(page, 'Thanks for the carry!').waitFor();

  // This is the second way in: the app already runs and gets the notification as an event instead
  // of from its address.
  await page.evaluate(
    detail => dispatchEvent(new CustomEvent('tappednotification', {detail})),
    createNotification(getPlayerId('Mirelle')),
  );
  await getMessageRow(page, 'Check-in opens soon').waitFor();
});
