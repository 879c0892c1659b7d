/*
 * Connects three test phones to a real Prosody server and checks pings, messages, rooms and
 * reconnection from end to end. `beforeAll` starts the server and the phones once and the tests
 * share them, so stored messages and joined rooms carry over from one test to the next. A test
 * acts through the store of one phone, Prosody passes the stanza on, and the test waits until a
 * store shows the effect. Where a test needs a special stanza, it queues raw XML on
 * `chatConnection`.
 */
import type {ChatThunk} from '#/chat/state/services';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {getRoomJid, getUserJid} from '#sandbox/chat/stanzas';
import {roomIds} from '#sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '#sandbox/world/story';
import {
  addChatPhone,
  type ChatPhone,
  getMessages,
  getMessageTexts,
  getUnsentMessages,
  toChatPhone,
} from '../../../tests/chatPhone';
import {createProsodyServer, isProsodyInstalled} from '../../../tests/prosody';
import {startTestApp} from '../../../tests/testApp';

const [DEMO, JUN, HARROW] = [getPlayerId('demo'), getPlayerId('Jun'), getPlayerId('Harrow')];
const ROOM = roomIds.team(TEAMS.fiveAlive.id);
const HUB = roomIds.hub(HUBS.evening.id);

// The chat must work with a standard XMPP server, so Prosody replaces the sandbox's chat server
// here. The sandbox still provides all other services.
(isProsodyInstalled || process.env.CI ? describe : describe.skip)('with Prosody', () => {
  let prosody: Awaited<ReturnType<typeof createProsodyServer>>;
  let demo: ChatPhone;
  let jun: ChatPhone;
  let harrow: ChatPhone;

  beforeAll(async () => {
    prosody = await createProsodyServer();
    await prosody.start();
    const testApp = await startTestApp({
      isSignedIn: true,
      settings: {__XMPP_WS_HOST__: prosody.url},
      prepare({world: {logins}}) {
        // `bind` keeps the method attached to its object, because the wrapper calls it as a plain
        // function. The wrapper must be in place before the phones get their tokens, as Prosody
        // learns of the players only through `register`.
        const grant = logins.issueTokens.bind(logins);
        logins.issueTokens = id => {
          const tokens = grant(id);
          prosody.register(id, tokens.access_token);
          return tokens;
        };
      },
    });
    demo = toChatPhone(testApp);
    jun = addChatPhone(testApp, 'Jun');
    harrow = addChatPhone(testApp, 'Harrow');
    await Promise.all([demo, jun, harrow].map(phone => phone.waitForConnection()));
  }, 120_000);
  afterAll(() => prosody.remove());

  test('receives a response to a ping', async () => {
    const {now} = Date;
    Date.now = () => now() + 60_000;
    demo.store.dispatch({type: 'APP_STATE_ACTIVE'});
    Date.now = now;
    // The shifted clock makes the connection look idle for a minute. Without this check, the wait
    // below could pass at once, because the phone was already connected before the test.
    expect(demo.store.getState().socketConnection.currentState).toBe('LIMBO');
    await demo.waitForState(({socketConnection}) => socketConnection.currentState === 'CONNECTED');
  });

  test('delivers one-to-one messages and typing notifications', async () => {
    jun.store.dispatch(jun.chat.sendComposing({channelId: DEMO}));
    // A one-to-one channel has the id of the other player, so what Jun sends to `DEMO` appears on
    // Demo's phone under `JUN`.
    await demo.waitForState(({composing}) => composing[JUN]?.includes(JUN));
    jun.sendMessage(DEMO, `<hi> & "you" ☃`);
    await demo.waitForState(state => getMessageTexts(state, JUN).length);
    expect(demo.getTexts(JUN)).toEqual([`<hi> & "you" ☃`]);
    // A time with microseconds, such as 2017-05-17T16:48:23.039838Z, has 27 characters. With
    // milliseconds it would have 24.
    expect(getMessages(demo.store.getState(), JUN)[0]?.timestamp).toHaveLength(27);
  });

  test('exchanges messages in a room, also after the server has restarted', async () => {
    // Join the room in the background first, as the chat list does.
    demo.store.dispatch(demo.chat.subscribeToChannels({channelIds: [ROOM]}));
    await demo.waitForState(({subscriptions}) => subscriptions[ROOM]);
    await Promise.all([demo.openChannel(ROOM), jun.openChannel(ROOM)]);
    jun.store.dispatch(jun.chat.sendComposing({channelId: ROOM}));
    await demo.waitForState(({composing}) => composing[ROOM]?.includes(JUN));
    demo.sendMessage(ROOM, 'before');
    for (const {waitForState} of [demo, jun])
      await waitForState(state => getMessageTexts(state, ROOM).length);
    expect(getMessages(jun.store.getState(), ROOM)).toMatchObject([{from: DEMO, body: 'before'}]);

    // When an invitation is declined, the room forwards the whole stanza under its own address. The
    // sender may have added anything to it.
    const [{id = ''} = {}] = getMessages(demo.store.getState(), ROOM);
    // The stanza reuses the id of Demo's message and carries the marker of an edit. If the phone
    // took the forwarded copy for an edit by the room, the text "before" would turn into "forged".
    const refusal = `<message to='${getRoomJid(ROOM)}' id='${id}' xmlns='jabber:client'><body>forged</body><x xmlns='urn:xmpp:mam:muc:edit'/><x xmlns='http://jabber.org/protocol/muc#user'><decline to='${getUserJid(DEMO)}'/></x></message>`;
    const refuse: ChatThunk = (_dispatch, _getState, {chatConnection}) =>
      chatConnection.enqueue('send', [refusal]);
    jun.store.dispatch(refuse);
    // Sent after the refusal over the same connection, so once this text arrives, the refusal has
    // had its chance to do damage.
    jun.sendMessage(ROOM, 'well?');
    await demo.waitForState(state => getMessageTexts(state, ROOM).length === 2);
    expect(demo.getTexts(ROOM)).toEqual(['before', 'well?']);

    await prosody.stop();
    for (const {waitForState} of [demo, jun])
      await waitForState(state => !selectIsConnected(state));
    demo.sendMessage(ROOM, 'while it was away');
    await prosody.start();
    for (const {waitForState} of [demo, jun]) {
      // A connection alone isn't enough: the room must be open again as well, or Jun's next
      // message could be sent before he has rejoined.
      await waitForState(
        state => selectIsConnected(state) && state.roomOpenings[ROOM] === 'open',
        30_000,
      );
    }
    jun.sendMessage(ROOM, 'after');
    await demo.waitForState(
      state =>
        getMessageTexts(state, ROOM).includes('after') && !getUnsentMessages(state, ROOM).length,
    );
    // Sorted because Demo's queued message and Jun's new one can arrive in either order.
    expect(demo.getTexts(ROOM).sort()).toEqual(['after', 'while it was away']);
  }, 90_000);

  test('ignores names and roles that occupants claim for themselves', async () => {
    await Promise.all([demo.openChannel(ROOM), harrow.waitForConnection()]);
    const claims = `<x xmlns='http://jabber.org/protocol/muc'/><vCard><nickname>Admin</nickname></vCard><data>{"roles":["admin"]}</data>`;
    const entry = `<presence to='${getRoomJid(ROOM, HARROW)}' xmlns='jabber:client'>${claims}</presence>`;
    const enter: ChatThunk = (_dispatch, _getState, {chatConnection}) =>
      chatConnection.enqueue('send', [entry]);
    harrow.store.dispatch(enter);
    const memberId = `${ROOM}_${HARROW}`;
    // The member entry shows that the presence has been processed. Without this wait, the check of
    // the nickname would pass simply because nothing had arrived yet.
    await demo.waitForState(({members}) => members[memberId]);
    const {members, vCards} = demo.store.getState();
    expect(members[memberId]?.roles).toEqual([`${ROOM}_member`]);
    expect(vCards[HARROW]?.n).not.toBe('Admin');
  });

  test('rejoins a room after a kick or a restart of the rooms, but not after a ban', async () => {
    // The first player to join owns the room, and can remove other players.
    await jun.openChannel(HUB);
    await Promise.all([demo.openChannel(HUB), harrow.openChannel(HUB)]);
    const change = (item: string): ChatThunk => {
      const query = `<query xmlns='http://jabber.org/protocol/muc#admin'>${item}</query>`;
      const iq = `<iq type='set' id='change' to='${getRoomJid(HUB)}' xmlns='jabber:client'>${query}</iq>`;
      return (_dispatch, _getState, {chatConnection}) => chatConnection.enqueue('sendIQ', [iq]);
    };
    /**
     * Sends the text again until it arrives, because this server keeps no history for players who
     * are still rejoining.
     */
    const hears = (text: string) =>
      demo.waitForState(state => {
        jun.sendMessage(HUB, text);
        return getMessageTexts(state, HUB).includes(text);
      }, 20_000);

    jun.store.dispatch(change(`<item nick='${DEMO}' role='none'><reason>out</reason></item>`));
    await hears('after a kick');

    // The kick above only takes away the role for the current visit, so Demo may enter again. The
    // affiliation `outcast` lasts, so Harrow's phone has to end at `notMember`.
    jun.store.dispatch(change(`<item jid='${getUserJid(HARROW)}' affiliation='outcast'/>`));
    await harrow.waitForState(state => state.roomOpenings[HUB] === 'notMember');

    prosody.restartRooms();
    // Writing into a room that no longer knows the sender draws an error such as those in
    // `isNotInRoomError`, which tells the phone that it has to rejoin.
    demo.sendMessage(HUB, 'into the void');
    await hears('after a restart of the rooms');
  }, 60_000);
});
