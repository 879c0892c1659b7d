/*
 * Runs the chat server inside a real sandbox and talks to it over WebSockets with an independent
 * client. The tests share one sandbox, so a switch that one of them sets on `chats` or
 * `scriptedPlayers` stays set for the next, while their connections are stopped after each test.
 * `signIn` returns a connected client together with helpers that wait for stanzas; a wait has to
 * begin before the action that triggers the stanza.
 */
import {client, xml} from '@xmpp/client';
import {type Sandbox, startSandbox} from '../sandbox';
import {roomIds} from '../world/chatRooms';
import {getPlayerId, HUBS, type Nickname, TEAMS} from '../world/story';
import {DOMAIN, getRoomJid, getUserJid} from './stanzas';

// These tests use an independent XMPP client. The app's own might share errors with this server.
type Stanza = ReturnType<typeof xml>;

let sandbox: Sandbox;
const clients: ReturnType<typeof client>[] = [];

beforeAll(async () => {
  sandbox = await startSandbox();
  Object.assign(sandbox.world.chats.scriptedPlayers.delays, {read: 1, type: 20});
});
// `splice(0)` empties the list while handing its clients over, so none is stopped twice.
// `allSettled` keeps a failed stop from failing the test.
afterEach(() => Promise.allSettled(clients.splice(0).map(xmpp => xmpp.stop())));
afterAll(() => sandbox.close());

/**
 * With a different `tokenOwner`, the player signs in with somebody else's token, which the server
 * has to refuse.
 */
async function signIn(nickname: Nickname, tokenOwner = nickname) {
  const password = sandbox.world.logins.issueTokens(getPlayerId(tokenOwner)).access_token;
  const xmpp = client({
    service: `${sandbox.url.replace('http', 'ws')}/websocket`,
    domain: DOMAIN,
    resource: 'desk',
    // The client's default of 2 seconds is too short on a busy machine.
    timeout: 20_000,
    credentials: authenticate =>
      authenticate({username: getPlayerId(nickname), password}, 'PLAIN', xml('user-agent')),
  });
  // Comes before `start`, so that a client whose sign-in fails is stopped too.
  clients.push(xmpp);
  // The client would otherwise connect again by itself after the server closes the connection.
  xmpp.reconnect.stop();
  // Listening begins before `start`, so no error is missed. Without a listener, an emitted 'error'
  // event would be thrown.
  const failure = new Promise<Error>(resolve => xmpp.on('error', resolve));
  await xmpp.start();
  const waitForStanza = (isExpected: (stanza: Stanza) => unknown) =>
    new Promise<Stanza>(resolve =>
      xmpp.on('stanza', stanza => isExpected(stanza) && resolve(stanza)),
    );
  /** Resolves with the next received stanza that has the same name, such as "presence". */
  const sendAndWait = (stanza: Stanza) => {
    // The wait begins before sending, or a quick answer could slip through. Only the name is
    // compared, so requests of the same kind have to run one after another.
    const response = waitForStanza(({name}) => name === stanza.name);
    xmpp.send(stanza);
    return response;
  };
  return {xmpp, waitForStanza, sendAndWait, failure};
}

const createMessage = (to: string, type: string, text: string) =>
  xml('message', {to, type}, xml('body', {}, text));
const createJoinPresence = (roomId: string, nickname: Nickname) =>
  xml('presence', {to: getRoomJid(roomId, getPlayerId(nickname))});

test('two players sign in and chat, both one-to-one and in a room', async () => {
  sandbox.world.chats.scriptedPlayers.isEnabled = false;
  const [demo, jun] = [await signIn('demo'), await signIn('Jun')];
  // Contains each of the five characters that `escapeXml` replaces, and one outside ASCII.
  const text = `<b> & "all" that's ☃`;
  const direct = jun.waitForStanza(stanza => stanza.getChild('body'));
  await demo.xmpp.send(createMessage(getUserJid(getPlayerId('Jun')), 'chat', text));
  expect((await direct).getChildText('body')).toBe(text);

  const room = roomIds.team(TEAMS.fiveAlive.id);
  // Demo joins first, so that it is in the room when Jun's presence is sent round.
  await demo.sendAndWait(createJoinPresence(room, 'demo'));
  const seen = demo.waitForStanza(({attrs}) => attrs.from === getRoomJid(room, getPlayerId('Jun')));
  const entry = createJoinPresence(room, 'Jun');
  // The other player should receive this element as it was sent, like the `archived` element of
  // the message below.
  entry.append(xml('vCard', {}, xml('nickname', {}, 'claimed')));
  await jun.sendAndWait(entry);
  expect((await seen).getChild('vCard')?.getChildText('nickname')).toBe('claimed');
  const receivedBodies = demo.waitForStanza(stanza => stanza.attrs.type === 'groupchat');
  const hello = createMessage(getRoomJid(room), 'groupchat', 'hello');
  hello.append(xml('archived', {id: 'claimed'}));
  await jun.xmpp.send(hello);
  expect((await receivedBodies).attrs.from).toBe(getRoomJid(room, getPlayerId('Jun')));
  expect((await receivedBodies).getChild('archived')?.attrs.id).toBe('claimed');
});

