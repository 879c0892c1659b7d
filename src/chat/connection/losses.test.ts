import {selectSidebarChannels} from '#/chat/state/channels/chatList';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import type {ChatServer, Cut} from '#sandbox/chat/server';
import type {Sandbox} from '#sandbox/sandbox';
import {roomIds} from '#sandbox/world/chatRooms';
import {HUBS, playerId, TEAMS} from '#sandbox/world/story';
import {addChatPhone, type ChatPhone, chatOf, textsIn, unsentIn} from '../../../tests/chatRoad';
import {pause} from '../../../tests/pause';
import {memoryStorage, type Road, startRoad} from '../../../tests/road';

const [DEMO, OSTRAVA, NEWCOMER] = [playerId('demo'), playerId('Ostrava'), playerId('newcomer')];
const ROOM = roomIds.hub(HUBS.evening.id);
const TEAM = roomIds.team(TEAMS.fiveAlive.id);
const WAKE = {type: 'APP_STATE_ACTIVE'};

let road: Road;
let sandbox: Sandbox;
let phone: ChatPhone;
let tablet: ChatPhone;
let friend: ChatPhone;
const all = () => [phone, tablet, friend];

beforeAll(async () => {
  road = await startRoad({isSignedIn: true});
  sandbox = road.sandbox;
  sandbox.world.chats.scripts.isOn = false;
  phone = chatOf(road);
  tablet = addChatPhone(road, 'demo');
  friend = addChatPhone(road, 'Ostrava');
  await Promise.all(all().map(device => device.untilStarted()));
}, 120_000);

const archived = (id: string) =>
  sandbox.world.chats
    .messagesOf(DEMO, {id, isRoom: [ROOM, TEAM].includes(id)})
    .map(({body}) => body);

/** The same cuts at every run. */
function makeDice(seed: number) {
  let value = seed;
  return () => {
    value = (value * 48_271) % 2_147_483_647;
    return value / 2_147_483_647;
  };
}

/** Waits as a player does who keeps looking at the app, which spares the back-off. */
const untilAwake = (device: ChatPhone, isReached: Parameters<ChatPhone['until']>[0]) =>
  device.until(state => {
    if (!selectIsConnected(state)) device.store.dispatch(WAKE);
    return selectIsConnected(state) && isReached(state);
  }, 40_000);

