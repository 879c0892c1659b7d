/*
 * Tests the chat stream's handshake, its queue of unsent stanzas and its reconnects against a fake
 * socket. A test plays the server: it opens the newest socket, feeds it the handshake frames, and
 * then compares the frames that the stream has sent and the events that its hooks have reported.
 * Time is faked, so waiting for a retry means advancing the clock and then taking the latest
 * socket. Since that helper returns the previous socket if no new one was created, tests of the
 * exact timing also count the opened sockets.
 */
import {decodeBase64} from '#/core/base64';
import {type ChatCredentials, WebSocketAutoReconnect} from './WebSocketAutoReconnect';

/**
 * Stands in for the global WebSocket and keeps the created sockets in order, the newest last.
 * Nothing happens by itself: a test must call onopen and onclose, and close() is a mock that
 * doesn't trigger onclose.
 */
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
  receive(...frames: string[]) {
    for (const data of frames) this.onmessage?.({data});
  }
}

class Stream extends WebSocketAutoReconnect {
  events: string[] = [];
  renewals = 0;
  send = (stanza: string) => this._send(stanza);
  /**
   * The number at the end shows which token is in use: "token0" at first, "token1" after one
   * rejection. A refused token is passed only if the server rejected it, so renewals counts
   * rejections and not reconnects.
   */
  protected async getToken({accessToken}: ChatCredentials, refused?: string) {
    if (refused) this.renewals++;
    return accessToken + this.renewals;
  }
  protected onConnect = () => void this.events.push(this.isReconnect() ? 'back' : 'up');
  protected onDisconnect = () => void this.events.push('down');
  protected onOutboxSent = () => undefined;
  nextRetry = 0;
  /**
   * The time of the next attempt is absolute, so tests subtract Date.now() to get the remaining
   * wait.
   */
  protected onScheduleReconnect = (nextRetry: number) => {
    this.nextRetry = nextRetry;
  };
  protected onMessage = ({data}: {data: string}) => void this.events.push(data);
  protected onLimbo = (isInDoubt: boolean) => void this.events.push(isInDoubt ? 'doubt' : 'sure');
}

const makeFeatures = (name: string, content: string) => `<${name}>${content}</${name}>`;
/**
 * PLAIN comes second, so a client that simply takes the first mechanism would fail.
 */
const makePlainAuthFeatures = (name = 'stream:features') =>
  makeFeatures(
    name,
    '<mechanisms><mechanism>X</mechanism><mechanism>PLAIN</mechanism></mechanisms>',
  );
/**
 * The server's side of a complete handshake, in the required order. Some tests cut it: the first
 * four frames end just before the answer to the bind request, and the last frame is the one that
 * completes the handshake.
 */
const makeHandshakeFrames = (name = 'stream:features') => [
  `<open version='1.0'/>`,
  makePlainAuthFeatures(name),
  `<success xmlns='s'/>`,
  makeFeatures(name, `<bind xmlns='b'/><session xmlns='s'/><sm xmlns='m'/>`),
  `<iq id='_bind_auth_2'><bind xmlns='b'><jid>me@chat.test/given</jid></bind></iq>`,
  `<iq id='_session_auth_2'/>`,
  `<iq id='me@chat.test-vcard-query'/>`,
];

const realWebSocket = globalThis.WebSocket;
let stream: Stream;

/** Waits this long, then opens the latest socket and returns it. */
async function openSocketAfter(ms: number): Promise<FakeSocket> {
  // The async variant also lets promises settle. Even with 0 ms this is necessary, because the
  // token is fetched asynchronously before the socket is created.
  await jest.advanceTimersByTimeAsync(ms);
  const socket = FakeSocket.opened.at(-1) as FakeSocket;
  socket.onopen?.();
  return socket;
}

function connect() {
  stream.connect({userId: 'me', accessToken: 'token', hostApplication: 'mobile'});
  return openSocketAfter(0);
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
  // Ends the stream while the fake timers and the fake socket are still in place, so that no retry
  // reaches the real ones.
  stream.disconnect();
  Object.assign(globalThis, {WebSocket: realWebSocket});
  jest.useRealTimers();
});

test.each(['features', 'stream:features'])(
  'completes the handshake with %s, then sends queued stanzas',
  async name => {
    const socket = await connect();
    // These are queued, as the handshake hasn't begun. The typing notification has no lasting
    // value and is dropped, and the repeated message is sent once, in its first position.
    stream.send(`<message id='1'/>`);
    stream.send('<message><composing/></message>');
    stream.send(`<message id='2'/>`);
    stream.send(`<message id='1'/>`);
    const frames = makeHandshakeFrames(name);
    // The early message arrives before the last handshake frame. It must be kept and reported
    // after "up", as the events below show.
    socket.receive(...frames.slice(0, -1), `<message id='early'/>`, ...frames.slice(-1));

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
    // PLAIN credentials are the full address, the user name and the token, separated by null
    // characters and encoded as Base64.
    expect(decodeBase64(socket.sent[1]?.replace(/<.*?>/g, '') ?? '')).toBe(
      'me@chat.test\0me\0token0',
    );
    expect(stream.jid).toBe('me@chat.test/given');
    expect(stream.events).toEqual(['up', `<message id='early'/>`]);
  },
);