test('a player of the sandbox automatically types, reacts and replies', async () => {
  sandbox.world.chats.scriptedPlayers.isEnabled = true;
  const demo = await signIn('demo');
  // The three signs may come in whatever order; the reply is the third entry of the result.
  const signs = Promise.all([
    demo.waitForStanza(stanza => stanza.getChild('composing')),
    demo.waitForStanza(stanza => stanza.getChild('query')?.getChild('add')),
    demo.waitForStanza(stanza => stanza.getChild('body')),
  ]);
  await demo.xmpp.send(createMessage(getUserJid(getPlayerId('Mirelle')), 'chat', 'Ready?'));
  expect((await signs)[2].attrs.from).toBe(getUserJid(getPlayerId('Mirelle')));
});

test("players can't use another player's token, name or room", async () => {
  await expect(signIn('demo', 'Jun')).rejects.toThrow('not-authorized');

  const demo = await signIn('demo');
  // Refused in turn for a room that demo may not enter, for another player's id and for writing
  // before joining.
  const refusals = [
    await demo.sendAndWait(createJoinPresence(roomIds.team(TEAMS.duskPatrol.id), 'demo')),
    await demo.sendAndWait(createJoinPresence(roomIds.team(TEAMS.fiveAlive.id), 'Jun')),
    await demo.sendAndWait(
      createMessage(getRoomJid(roomIds.hub(HUBS.evening.id)), 'groupchat', 'before joining'),
    ),
  ];
  expect(refusals.map(stanza => stanza.getChild('error')?.attrs.code)).toEqual([
    '403',
    '406',
    '406',
  ]);

  // Comes last, because a false `from` closes the whole stream instead of getting an error stanza.
  await demo.xmpp.send(xml('message', {from: getUserJid(getPlayerId('Jun')), to: DOMAIN}));
  expect((await demo.failure).message).toBe('invalid-from');
});

test('in minimal mode, the server counts only requested rooms and replaces message ids', async () => {
  const {chats} = sandbox.world;
  Object.assign(chats.scriptedPlayers, {isEnabled: false});
  chats.isMinimal = true;
  const room = roomIds.team(TEAMS.fiveAlive.id);
  const [demo, jun] = [await signIn('demo'), await signIn('Jun')];
  const requestCounters = async (...rooms: string[]) => {
    const query = rooms.map(name => xml('room', {name}));
    const answer = demo.waitForStanza(({name}) => name === 'iq');
    await demo.xmpp.send(xml('iq', {type: 'get'}, xml('query', 'xmpp:msgcounters', ...query)));
    return (await answer)
      .getChild('query')
      ?.getChildren('room')
      .map(({attrs}) => attrs.name);
  };
  expect([await requestCounters(), await requestCounters(room)]).toEqual([[], [room]]);

  await jun.sendAndWait(createJoinPresence(room, 'Jun'));
  const receivedBodies: (string | null | undefined)[] = [];
  // Collects everything from here on, so the message sent before demo joined would show up if it
  // were delivered. Stanzas without a body add an empty entry, which is filtered out below.
  demo.xmpp.on('stanza', stanza => receivedBodies.push(stanza.getChildText('body')));
  const sendWithId = (id: string) => {
    const stanza = createMessage(getRoomJid(room), 'groupchat', id);
    stanza.attrs.id = id;
    return jun.sendAndWait(stanza);
  };
  expect((await sendWithId('unheard')).attrs.id).not.toBe('unheard');
  await demo.sendAndWait(createJoinPresence(room, 'demo'));
  const next = demo.waitForStanza(stanza => stanza.getChild('body'));
  await sendWithId('heard');
  await next;
  expect(receivedBodies.filter(Boolean)).toEqual(['heard']);
  chats.isMinimal = false;
});
