/*
 * Runs three devices of two players against one sandbox server and disturbs their connections,
 * then compares what the devices show with the server's archive. The app, the devices and the
 * archive are shared by all tests, so messages pile up and each test looks only at its own texts
 * or at the end of the archive. Tests interfere through `interceptStanza`, which sees the stanzas
 * that clients send, and through `dropConnections`. An interceptor must be removed before the
 * checks that need undisturbed traffic.
 */
import {selectSidebarChannels} from '#/chat/state/channels/sidebarChannels';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import type {ChatServer, ConnectionLoss} from '#sandbox/chat/server';
import type {Sandbox} from '#sandbox/sandbox';
import {roomIds} from '#sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '#sandbox/world/story';
import {
  addChatPhone,
  type ChatPhone,
  getMessageTexts,
  getUnsentMessages,
  toChatPhone,
} from '../../../tests/chatPhone';
import {pause} from '../../../tests/pause';
import {createMemoryStorage, startTestApp, type TestApp} from '../../../tests/testApp';

const [DEMO, OSTRAVA, NEWCOMER] = [
  getPlayerId('demo'),
  getPlayerId('Ostrava'),
  getPlayerId('newcomer'),
];
const ROOM = roomIds.hub(HUBS.evening.id);
const TEAM = roomIds.team(TEAMS.fiveAlive.id);
const WAKE = {type: 'APP_STATE_ACTIVE'};

let testApp: TestApp;
let sandbox: Sandbox;
let phone: ChatPhone;
let tablet: ChatPhone;
let friend: ChatPhone;
const getDevices = () => [phone, tablet, friend];

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  sandbox = testApp.sandbox;
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
  phone = toChatPhone(testApp);
  // Belongs to the same player as `phone`, so it shows whether messages also reach the sender's
  // other device.
  tablet = addChatPhone(testApp, 'demo');
  friend = addChatPhone(testApp, 'Ostrava');
  await Promise.all(getDevices().map(device => device.waitForChatList()));
}, 120_000);

/**
 * Returns the texts of a chat as the demo player sees it, oldest first. An id other than the two
 * rooms counts as a player.
 */
const getArchivedTexts = (id: string) =>
  sandbox.world.chats
    .getMessages(DEMO, {id, isRoom: [ROOM, TEAM].includes(id)})
    .map(({body}) => body);

/** Creates random numbers that are the same in each run, so that failures can be reproduced. */
function createRandom(seed: number) {
  let value = seed;
  return () => {
    // The product stays below 2^53, so the arithmetic is exact. With seed 7 the first value is 7 *
    // 48271 = 337897, which gives about 0.00016, and the second gives about 0.595. A seed of 0
    // would yield 0 forever.
    value = (value * 48_271) % 2_147_483_647;
    return value / 2_147_483_647;
  };
}

/** Waits for a state. Reports the app as active while offline, to reconnect without delay. */
const waitWhileForegrounded = (
  device: ChatPhone,
  isReached: Parameters<ChatPhone['waitForState']>[0],
) =>
  device.waitForState(state => {
    // The condition has a side effect: each check of an offline device wakes it. A state that is
    // reached while offline doesn't count.
    if (!selectIsConnected(state)) device.store.dispatch(WAKE);
    return selectIsConnected(state) && isReached(state);
  }, 40_000);

