import {decodeBase64} from '#/core/base64';
import {type Login, WebSocketAutoReconnect} from './WebSocketAutoReconnect';

class FakeSocket {
  static opened: FakeSocket[] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: {data: string}) => void;
  sent: string[] = [];
  send = (frame: string) => this.sent.push(frame);
  close = jest.fn();
  constructor(
    readonly url: string,
    readonly subprotocol: string,
  ) {
    FakeSocket.opened.push(this);
  }
  say(...frames: string[]) {
    for (const data of frames) this.onmessage?.({data});
  }
}

class Stream extends WebSocketAutoReconnect {
  events: string[] = [];
  renewals = 0;
  send = (stanza: string) => this._send(stanza);
  protected async getToken({accessToken}: Login, refused?: string) {
    if (refused) this.renewals++;
    return accessToken + this.renewals;
  }
  protected onConnect = () => void this.events.push(this.isReconnect() ? 'back' : 'up');
  protected onDisconnect = () => void this.events.push('down');
  protected onCaughtUp = () => undefined;
  protected onScheduleReconnect = () => undefined;
  protected onMessage = ({data}: {data: string}) => void this.events.push(data);
  protected onLimbo = (isInDoubt: boolean) => void this.events.push(isInDoubt ? 'doubt' : 'sure');
}

const features = (name: string, content: string) => `<${name}>${content}</${name}>`;
const plain = (name = 'stream:features') =>
  features(name, '<mechanisms><mechanism>X</mechanism><mechanism>PLAIN</mechanism></mechanisms>');
const handshake = (name = 'stream:features') => [
  `<open version='1.0'/>`,
  plain(name),
  `<success xmlns='s'/>`,
  features(name, `<bind xmlns='b'/><session xmlns='s'/><sm xmlns='m'/>`),
  `<iq id='_bind_auth_2'><bind xmlns='b'><jid>me@chat.test/given</jid></bind></iq>`,
  `<iq id='_session_auth_2'/>`,
  `<iq id='me@chat.test-vcard-query'/>`,
];

const real = globalThis.WebSocket;
let stream: Stream;

/** The newest socket, opened, after so many ms. */
async function socketAfter(ms: number): Promise<FakeSocket> {
  await jest.advanceTimersByTimeAsync(ms);
  const socket = FakeSocket.opened.at(-1) as FakeSocket;
  socket.onopen?.();
  return socket;
}

function connect() {
  stream.connect({userId: 'me', accessToken: 'token', hostApplication: 'mobile'});
  return socketAfter(0);
}

beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.opened = [];
  stream = new Stream();
  Object.assign(globalThis, {
    WebSocket: FakeSocket,
    __XMPP_DOMAIN__: 'chat.test',
    __XMPP_WS_HOST__: 'ws://chat.test',
  });
});
afterEach(() => {
  stream.disconnect();
  Object.assign(globalThis, {WebSocket: real});
  jest.useRealTimers();
});

test.each(['features', 'stream:features'])(
  'the handshake with %s, then what waited',
  async name => {
    const socket = await connect();
    stream.send(`<message id='1'/>`);
    stream.send('<message><composing/></message>');
    stream.send(`<message id='2'/>`);
    stream.send(`<message id='1'/>`);
    const frames = handshake(name);
    socket.say(...frames.slice(0, -1), `<message id='early'/>`, ...frames.slice(-1));

    const open = `<open xmlns='urn:ietf:params:xml:ns:xmpp-framing' to='chat.test' version='1.0'/>`;
    expect(socket.subprotocol).toBe('xmpp');
    expect(socket.sent).toEqual([
      open,
      expect.stringMatching(/^<auth xmlns='urn:ietf:params:xml:ns:xmpp-sasl' mechanism='PLAIN'>/),
      open,
      expect.stringMatching(/^<iq type='set' id='_bind_auth_2' .*<resource>mobile-[\w-]{32,}</),
      `<iq type='set' id='_session_auth_2' xmlns='jabber:client'><session xmlns='urn:ietf:params:xml:ns:xmpp-session'/></iq>`,
      `<iq id='me@chat.test-vcard-query' type='get' to='me@chat.test' xmlns='jabber:client'><vCard xmlns='vcard-temp'/></iq>`,
      `<presence xmlns='jabber:client'><x xmlns='http://jabber.org/protocol/muc'><history maxstanzas='0'/></x><priority>10</priority></presence>`,
      `<message id='1'/>`,
      `<message id='2'/>`,
    ]);
    expect(decodeBase64(socket.sent[1]?.replace(/<.*?>/g, '') ?? '')).toBe(
      'me@chat.test\0me\0token0',
    );
    expect(stream.jid).toBe('me@chat.test/given');
    expect(stream.events).toEqual(['up', `<message id='early'/>`]);
  },
);