test('reconnects after a stalled handshake, and ignores the old socket', async () => {
  const first = await connect();
  first.receive(makePlainAuthFeatures());
  const second = await openSocketAfter(10_500);
  // The abandoned socket now delivers a whole handshake. If the stream still listened to it, "up"
  // would appear before the second socket has received anything.
  first.receive(...makeHandshakeFrames());
  expect(stream.events).toEqual(['down']);
  second.receive(...makeHandshakeFrames());
  expect(stream.events).toEqual(['down', 'up']);
});

test('replaces rejected tokens, and waits longer after the second rejection', async () => {
  const refusal = [makePlainAuthFeatures(), `<failure xmlns='s'/>`];
  (await connect()).receive(...refusal);
  (await openSocketAfter(500)).receive(...refusal);
  await jest.advanceTimersByTimeAsync(3900);
  // The first rejection led to a new socket within 500 ms. After the second one, there is still
  // none after 3900 ms.
  expect(FakeSocket.opened).toHaveLength(2);
  expect(stream.renewals).toBe(1);
  stream.ensureRetryState();
  // A lost connection doesn't replace the token, because the server hasn't rejected the token.
  (await openSocketAfter(0)).onclose?.();
  (await openSocketAfter(8000)).receive(...makeHandshakeFrames());
  // Two rejections make two renewals. The connection that was closed in between adds none.
  expect(stream.renewals).toBe(2);
  expect(stream.events.at(-1)).toBe('up');
});

test('retries a rejected token at once for each message, but does not wait longer afterwards', async () => {
  const refusal = [makePlainAuthFeatures(), `<failure xmlns='s'/>`];
  (await connect()).receive(...refusal);
  (await openSocketAfter(500)).receive(...refusal);
  for (let id = 1; id <= 10; id++) {
    stream.send(`<message id='${id}'><body>gg</body></message>`);
    (await openSocketAfter(0)).receive(...refusal);
  }
  // Two sockets from the start plus one for each of the ten messages. These extra refusals must
  // not push the next regular attempt further away than 16 seconds.
  expect(FakeSocket.opened).toHaveLength(12);
  expect(stream.nextRetry - Date.now()).toBeLessThanOrEqual(16_000);
});

test('queues stanzas while the server does not respond, and sends them later', async () => {
  const first = await connect();
  first.receive(...makeHandshakeFrames());
  await jest.advanceTimersByTimeAsync(28_000);
  // After 28 silent seconds the connection is in doubt, so a ping goes out first and the message
  // waits. Any received frame, even an empty iq, settles the doubt and releases the message.
  stream.send(`<message id='1'/>`);
  expect(first.sent.at(-1)).toContain('<ping');
  first.receive('<iq/>');
  expect(first.sent.at(-1)).toBe(`<message id='1'/>`);

  // The phone sleeps for an hour, in which no timers run.
  jest.setSystemTime(Date.now() + 3_600_000);
  stream.ensureRetryState();
  stream.send(`<message id='2'/>`);
  const second = await openSocketAfter(7500);
  second.receive(...makeHandshakeFrames());
  expect(first.sent.at(-1)).toContain('<ping');
  expect(second.sent.at(-1)).toBe(`<message id='2'/>`);
  // The first doubt ends with a response, the second with a new connection. The iq is also passed
  // on like any other frame.
  expect(stream.events).toEqual(['up', 'doubt', 'sure', '<iq/>', 'doubt', 'down', 'back']);
});

test('pings once after several messages, and queues further messages without a response', async () => {
  const first = await connect();
  first.receive(...makeHandshakeFrames());
  first.sent = [];
  const [one, two, three] = [1, 2, 3].map(
    id => `<message id='${id}'><body>gg</body></message>`,
  ) as [string, string, string];
  for (const text of [one, two]) stream.send(text);
  await jest.advanceTimersByTimeAsync(3000);
  stream.send(three);
  const second = await openSocketAfter(7500);
  second.receive(...makeHandshakeFrames());
  const ping = expect.stringContaining('<ping');
  // The ping follows the first message directly, and the second message doesn't add another. By
  // the time of the third, the ping has been unanswered for three seconds, so that message waits
  // for the next connection.
  expect(first.sent).toEqual([one, ping, two]);
  expect(second.sent.slice(-2)).toEqual([three, ping]);
  expect(stream.events).toEqual(['up', 'doubt', 'down', 'back']);
});