// In a private chat each side uses the other player's id as the channel id, while a room has the
// same id for everybody.
describe.each([
  ['one to one', OSTRAVA, DEMO],
  ['in a room', ROOM, ROOM],
])('%s', (place, ours, theirs) => {
  const getChannelId = (device: ChatPhone) => (device === friend ? theirs : ours);

  async function expectAllToShowTheArchive() {
    for (const device of getDevices()) {
      const channelId = getChannelId(device);
      // Check both conditions in the same state, because a late reconnect clears the loaded
      // messages.
      await waitWhileForegrounded(device, state => {
        // Each check requests more history, so the device pages back until its history is
        // complete.
        device.store.dispatch(device.chat.loadMoreMessages({channelId, howMany: 100}));
        const hasAll = getMessageTexts(state, channelId).length >= getArchivedTexts(ours).length;
        return hasAll && state.historyRequests.isComplete[channelId];
      });
      // Compares order and number too. A duplicate passes the `>=` above but fails here.
      expect(device.getTexts(channelId)).toEqual(getArchivedTexts(ours));
      expect(device.getUnsent(channelId)).toEqual([]);
    }
  }

  beforeAll(() =>
    Promise.all(getDevices().map(device => device.openChannel(getChannelId(device)))),
  );

  test('delivers 200 messages each way exactly once or marks them as failed, despite lost connections', async () => {
    const random = createRandom(7);
    const cuts: ConnectionLoss[] = [];
    const lost = new Set<string>();
    sandbox.chat.interceptStanza = (stanza, session) => {
      const body = stanza.getChild('body')?.text;
      // Stanzas without a body use up no random number, so the shares below apply to chat messages
      // alone.
      if (body === undefined) return undefined;
      // A roll of 0.98 terminates another device and lets the message pass, 0.5 changes nothing,
      // 0.02 cuts the connection before the message is processed, and 0.05 cuts it afterwards, so
      // that the sender gets no confirmation.
      const roll = random();
      if (roll > 0.97)
        sandbox.chat
          .getDevices()
          .find(other => other !== session)
          ?.terminate();
      if (roll > 0.06) return undefined;
      cuts.push(roll < 0.03 ? 'before' : 'after');
      if (roll < 0.03) lost.add(body);
      return cuts.at(-1);
    };
    const texts = (name: string) => Array.from({length: 200}, (_, i) => `${name} ${i}`);
    async function write(device: ChatPhone, name: string) {
      for (const [i, text] of texts(name).entries()) {
        device.sendMessage(getChannelId(device), text);
        // Only every fourth message waits until all devices are connected. Others may be sent
        // offline.
        if (i % 4 === 0)
          for (const other of getDevices()) await waitWhileForegrounded(other, () => true);
        await new Promise(resolve => setTimeout(resolve, 1));
      }
    }
    await Promise.all([write(phone, 'ours'), write(friend, 'theirs')]);
    for (const device of [phone, friend]) {
      const channelId = getChannelId(device);
      // `every` also holds for an empty list, so a device without unsent messages passes. Messages
      // that are still pending keep it waiting.
      await waitWhileForegrounded(device, state =>
        getUnsentMessages(state, channelId).every(({status}) => status === 'failed'),
      );
    }
    // From here on nothing is disturbed, so that the resent messages get through.
    sandbox.chat.interceptStanza = undefined;
    // Both kinds of loss must have occurred, or the run would have tested only one of them.
    expect(new Set(cuts).size).toBe(2);

    for (const [device, name] of [
      [phone, 'ours'],
      [friend, 'theirs'],
    ] as const) {
      const failed = device.getUnsent(getChannelId(device));
      // The archive holds the texts of both writers and older messages, so the prefix picks out
      // one writer's.
      const arrived = getArchivedTexts(ours).filter(text => text.startsWith(`${name} `));
      const isShown = (text: string) =>
        arrived.includes(text) || failed.some(({body}) => body === text);
      expect(texts(name).filter(text => !isShown(text))).toEqual([]);
      // Checks order and uniqueness at once: if `ours 2` had arrived twice, the left list would be
      // longer than the right one.
      expect(arrived).toEqual(texts(name).filter(text => arrived.includes(text)));
      for (const message of failed) device.store.dispatch(device.chat.resendMessage(message));
      await waitWhileForegrounded(
        device,
        state => getUnsentMessages(state, getChannelId(device)).length === 0,
      );
    }
    expect(lost.size).toBeGreaterThan(0);
    // Sorted, because a resent message lands behind later ones. All 400 texts must be there
    // exactly once.
    expect(
      getArchivedTexts(ours)
        .filter(text => /^(ours|theirs) /.test(text))
        .sort(),
    ).toEqual([...texts('ours'), ...texts('theirs')].sort());
    await expectAllToShowTheArchive();
  }, 180_000);

  test('still shows newer messages after an old one is resent', async () => {
    // The message reaches the archive, but the phone loses its connection before the confirmation
    // and keeps the message as unsent.
    sandbox.chat.interceptStanza = stanza => (stanza.getChild('body') ? 'after' : undefined);
    phone.sendMessage(ours, 'arrived, unconfirmed');
    await phone.waitForState(() => getArchivedTexts(ours).at(-1) === 'arrived, unconfirmed');
    sandbox.chat.interceptStanza = undefined;
    for (let i = 0; i < 30; i++) friend.sendMessage(theirs, `${place}: since ${i}`);
    await waitWhileForegrounded(friend, state => getUnsentMessages(state, theirs).length === 0);
    // The newer messages must be on the phone before the old one is resent, since the test is
    // about whether they survive that.
    await waitWhileForegrounded(phone, state =>
      getMessageTexts(state, ours).includes(`${place}: since 29`),
    );
    for (const message of phone.getUnsent(ours))
      phone.store.dispatch(phone.chat.resendMessage(message));
    await waitWhileForegrounded(phone, state => getUnsentMessages(state, ours).length === 0);
    await expectAllToShowTheArchive();
  }, 60_000);

  test('sends offline messages in order after a reconnect with an expired token', async () => {
    // Must come before the connections drop, so that the reconnect starts with a token that is no
    // longer accepted.
    sandbox.world.logins.expireAccessTokens();
    sandbox.chat.dropConnections(60_000);
    for (const device of getDevices())
      await device.waitForState(state => !selectIsConnected(state));
    const typed = [`${place}: first`, `${place}: second`];
    for (const text of typed) phone.sendMessage(ours, text);
    phone.sendMessage(ours, 'thrown away');
    // Index 2 is the third text typed here, which relies on no unsent messages being left from
    // earlier tests.
    phone.store.dispatch({type: 'DELETE_LOCAL_MESSAGE', payload: phone.getUnsent(ours)[2]});

    // Ends the outage that the call with a duration began.
    sandbox.chat.dropConnections();
    await waitWhileForegrounded(phone, state => getUnsentMessages(state, ours).length === 0);
    expect(getArchivedTexts(ours).slice(-2)).toEqual(typed);
    await expectAllToShowTheArchive();
  }, 60_000);

  test('shows all messages on both sides after an hour in the background', async () => {
    sandbox.chat.stallConnections(DEMO);
    const missed = Array.from({length: 30}, (_, i) => `while away ${i}`);
    for (const text of missed) friend.sendMessage(theirs, text);
    await friend.waitForState(state => getUnsentMessages(state, theirs).length === 0);

    // Advance the clock without running any timers, as on a phone that sleeps.
    const {now} = Date;
    Date.now = () => now() + 3_600_000;
    for (const device of [phone, tablet]) device.store.dispatch(WAKE);
    // Read directly after the wake action, before a reconnect can finish. The next message is
    // therefore written while the state of the connection is in doubt.
    expect(phone.store.getState().socketConnection.currentState).toBe('LIMBO');
    phone.sendMessage(ours, 'back again');
    await waitWhileForegrounded(phone, state => getUnsentMessages(state, ours).length === 0);
    // The 30 missed messages and the new one make 31.
    expect(getArchivedTexts(ours).slice(-31)).toEqual([...missed, 'back again']);
    await expectAllToShowTheArchive();
  }, 60_000);
});