describe.each([
  ['one to one', OSTRAVA, DEMO],
  ['in a room', ROOM, ROOM],
])('%s', (place, ours, theirs) => {
  const channelOf = (device: ChatPhone) => (device === friend ? theirs : ours);

  async function expectAllToShowTheArchive() {
    for (const device of all()) {
      const channelId = channelOf(device);
      // One wait for all of it: a cut that is noticed late empties what was loaded.
      await untilAwake(device, state => {
        device.store.dispatch(device.chat.loadMoreMessages({channelId, howMany: 100}));
        const hasAll = textsIn(state, channelId).length >= archived(ours).length;
        return hasAll && state.historyRequests.isComplete[channelId];
      });
      expect(device.texts(channelId)).toEqual(archived(ours));
      expect(device.unsent(channelId)).toEqual([]);
    }
  }

  beforeAll(() => Promise.all(all().map(device => device.open(channelOf(device)))));

  test('200 messages each way through random cuts: each is there once, or shown as failed', async () => {
    const dice = makeDice(7);
    const cuts: Cut[] = [];
    const lost = new Set<string>();
    sandbox.chat.interfere = (stanza, session) => {
      const body = stanza.first('body')?.text;
      if (body === undefined) return undefined;
      const roll = dice();
      if (roll > 0.97)
        sandbox.chat
          .devices()
          .find(other => other !== session)
          ?.cut();
      if (roll > 0.06) return undefined;
      cuts.push(roll < 0.03 ? 'before' : 'after');
      if (roll < 0.03) lost.add(body);
      return cuts.at(-1);
    };
    const texts = (name: string) => Array.from({length: 200}, (_, i) => `${name} ${i}`);
    async function write(device: ChatPhone, name: string) {
      for (const [i, text] of texts(name).entries()) {
        device.say(channelOf(device), text);
        // Every fourth waits for a stream; the others are typed whether there is one or not.
        if (i % 4 === 0) for (const other of all()) await untilAwake(other, () => true);
        await new Promise(resolve => setTimeout(resolve, 1));
      }
    }
    await Promise.all([write(phone, 'ours'), write(friend, 'theirs')]);
    for (const device of [phone, friend]) {
      const channelId = channelOf(device);
      await untilAwake(device, state =>
        unsentIn(state, channelId).every(({status}) => status === 'failed'),
      );
    }
    sandbox.chat.interfere = undefined;
    expect(new Set(cuts).size).toBe(2);

    for (const [device, name] of [
      [phone, 'ours'],
      [friend, 'theirs'],
    ] as const) {
      const failed = device.unsent(channelOf(device));
      const arrived = archived(ours).filter(text => text.startsWith(`${name} `));
      const isShown = (text: string) =>
        arrived.includes(text) || failed.some(({body}) => body === text);
      expect(texts(name).filter(text => !isShown(text))).toEqual([]);
      expect(arrived).toEqual(texts(name).filter(text => arrived.includes(text)));
      for (const message of failed) device.store.dispatch(device.chat.resendMessage(message));
      await untilAwake(device, state => unsentIn(state, channelOf(device)).length === 0);
    }
    expect(lost.size).toBeGreaterThan(0);
    expect(
      archived(ours)
        .filter(text => /^(ours|theirs) /.test(text))
        .sort(),
    ).toEqual([...texts('ours'), ...texts('theirs')].sort());
    await expectAllToShowTheArchive();
  }, 180_000);

  test('an old message that is sent again hides nothing of what came after it', async () => {
    sandbox.chat.interfere = stanza => (stanza.first('body') ? 'after' : undefined);
    phone.say(ours, 'arrived, unconfirmed');
    await phone.until(() => archived(ours).at(-1) === 'arrived, unconfirmed');
    sandbox.chat.interfere = undefined;
    for (let i = 0; i < 30; i++) friend.say(theirs, `${place}: since ${i}`);
    await untilAwake(friend, state => unsentIn(state, theirs).length === 0);
    await untilAwake(phone, state => textsIn(state, ours).includes(`${place}: since 29`));
    for (const message of phone.unsent(ours))
      phone.store.dispatch(phone.chat.resendMessage(message));
    await untilAwake(phone, state => unsentIn(state, ours).length === 0);
    await expectAllToShowTheArchive();
  }, 60_000);

  test('what is typed while the token is dead and the server away goes out, in order', async () => {
    sandbox.world.logins.expire();
    sandbox.chat.drop(60_000);
    for (const device of all()) await device.until(state => !selectIsConnected(state));
    const typed = [`${place}: first`, `${place}: second`];
    for (const text of typed) phone.say(ours, text);
    phone.say(ours, 'thrown away');
    phone.store.dispatch({type: 'DELETE_LOCAL_MESSAGE', payload: phone.unsent(ours)[2]});

    sandbox.chat.drop();
    await untilAwake(phone, state => unsentIn(state, ours).length === 0);
    expect(archived(ours).slice(-2)).toEqual(typed);
    await expectAllToShowTheArchive();
  }, 60_000);

  test('after an hour in the background nothing is missing, on either side', async () => {
    sandbox.chat.stall(DEMO);
    const missed = Array.from({length: 30}, (_, i) => `while away ${i}`);
    for (const text of missed) friend.say(theirs, text);
    await friend.until(state => unsentIn(state, theirs).length === 0);

    // The phones' clocks move on, and so do the ends of their tokens; their timers stood still.
    const {now} = Date;
    Date.now = () => now() + 3_600_000;
    for (const device of [phone, tablet]) device.store.dispatch(WAKE);
    expect(phone.store.getState().socketConnection.currentState).toBe('LIMBO');
    phone.say(ours, 'back again');
    await untilAwake(phone, state => unsentIn(state, ours).length === 0);
    expect(archived(ours).slice(-31)).toEqual([...missed, 'back again']);
    await expectAllToShowTheArchive();
  }, 60_000);
});

