import {client, xml} from '@xmpp/client';
import {type Sandbox, startSandbox} from '../sandbox';
import {roomIds} from '../world/chatRooms';
import {HUBS, type Nickname, playerId, TEAMS} from '../world/story';
import {DOMAIN, roomJid, userJid} from './stanzas';

// The client here is one that nobody of us wrote: what it can't read, the server says wrongly.
type Stanza = ReturnType<typeof xml>;

let sandbox: Sandbox;
const clients: ReturnType<typeof client>[] = [];

beforeAll(async () => {
  sandbox = await startSandbox();
  Object.assign(sandbox.world.chats.scripts.pace, {read: 1, type: 20});
});
afterEach(() => Promise.allSettled(clients.splice(0).map(xmpp => xmpp.stop())));
afterAll(() => sandbox.close());

async function signIn(nickname: Nickname, tokenOwner = nickname) {
  const password = sandbox.world.logins.grant(playerId(tokenOwner)).access_token;
  const xmpp = client({
    service: `${sandbox.url.replace('http', 'ws')}/websocket`,
    domain: DOMAIN,
    resource: 'desk',
    // Its own two seconds are too few for a busy machine.
    timeout: 20_000,
    credentials: authenticate =>
      authenticate({username: playerId(nickname), password}, 'PLAIN', xml('user-agent')),
  });
  clients.push(xmpp);
  xmpp.reconnect.stop();
  const failure = new Promise<Error>(resolve => xmpp.on('error', resolve));
  await xmpp.start();
  const next = (isMeant: (stanza: Stanza) => unknown) =>
    new Promise<Stanza>(resolve => xmpp.on('stanza', stanza => isMeant(stanza) && resolve(stanza)));
  /** Resolves with the next stanza of the same kind. */
  const ask = (stanza: Stanza) => {
    const answer = next(({name}) => name === stanza.name);
    xmpp.send(stanza);
    return answer;
  };
  return {xmpp, next, ask, failure};
}

const say = (to: string, type: string, text: string) =>
  xml('message', {to, type}, xml('body', {}, text));
const join = (roomId: string, nickname: Nickname) =>
  xml('presence', {to: roomJid(roomId, playerId(nickname))});

test('two players sign in and chat, one to one and in a room', async () => {
  sandbox.world.chats.scripts.isOn = false;
  const [demo, jun] = [await signIn('demo'), await signIn('Jun')];
  const text = `<b> & "all" that's ☃`;
  const direct = jun.next(stanza => stanza.getChild('body'));
  await demo.xmpp.send(say(userJid(playerId('Jun')), 'chat', text));
  expect((await direct).getChildText('body')).toBe(text);

  const room = roomIds.team(TEAMS.fiveAlive.id);
  await demo.ask(join(room, 'demo'));
  const seen = demo.next(({attrs}) => attrs.from === roomJid(room, playerId('Jun')));
  const entry = join(room, 'Jun');
  entry.append(xml('vCard', {}, xml('nickname', {}, 'claimed')));
  await jun.ask(entry);
  expect((await seen).getChild('vCard')?.getChildText('nickname')).toBe('claimed');
  const heard = demo.next(stanza => stanza.attrs.type === 'groupchat');
  const hello = say(roomJid(room), 'groupchat', 'hello');
  hello.append(xml('archived', {id: 'claimed'}));
  await jun.xmpp.send(hello);
  expect((await heard).attrs.from).toBe(roomJid(room, playerId('Jun')));
  expect((await heard).getChild('archived')?.attrs.id).toBe('claimed');
});

test('a player for whom nobody is signed in types, reacts and answers', async () => {
  sandbox.world.chats.scripts.isOn = true;
  const demo = await signIn('demo');
  const signs = Promise.all([
    demo.next(stanza => stanza.getChild('composing')),
    demo.next(stanza => stanza.getChild('query')?.getChild('add')),
    demo.next(stanza => stanza.getChild('body')),
  ]);
  await demo.xmpp.send(say(userJid(playerId('Mirelle')), 'chat', 'Ready?'));
  expect((await signs)[2].attrs.from).toBe(userJid(playerId('Mirelle')));
});

test("another's token, another's name and another's room are refused", async () => {
  await expect(signIn('demo', 'Jun')).rejects.toThrow('not-authorized');

  const demo = await signIn('demo');
  const refusals = [
    await demo.ask(join(roomIds.team(TEAMS.duskPatrol.id), 'demo')),
    await demo.ask(join(roomIds.team(TEAMS.fiveAlive.id), 'Jun')),
    await demo.ask(say(roomJid(roomIds.hub(HUBS.evening.id)), 'groupchat', 'before joining')),
  ];
  expect(refusals.map(stanza => stanza.getChild('error')?.attrs.code)).toEqual([
    '403',
    '406',
    '406',
  ]);

  await demo.xmpp.send(xml('message', {from: userJid(playerId('Jun')), to: DOMAIN}));
  expect((await demo.failure).message).toBe('invalid-from');
});

test('a bare server speaks in a room to its occupants, counts what is named, and keeps no id', async () => {
  const {chats} = sandbox.world;
  Object.assign(chats.scripts, {isOn: false});
  chats.isBare = true;
  const room = roomIds.team(TEAMS.fiveAlive.id);
  const [demo, jun] = [await signIn('demo'), await signIn('Jun')];
  const counted = async (...rooms: string[]) => {
    const query = rooms.map(name => xml('room', {name}));
    const answer = demo.next(({name}) => name === 'iq');
    await demo.xmpp.send(xml('iq', {type: 'get'}, xml('query', 'xmpp:msgcounters', ...query)));
    return (await answer)
      .getChild('query')
      ?.getChildren('room')
      .map(({attrs}) => attrs.name);
  };
  expect([await counted(), await counted(room)]).toEqual([[], [room]]);

  await jun.ask(join(room, 'Jun'));
  const heard: (string | null | undefined)[] = [];
  demo.xmpp.on('stanza', stanza => heard.push(stanza.getChildText('body')));
  const sayAs = (id: string) => {
    const stanza = say(roomJid(room), 'groupchat', id);
    stanza.attrs.id = id;
    return jun.ask(stanza);
  };
  expect((await sayAs('unheard')).attrs.id).not.toBe('unheard');
  await demo.ask(join(room, 'demo'));
  const next = demo.next(stanza => stanza.getChild('body'));
  await sayAs('heard');
  await next;
  expect(heard.filter(Boolean)).toEqual(['heard']);
  chats.isBare = false;
});