test('keeps a chat marked as read that was read offline', async () => {
  const unread = () => phone.store.getState().counters[OSTRAVA]?.unreadMessages;
  friend.sendMessage(DEMO, 'read me');
  await phone.waitForState(state => getMessageTexts(state, OSTRAVA).includes('read me'));
  expect(unread()).toBeGreaterThan(0);
  sandbox.chat.dropConnections(60_000);
  await phone.waitForState(state => !selectIsConnected(state));
  phone.store.dispatch(phone.chat.markAsRead({channelId: OSTRAVA}));
  const {counters} = phone.store.getState();
  expect(unread()).toBe(0);

  sandbox.chat.dropConnections();
  // Compares object identity: the entry is replaced once counters arrive after the reconnect.
  // Without this wait, the last check could pass on the locally set zero alone.
  await waitWhileForegrounded(phone, state => state.counters[OSTRAVA] !== counters[OSTRAVA]);
  expect(unread()).toBe(0);
}, 60_000);

test('sends an offline message to an unopened room after a reconnect', async () => {
  sandbox.chat.dropConnections(60_000);
  await phone.waitForState(state => !selectIsConnected(state));
  phone.sendMessage(TEAM, 'from outside');
  sandbox.chat.dropConnections();
  await waitWhileForegrounded(phone, state => getUnsentMessages(state, TEAM).length === 0);
  expect(getArchivedTexts(TEAM).at(-1)).toBe('from outside');
}, 60_000);