test('a chat that is read while the server is away stays read', async () => {
  const unread = () => phone.store.getState().counters[OSTRAVA]?.unreadMessages;
  friend.say(DEMO, 'read me');
  await phone.until(state => textsIn(state, OSTRAVA).includes('read me'));
  expect(unread()).toBeGreaterThan(0);
  sandbox.chat.drop(60_000);
  await phone.until(state => !selectIsConnected(state));
  phone.store.dispatch(phone.chat.markAsRead({channelId: OSTRAVA}));
  const {counters} = phone.store.getState();
  expect(unread()).toBe(0);

  sandbox.chat.drop();
  await untilAwake(phone, state => state.counters[OSTRAVA] !== counters[OSTRAVA]);
  expect(unread()).toBe(0);
}, 60_000);

test('one message to a room that was never opened goes out with the next connection', async () => {
  sandbox.chat.drop(60_000);
  await phone.until(state => !selectIsConnected(state));
  phone.say(TEAM, 'from outside');
  sandbox.chat.drop();
  await untilAwake(phone, state => unsentIn(state, TEAM).length === 0);
  expect(archived(TEAM).at(-1)).toBe('from outside');
}, 60_000);

test('what had not gone out when the app was ended is there again, to be sent or deleted', async () => {
  const storage = memoryStorage();
  const stored = async () => (await storage.get('localMessages')) ?? '';
  const ended = addChatPhone(road, 'demo', storage);
  await ended.untilStarted();
  sandbox.chat.interfere = stanza => (stanza.first('body') ? 'after' : undefined);
  ended.say(OSTRAVA, 'arrived');
  await ended.until(() => archived(OSTRAVA).at(-1) === 'arrived');
  sandbox.chat.drop(60_000);
  sandbox.chat.interfere = undefined;
  ended.say(NEWCOMER, 'first words');
  for (const text of ['waited', 'unwanted']) ended.say(OSTRAVA, text);
  while (!(await stored()).includes('unwanted')) await pause(10);
  ended.end();

  const restarted = addChatPhone(road, 'demo', storage.copy());
  const shown = () => restarted.unsent(OSTRAVA).map(({body, status}) => `${body}: ${status}`);
  await restarted.until(() => shown().length > 0);
  expect(shown()).toEqual(['arrived: failed', 'waited: failed', 'unwanted: failed']);
  sandbox.chat.drop();
  await restarted.untilStarted();
  expect(selectSidebarChannels(restarted.store.getState())).toContainEqual(
    expect.objectContaining({channelId: NEWCOMER}),
  );
  await restarted.open(OSTRAVA);
  await restarted.until(() => shown().length === 2);
  const [waited, unwanted] = restarted.unsent(OSTRAVA);
  restarted.store.dispatch({type: 'DELETE_LOCAL_MESSAGE', payload: unwanted});
  restarted.store.dispatch(restarted.chat.resendMessage(waited as never));
  await restarted.until(() => shown().length === 0);
  expect(archived(OSTRAVA).slice(-2)).toEqual(['arrived', 'waited']);
}, 60_000);

