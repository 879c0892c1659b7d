import type {ChatThunk} from '#/chat/state/services';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {roomJid, userJid} from '#sandbox/chat/stanzas';
import {roomIds} from '#sandbox/world/chatRooms';
import {HUBS, playerId, TEAMS} from '#sandbox/world/story';
import {
  addChatPhone,
  type ChatPhone,
  chatOf,
  messagesIn,
  textsIn,
  unsentIn,
} from '../../../tests/chatRoad';
import {hasProsody, makeProsody} from '../../../tests/prosody';
import {startRoad} from '../../../tests/road';

const [DEMO, JUN, HARROW] = [playerId('demo'), playerId('Jun'), playerId('Harrow')];
const ROOM = roomIds.team(TEAMS.fiveAlive.id);
const HUB = roomIds.hub(HUBS.evening.id);

// The sandbox stays the platform; only the chat server is one that nobody here wrote.
(hasProsody || process.env.CI ? describe : describe.skip)('against Prosody', () => {
  let prosody: Awaited<ReturnType<typeof makeProsody>>;
  let demo: ChatPhone;
  let jun: ChatPhone;
  let harrow: ChatPhone;

  beforeAll(async () => {
    prosody = await makeProsody();
    await prosody.start();
    const road = await startRoad({
      isSignedIn: true,
      settings: {__XMPP_WS_HOST__: prosody.url},
      prepare({world: {logins}}) {
        const grant = logins.grant.bind(logins);
        logins.grant = id => {
          const tokens = grant(id);
          prosody.register(id, tokens.access_token);
          return tokens;
        };
      },
    });
    demo = chatOf(road);
    jun = addChatPhone(road, 'Jun');
    harrow = addChatPhone(road, 'Harrow');
    await Promise.all([demo, jun, harrow].map(phone => phone.untilConnected()));
  }, 120_000);
  afterAll(() => prosody.remove());

  test('a ping is answered', async () => {
    const {now} = Date;
    Date.now = () => now() + 60_000;
    demo.store.dispatch({type: 'APP_STATE_ACTIVE'});
    Date.now = now;
    expect(demo.store.getState().socketConnection.currentState).toBe('LIMBO');
    await demo.until(({socketConnection}) => socketConnection.currentState === 'CONNECTED');
  });

  test('a one-to-one message and its typing arrive', async () => {
    jun.store.dispatch(jun.chat.sendComposing({channelId: DEMO}));
    await demo.until(({composing}) => composing[JUN]?.includes(JUN));
    jun.say(DEMO, `<hi> & "you" ☃`);
    await demo.until(state => textsIn(state, JUN).length);
    expect(demo.texts(JUN)).toEqual([`<hi> & "you" ☃`]);
    expect(messagesIn(demo.store.getState(), JUN)[0]?.timestamp).toHaveLength(27);
  });

  test('a room is joined and talked in, also after a restart of the server', async () => {
    // A room of the chat list is joined before it is opened.
    demo.store.dispatch(demo.chat.subscribeToChannels({channelIds: [ROOM]}));
    await demo.until(({subscriptions}) => subscriptions[ROOM]);
    await Promise.all([demo.open(ROOM), jun.open(ROOM)]);
    jun.store.dispatch(jun.chat.sendComposing({channelId: ROOM}));
    await demo.until(({composing}) => composing[ROOM]?.includes(JUN));
    demo.say(ROOM, 'before');
    for (const {until} of [demo, jun]) await until(state => textsIn(state, ROOM).length);
    expect(messagesIn(jun.store.getState(), ROOM)).toMatchObject([{from: DEMO, body: 'before'}]);

    // A refused invitation comes from the room itself, with all that its sender has put in.
    const [{id = ''} = {}] = messagesIn(demo.store.getState(), ROOM);
    const refusal = `<message to='${roomJid(ROOM)}' id='${id}' xmlns='jabber:client'><body>forged</body><x xmlns='urn:xmpp:mam:muc:edit'/><x xmlns='http://jabber.org/protocol/muc#user'><decline to='${userJid(DEMO)}'/></x></message>`;
    const refuse: ChatThunk = (_dispatch, _getState, {chatConnection}) =>
      chatConnection.enqueue('send', [refusal]);
    jun.store.dispatch(refuse);
    jun.say(ROOM, 'well?');
    await demo.until(state => textsIn(state, ROOM).length === 2);
    expect(demo.texts(ROOM)).toEqual(['before', 'well?']);

    await prosody.stop();
    for (const {until} of [demo, jun]) await until(state => !selectIsConnected(state));
    demo.say(ROOM, 'while it was away');
    await prosody.start();
    for (const {until} of [demo, jun]) {
      await until(state => selectIsConnected(state) && state.roomOpenings[ROOM] === 'open', 30_000);
    }
    jun.say(ROOM, 'after');
    await demo.until(
      state => textsIn(state, ROOM).includes('after') && !unsentIn(state, ROOM).length,
    );
    expect(demo.texts(ROOM).sort()).toEqual(['after', 'while it was away']);
  }, 90_000);

  test('whoever enters a room chooses neither name nor role', async () => {
    await Promise.all([demo.open(ROOM), harrow.untilConnected()]);
    const claims = `<x xmlns='http://jabber.org/protocol/muc'/><vCard><nickname>Admin</nickname></vCard><data>{"roles":["admin"]}</data>`;
    const entry = `<presence to='${roomJid(ROOM, HARROW)}' xmlns='jabber:client'>${claims}</presence>`;
    const enter: ChatThunk = (_dispatch, _getState, {chatConnection}) =>
      chatConnection.enqueue('send', [entry]);
    harrow.store.dispatch(enter);
    const memberId = `${ROOM}_${HARROW}`;
    await demo.until(({members}) => members[memberId]);
    const {members, vCards} = demo.store.getState();
    expect(members[memberId]?.roles).toEqual([`${ROOM}_member`]);
    expect(vCards[HARROW]?.n).not.toBe('Admin');
  });

  test('whom a room has put out, or forgotten, comes back into it; who is banned is told', async () => {
    // Whoever comes first owns the room.
    await jun.open(HUB);
    await Promise.all([demo.open(HUB), harrow.open(HUB)]);
    const change = (item: string): ChatThunk => {
      const query = `<query xmlns='http://jabber.org/protocol/muc#admin'>${item}</query>`;
      const iq = `<iq type='set' id='change' to='${roomJid(HUB)}' xmlns='jabber:client'>${query}</iq>`;
      return (_dispatch, _getState, {chatConnection}) => chatConnection.enqueue('sendIQ', [iq]);
    };
    /** What is said before they are back is lost, since this server keeps no history. */
    const hears = (text: string) =>
      demo.until(state => {
        jun.say(HUB, text);
        return textsIn(state, HUB).includes(text);
      }, 20_000);

    jun.store.dispatch(change(`<item nick='${DEMO}' role='none'><reason>out</reason></item>`));
    await hears('after a kick');

    jun.store.dispatch(change(`<item jid='${userJid(HARROW)}' affiliation='outcast'/>`));
    await harrow.until(state => state.roomOpenings[HUB] === 'notMember');

    prosody.restartRooms();
    demo.say(HUB, 'into the void');
    await hears('after a restart of the rooms');
  }, 60_000);
});