test('restores unsent messages after a restart, and can resend or delete them', async () => {
  const storage = createMemoryStorage();
  const stored = async () => (await storage.get('localMessages')) ?? '';
  // A separate device with its own storage, so that its end and restart leave the shared devices
  // alone.
  const ended = addChatPhone(testApp, 'demo', storage);
  await ended.waitForChatList();
  sandbox.chat.interceptStanza = stanza => (stanza.getChild('body') ? 'after' : undefined);
  ended.sendMessage(OSTRAVA, 'arrived');
  await ended.waitForState(() => getArchivedTexts(OSTRAVA).at(-1) === 'arrived');
  sandbox.chat.dropConnections(60_000);
  sandbox.chat.interceptStanza = undefined;
  // The server doesn't list this conversation, because its first message is never sent. Only the
  // stored message can bring it back.
  ended.sendMessage(NEWCOMER, 'first words');
  for (const text of ['waited', 'unwanted']) ended.sendMessage(OSTRAVA, text);
  // Waits until the last text is in the storage. Disconnecting earlier could leave the restarted
  // device without it.
  while (!(await stored()).includes('unwanted')) await pause(10);
  ended.disconnect();

  const restarted = addChatPhone(testApp, 'demo', storage.copy());
  const shown = () => restarted.getUnsent(OSTRAVA).map(({body, status}) => `${body}: ${status}`);
  await restarted.waitForState(() => shown().length > 0);
  // Even the message that arrived counts as failed, because its confirmation never reached the
  // device.
  expect(shown()).toEqual(['arrived: failed', 'waited: failed', 'unwanted: failed']);
  sandbox.chat.dropConnections();
  await restarted.waitForChatList();
  expect(selectSidebarChannels(restarted.store.getState())).toContainEqual(
    expect.objectContaining({channelId: NEWCOMER}),
  );
  await restarted.openChannel(OSTRAVA);
  // Opening the chat loads its history, which contains `arrived`, so the unsent messages go from
  // three to two.
  await restarted.waitForState(() => shown().length === 2);
  const [waited, unwanted] = restarted.getUnsent(OSTRAVA);
  restarted.store.dispatch({type: 'DELETE_LOCAL_MESSAGE', payload: unwanted});
  restarted.store.dispatch(restarted.chat.resendMessage(waited as never));
  await restarted.waitForState(() => shown().length === 0);
  expect(getArchivedTexts(OSTRAVA).slice(-2)).toEqual(['arrived', 'waited']);
}, 60_000);