describe('what the archive answers', () => {
  type Interfere = NonNullable<ChatServer['interfere']>;
  const isHistoryQuery = (stanza: Parameters<Interfere>[0]) =>
    stanza.first('query')?.attributes.xmlns === 'urn:xmpp:mam:0';
  const chatWith = (id: string) => ({id, isRoom: false});
  const say = (author: string, body: string) =>
    sandbox.world.chats.post(author, chatWith(DEMO), {body});

  test.each<[string, ReturnType<Interfere>[]]>([
    ['the newest page is refused twice', ['refuse', 'refuse']],
    ['the page after it is refused twice', [undefined, 'refuse', 'refuse']],
    ['the stream is cut in place of an answer, and again', ['after', 'before']],
    ['the answer is late', [300, 300]],
  ])(
    '%s: what was missed shows, and nothing is read before',
    async (_, interferences) => {
      say(OSTRAVA, 'seen long ago');
      await phone.open(OSTRAVA, {isMarking: true});
      const unread = () => sandbox.world.chats.countersOf(DEMO, chatWith(OSTRAVA)).unread;
      await phone.until(state => state.historyRequests.hasRequested[OSTRAVA] && unread() === 0);
      sandbox.chat.drop(60_000);
      await phone.until(state => !selectIsConnected(state));
      for (let i = 0; i < 130; i++) say(OSTRAVA, `missed ${i}`);
      const unreadAtQuery: number[] = [];
      sandbox.chat.interfere = (stanza, {jid}) => {
        if (jid !== phone.jid() || !isHistoryQuery(stanza)) return undefined;
        unreadAtQuery.push(unread());
        return interferences.shift();
      };

      sandbox.chat.drop();
      await untilAwake(phone, state => textsIn(state, OSTRAVA).includes('missed 0'));
      await phone.until(() => unread() === 0);
      expect(interferences).toEqual([]);
      expect(unreadAtQuery[0]).toBe(130);
      const texts = phone.texts(OSTRAVA);
      expect(texts).toEqual(archived(OSTRAVA).slice(-texts.length));
      sandbox.chat.interfere = undefined;
    },
    60_000,
  );

  test('after a deletion in a room that is not loaded, what is unread is there before it is read', async () => {
    const room = {id: TEAM, isRoom: true};
    await phone.open(TEAM);
    await phone.open(OSTRAVA);
    sandbox.chat.drop();
    await phone.until(state => !selectIsConnected(state));
    const [, , last] = ['one', 'two', 'three'].map(body =>
      sandbox.world.chats.post(OSTRAVA, room, {body}),
    );
    await untilAwake(phone, state => state.counters[TEAM]?.preview === 'three');
    sandbox.world.chats.remove(OSTRAVA, last?.message.id ?? '');
    await phone.until(state => state.historyRequests.hasRequested[TEAM]);
    expect(phone.texts(TEAM).slice(-2)).toEqual(['one', 'two']);
  }, 60_000);

  test('a page that is too long to be read comes in pieces, without what is too long by itself', async () => {
    const author = playerId('Harrow');
    for (let i = 0; i < 100; i++) say(author, `before ${i}`);
    // Two that only a page of their own can bring slow down no others.
    for (const length of [100_000, 100_000, 200_000]) say(author, "'".repeat(length));
    for (let i = 0; i < 100; i++) say(author, `${i}${"'".repeat(2000)}`);
    let queries = 0;
    sandbox.chat.interfere = stanza => {
      if (isHistoryQuery(stanza) && String(stanza).includes(author)) queries++;
      return undefined;
    };
    await phone.open(author);
    await phone.loadAll(author);
    sandbox.chat.interfere = undefined;
    expect(queries).toBeLessThan(40);
    const readable = archived(author).filter(text => text.length < 200_000);
    expect(phone.texts(author)).toEqual(readable);
  }, 60_000);
});

test('only the room on screen tells again who comes and goes after a reconnection', async () => {
  for (const room of [TEAM, ROOM]) await phone.open(room);
  const followed = () => {
    const device = sandbox.chat.devices(DEMO).find(({jid}) => jid === phone.jid());
    return [TEAM, ROOM].map(room => device?.rooms.get(room)?.wantsPresences);
  };
  expect(followed()).toEqual([true, true]);
  sandbox.chat.drop();
  await phone.until(state => !selectIsConnected(state));
  await untilAwake(phone, state => state.roomOpenings[ROOM] === 'open');
  expect(followed()).toEqual([false, true]);
  await phone.open(TEAM);
  expect(followed()).toEqual([true, true]);
}, 60_000);