test('sends a repeated request only once, after the requests in between', async () => {
  // The two "add" requests differ only in their id. The later one must win: if the queue kept the
  // first position, "remove" would run last and undo the player's final choice.
  const [remove, add] = ['remove', 'add'].map(
    name => (id: string) => `<iq id='${id}' type='set'><${name} mam_id='1'/></iq>`,
  ) as [(id: string) => string, (id: string) => string];
  for (const stanza of [add('a'), remove('b'), add('c')]) stream.send(stanza);
  const socket = await connect();
  socket.receive(...makeHandshakeFrames());
  expect(socket.sent.slice(-2)).toEqual([remove('b'), add('c')]);
});

test('reconnects within four seconds after the server has closed a stable stream', async () => {
  // Almost the highest random value, so the delay is close to its maximum.
  const random = jest.spyOn(Math, 'random').mockReturnValue(0.99);
  const first = await connect();
  first.receive(...makeHandshakeFrames());
  // Four steps of 20 seconds with a frame after each keep the stream alive for 80 seconds, so that
  // it counts as stable.
  for (let seconds = 0; seconds <= 60; seconds += 20) {
    await jest.advanceTimersByTimeAsync(20_000);
    first.receive('<iq/>');
  }
  first.receive('<close/>');
  // Not all phones may return at the same moment, because the server has probably restarted.
  await jest.advanceTimersByTimeAsync(3900);
  expect(FakeSocket.opened).toHaveLength(1);
  await jest.advanceTimersByTimeAsync(100);
  expect(FakeSocket.opened).toHaveLength(2);
  random.mockRestore();
});

test('reports each next attempt in a long outage, and reconnects at once for a message', async () => {
  let socket = await connect();
  for (let attempts = 1; attempts < 20; attempts++) {
    socket.onclose?.();
    // Stops 2 ms before the reported time, when no new socket may exist yet. The next 4 ms pass
    // that time, and exactly one must be added.
    await jest.advanceTimersByTimeAsync(stream.nextRetry - Date.now() - 2);
    expect(FakeSocket.opened).toHaveLength(attempts);
    socket = await openSocketAfter(4);
    expect(FakeSocket.opened).toHaveLength(attempts + 1);
  }
  socket.onclose?.();
  expect(stream.nextRetry - Date.now()).toBeGreaterThan(20_000);
  // A typing notification isn't worth an early attempt, so the count stays at 20. The message with
  // a body opens the 21st socket without waiting for the remaining 20 seconds or more.
  stream.send('<message><composing/></message>');
  await openSocketAfter(0);
  expect(FakeSocket.opened).toHaveLength(20);
  stream.send(`<message id='1'><body>gg</body></message>`);
  await openSocketAfter(0);
  expect(FakeSocket.opened).toHaveLength(21);
});

test('sends queued stanzas with the new JID after a reconnect', async () => {
  const first = await connect();
  first.receive(...makeHandshakeFrames());
  first.onclose?.();
  // The queued stanza contains the old address, which ends in "/given". The second handshake
  // assigns "/other", and the sender must be rewritten before the stanza is sent.
  stream.send(`<message from='${stream.jid}' id='1'/>`);
  const second = await openSocketAfter(500);
  second.receive(...makeHandshakeFrames().map(frame => frame.replace('/given', '/other')));
  expect(second.sent.at(-1)).toBe(`<message from='me@chat.test/other' id='1'/>`);
});

test('uses the same resource after a restart, and another one after a conflict', async () => {
  const getResource = (socket: FakeSocket) => /<resource>(.*?)</.exec(socket.sent.join())?.[1];
  const first = await connect();
  first.receive(...makeHandshakeFrames());
  stream.disconnect();
  // A new instance simulates a restart of the app, so the resource can't come from a field of the
  // old stream.
  stream = new Stream();
  const restarted = await connect();
  restarted.receive(...makeHandshakeFrames());
  expect(getResource(restarted)).toBe(getResource(first));

  restarted.receive(`<stream:error><conflict xmlns='s'/></stream:error>`, '<close/>');
  const other = await openSocketAfter(500);
  other.receive(...makeHandshakeFrames());
  expect(getResource(other)).not.toBe(getResource(first));

  other.onclose?.();
  const refused = await openSocketAfter(1000);
  // The resource is sent with the bind request, which follows the login. Its absence also proves
  // that this is a new socket and not the previous one.
  expect(getResource(refused)).toBeUndefined();
  const conflict = `<iq type='error' id='_bind_auth_2'><error type='cancel'><conflict/></error></iq>`;
  // Here the server refuses the resource in its answer to the bind request, whereas the earlier
  // conflict ended a running stream. Both must lead to a new resource.
  refused.receive(...makeHandshakeFrames().slice(0, 4), conflict);
  const next = await openSocketAfter(2000);
  next.receive(...makeHandshakeFrames());
  expect(getResource(next)).not.toBe(getResource(refused));
  // The refused handshake never came up, yet it reports a second "down" in a row before the final
  // "back".
  expect(stream.events).toEqual(['up', 'down', 'back', 'down', 'down', 'back']);
});