describe('message history', () => {
  type Interfere = NonNullable<ChatServer['interceptStanza']>;
  const isHistoryQuery = (stanza: Parameters<Interfere>[0]) =>
    stanza.getChild('query')?.attributes.xmlns === 'urn:xmpp:mam:0';
  const chatWith = (id: string) => ({id, isRoom: false});
  // Writes straight into the sandbox's world, so no device of the author is involved.
  const say = (author: string, body: string) =>
    sandbox.world.chats.sendMessage(author, chatWith(DEMO), {body});

  // Each history query of the phone uses up one entry of the list. `undefined` lets a query pass,
  // as do all queries after the list has run out.
  test.each<[string, ReturnType<Interfere>[]]>([
    ['the newest page fails twice', ['refuse', 'refuse']],
    ['the second page fails twice', [undefined, 'refuse', 'refuse']],
    ['the connection is lost twice', ['after', 'before']],
    ['the response is late', [300, 300]],
  ])(
    'loads missed messages before they count as read if %s',
    async (_, interferences) => {
      say(OSTRAVA, 'seen long ago');
      await phone.openChannel(OSTRAVA, {isMarking: true});
      const unread = () => sandbox.world.chats.getCounters(DEMO, chatWith(OSTRAVA)).unread;
      await phone.waitForState(
        state => state.historyRequests.hasRequested[OSTRAVA] && unread() === 0,
      );
      sandbox.chat.dropConnections(60_000);
      await phone.waitForState(state => !selectIsConnected(state));
      for (let i = 0; i < 130; i++) say(OSTRAVA, `missed ${i}`);
      const unreadAtQuery: number[] = [];
      sandbox.chat.interceptStanza = (stanza, {jid}) => {
        // The tablet belongs to the same player, and its queries must not use up the entries.
        if (jid !== phone.getJid() || !isHistoryQuery(stanza)) return undefined;
        unreadAtQuery.push(unread());
        return interferences.shift();
      };

      sandbox.chat.dropConnections();
      // `missed 0` is the oldest of the 130, so it appears only after paging back to the start of
      // the gap.
      await waitWhileForegrounded(phone, state =>
        getMessageTexts(state, OSTRAVA).includes('missed 0'),
      );
      await phone.waitForState(() => unread() === 0);
      // Proves that every planned disturbance took place.
      expect(interferences).toEqual([]);
      // At the first query nothing may be marked as read yet, or the unread count would no longer
      // tell which messages were missed.
      expect(unreadAtQuery[0]).toBe(130);
      const texts = phone.getTexts(OSTRAVA);
      // Older messages needn't be loaded, but those shown must match the end of the archive
      // without a gap.
      expect(texts).toEqual(getArchivedTexts(OSTRAVA).slice(-texts.length));
      sandbox.chat.interceptStanza = undefined;
    },
    60_000,
  );

  test('loads all unread messages of an unopened room after a deletion', async () => {
    const room = {id: TEAM, isRoom: true};
    await phone.openChannel(TEAM);
    // Moves the team's room off the screen, so that it isn't reopened as the active channel.
    await phone.openChannel(OSTRAVA);
    sandbox.chat.dropConnections();
    await phone.waitForState(state => !selectIsConnected(state));
    const [, , last] = ['one', 'two', 'three'].map(body =>
      sandbox.world.chats.sendMessage(OSTRAVA, room, {body}),
    );
    // The phone must know of all three messages before the newest is deleted.
    await waitWhileForegrounded(phone, state => state.counters[TEAM]?.preview === 'three');
    sandbox.world.chats.deleteMessage(OSTRAVA, last?.message.id ?? '');
    await phone.waitForState(state => state.historyRequests.hasRequested[TEAM]);
    expect(phone.getTexts(TEAM).slice(-2)).toEqual(['one', 'two']);
  }, 60_000);

  test('splits a page that is too long, and skips messages that are too long themselves', async () => {
    const author = getPlayerId('Harrow');
    for (let i = 0; i < 100; i++) say(author, `before ${i}`);
    // The first two messages each need a page of their own, and the third is too long for any page.
    // The following pages must become larger again.
    for (const length of [100_000, 100_000, 200_000]) say(author, "'".repeat(length));
    // The leading number makes each text distinct, so a missing or misplaced message is noticed.
    for (let i = 0; i < 100; i++) say(author, `${i}${"'".repeat(2000)}`);
    let queries = 0;
    sandbox.chat.interceptStanza = stanza => {
      if (isHistoryQuery(stanza) && String(stanza).includes(author)) queries++;
      return undefined;
    };
    await phone.openChannel(author);
    await phone.loadAllMessages(author);
    sandbox.chat.interceptStanza = undefined;
    // If pages stayed at one message after the long ones, the 100 older messages alone would take
    // about 100 queries.
    expect(queries).toBeLessThan(40);
    // Leaves out just the text of exactly 200,000 characters.
    const readable = getArchivedTexts(author).filter(text => text.length < 200_000);
    expect(phone.getTexts(author)).toEqual(readable);
  }, 60_000);
});

test('receives presences only from the room on screen after a reconnect', async () => {
  for (const room of [TEAM, ROOM]) await phone.openChannel(room);
  const getWantedPresences = () => {
    const device = sandbox.chat.getDevices(DEMO).find(({jid}) => jid === phone.getJid());
    // Yields undefined for a room that the device isn't in, so `false` below means joined without
    // presences.
    return [TEAM, ROOM].map(room => device?.rooms.get(room)?.wantsPresences);
  };
  expect(getWantedPresences()).toEqual([true, true]);
  sandbox.chat.dropConnections();
  await phone.waitForState(state => !selectIsConnected(state));
  await waitWhileForegrounded(phone, state => state.roomOpenings[ROOM] === 'open');
  expect(getWantedPresences()).toEqual([false, true]);
  await phone.openChannel(TEAM);
  expect(getWantedPresences()).toEqual([true, true]);
}, 60_000);