test('a handshake that stands still is given up, and its socket is heard no more', async () => {
  const first = await connect();
  first.say(plain());
  const second = await socketAfter(10_500);
  first.say(...handshake());
  expect(stream.events).toEqual(['down']);
  second.say(...handshake());
  expect(stream.events).toEqual(['down', 'up']);
});

test('each refused token is renewed; after the second the server is left in peace', async () => {
  const refusal = [plain(), `<failure xmlns='s'/>`];
  (await connect()).say(...refusal);
  (await socketAfter(500)).say(...refusal);
  await jest.advanceTimersByTimeAsync(3900);
  expect(FakeSocket.opened).toHaveLength(2);
  expect(stream.renewals).toBe(1);
  stream.ensureRetryState();
  // What is lost without a refusal costs no token.
  (await socketAfter(0)).onclose?.();
  (await socketAfter(8000)).say(...handshake());
  expect(stream.renewals).toBe(2);
  expect(stream.events.at(-1)).toBe('up');
});

test('nothing is written to a stream in doubt: it goes out on that one or on the next', async () => {
  const first = await connect();
  first.say(...handshake());
  await jest.advanceTimersByTimeAsync(28_000);
  stream.send(`<message id='1'/>`);
  expect(first.sent.at(-1)).toContain('<ping');
  first.say('<iq/>');
  expect(first.sent.at(-1)).toBe(`<message id='1'/>`);

  // An hour in which no timer ran.
  jest.setSystemTime(Date.now() + 3_600_000);
  stream.ensureRetryState();
  stream.send(`<message id='2'/>`);
  const second = await socketAfter(7500);
  second.say(...handshake());
  expect(first.sent.at(-1)).toContain('<ping');
  expect(second.sent.at(-1)).toBe(`<message id='2'/>`);
  expect(stream.events).toEqual(['up', 'doubt', 'sure', '<iq/>', 'doubt', 'down', 'back']);
});

test('one ping follows a burst of texts; without an answer the next ones wait for the next stream', async () => {
  const first = await connect();
  first.say(...handshake());
  first.sent = [];
  const [one, two, three] = [1, 2, 3].map(
    id => `<message id='${id}'><body>gg</body></message>`,
  ) as [string, string, string];
  for (const text of [one, two]) stream.send(text);
  await jest.advanceTimersByTimeAsync(3000);
  stream.send(three);
  const second = await socketAfter(7500);
  second.say(...handshake());
  const ping = expect.stringContaining('<ping');
  expect(first.sent).toEqual([one, ping, two]);
  expect(second.sent.slice(-2)).toEqual([three, ping]);
  expect(stream.events).toEqual(['up', 'doubt', 'down', 'back']);
});

test('a request that is made again while it waits goes out once, after what was asked meanwhile', async () => {
  const [remove, add] = ['remove', 'add'].map(
    name => (id: string) => `<iq id='${id}' type='set'><${name} mam_id='1'/></iq>`,
  ) as [(id: string) => string, (id: string) => string];
  for (const stanza of [add('a'), remove('b'), add('c')]) stream.send(stanza);
  const socket = await connect();
  socket.say(...handshake());
  expect(socket.sent.slice(-2)).toEqual([remove('b'), add('c')]);
});

test('what has waited goes out under the address that is bound by then', async () => {
  const first = await connect();
  first.say(...handshake());
  first.onclose?.();
  stream.send(`<message from='${stream.jid}' id='1'/>`);
  const second = await socketAfter(500);
  second.say(...handshake().map(frame => frame.replace('/given', '/other')));
  expect(second.sent.at(-1)).toBe(`<message from='me@chat.test/other' id='1'/>`);
});

test('a restarted app takes its own place again, and makes way for another that has taken it', async () => {
  const placeOf = (socket: FakeSocket) => /<resource>(.*?)</.exec(socket.sent.join())?.[1];
  const first = await connect();
  first.say(...handshake());
  stream.disconnect();
  stream = new Stream();
  const restarted = await connect();
  restarted.say(...handshake());
  expect(placeOf(restarted)).toBe(placeOf(first));

  restarted.say(`<stream:error><conflict xmlns='s'/></stream:error>`, '<close/>');
  const other = await socketAfter(500);
  other.say(...handshake());
  expect(placeOf(other)).not.toBe(placeOf(first));

  other.onclose?.();
  const refused = await socketAfter(1000);
  expect(placeOf(refused)).toBeUndefined();
  const conflict = `<iq type='error' id='_bind_auth_2'><error type='cancel'><conflict/></error></iq>`;
  refused.say(...handshake().slice(0, 4), conflict);
  const next = await socketAfter(2000);
  next.say(...handshake());
  expect(placeOf(next)).not.toBe(placeOf(refused));
  expect(stream.events).toEqual(['up', 'down', 'back', 'down', 'down', 'back']);
});
