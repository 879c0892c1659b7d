/*
 * Tests how the realtime client connects, gives up on dead connections and spaces its retries. A
 * fake socket class replaces the global WebSocket and records each instance, so a test plays the
 * server by calling the handlers of a recorded socket. Fake timers also control `Date.now()`,
 * which lets the tests measure waits of many minutes without really waiting.
 */
import {SeededRandom} from '../../../tests/lives/SeededRandom';
import {Client} from './client';

class FakeSocket {
  static opened: FakeSocket[] = [];
  onopen?: () => void;
  onclose?: (event: object) => void;
  onmessage?: (event: {data: string}) => void;
  send = jest.fn();
  close = jest.fn();
  constructor() {
    FakeSocket.opened.push(this);
  }
}

/**
 * Saved before the first replacement, so that `afterEach` can put it back.
 */
const real = globalThis.WebSocket;

// The fake must be in place before a test creates a client, because the constructor connects at
// once. The list starts empty, since tests rely on its positions and length.
beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.opened = [];
  Object.assign(globalThis, {WebSocket: FakeSocket});
});
afterEach(() => {
  Object.assign(globalThis, {WebSocket: real});
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('replaces a dead connection in time, even if it is checked repeatedly', () => {
  const client = new Client('ws://test', 'anonymous');
  const [socket] = FakeSocket.opened;
  socket?.onopen?.();
  socket?.onmessage?.({data: '{"type": "ready"}'});
  for (let i = 0; i < 4; i++) {
    // No pong ever arrives. The checks run at 0, 4, 8 and 12 seconds, and the connection must be
    // given up before the last one. If each check restarted the wait for a pong, that would never
    // happen.
    expect(client.isReady()).toBe(i < 3);
    client.checkConnection();
    jest.advanceTimersByTime(4000);
  }
  expect(socket?.close).toHaveBeenCalled();
  expect(FakeSocket.opened).toHaveLength(2);
  client.close();
});

test('closes a connection that opens after it was closed, and sends no token', () => {
  const client = new Client('ws://test', 'Bearer token');
  const [socket] = FakeSocket.opened;
  client.close();
  // Forgets calls made by `client.close()` itself, so the last expectation counts only a close
  // that follows the late `onopen`.
  socket?.close.mockClear();
  socket?.onopen?.();
  expect(socket?.send).not.toHaveBeenCalled();
  expect(socket?.close).toHaveBeenCalled();
});

test('reports each rejected token, and retries with growing delays', () => {
  const onRefused = jest.fn();
  const client = new Client('ws://test', 'Bearer token', {onRefused});
  const waits = Array.from({length: 7}, () => {
    const start = Date.now();
    const socket = FakeSocket.opened.at(-1);
    socket?.onopen?.();
    socket?.onmessage?.({data: '{"type": "refused", "reason": "too early"}'});
    // A new entry in the list marks the next attempt. Stepping from timer to timer makes the
    // measured wait exact.
    while (FakeSocket.opened.at(-1) === socket) jest.advanceTimersToNextTimer();
    return Date.now() - start;
  });
  expect(onRefused).toHaveBeenCalledTimes(7);
  expect(waits[0]).toBeLessThanOrEqual(500);
  expect(waits[1]).toBeGreaterThanOrEqual(4000);
  expect(waits[6]).toBeGreaterThanOrEqual(60_000);
  FakeSocket.opened.at(-1)?.onmessage?.({data: '{"type": "ready"}'});
  expect(client.isReady()).toBe(true);
  client.close();
});

/** Fails the pending attempt, and returns how long the client waits before the next one. */
function failAttempt(): number {
  // The latest socket is taken as the pending attempt, so this suits tests with a single client.
  const start = Date.now();
  const attempts = FakeSocket.opened.length;
  FakeSocket.opened.at(-1)?.onclose?.({});
  while (FakeSocket.opened.length === attempts) jest.advanceTimersToNextTimer();
  return Date.now() - start;
}

test('reconnects with growing delays while the service is down', () => {
  const client = new Client('ws://test', 'anonymous');
  const start = Date.now();
  const quickWaits = Array.from({length: 12}, failAttempt);
  expect(quickWaits[0]).toBeLessThanOrEqual(500);
  expect(quickWaits[5]).toBeGreaterThanOrEqual(4000);
  // Players have only about 30 seconds to accept a match, so a short outage must not delay them.
  expect(Math.max(...quickWaits)).toBeLessThanOrEqual(8000);

  // An outage of 15 minutes takes 33 attempts on average, and 44 with the shortest random delays.
  while (Date.now() - start < 15 * 60_000) expect(failAttempt()).toBeLessThanOrEqual(60_000);
  expect(FakeSocket.opened.length).toBeLessThan(45);

  // After the return of the network, the first attempts might still fail.
  failAttempt();
  client.checkConnection();
  // The long outage had stretched the waits to as much as a minute. The check must bring them back
  // to the short range, even though an attempt has failed since the network returned.
  expect(failAttempt()).toBeLessThanOrEqual(8000);
  client.close();
});

/** Connects clients, and keeps their connections open until these count as stable. */
function connectStableClients(count: number): Client[] {
  const clients = Array.from({length: count}, () => new Client('ws://test', 'anonymous'));
  const receive = (type: string) => {
    for (const {onmessage} of FakeSocket.opened) onmessage?.({data: JSON.stringify({type})});
  };
  receive('ready');
  // Four rounds of 20 seconds keep the connections open for 80 seconds. The pongs answer the
  // client's pings, without which the connections would be dropped as dead.
  for (let seconds = 0; seconds <= 60; seconds += 20) {
    receive('pong');
    jest.advanceTimersByTime(20_000);
  }
  return clients;
}

test.each([
  ['at once', 0],
  ['after two seconds', 2000],
])('spreads the reconnects of many clients if the service is back %s', (_, downtimeMs) => {
  // A fixed seed gives the same delays in each run, so the limits below can't fail by chance.
  const random = new SeededRandom(1);
  jest.spyOn(Math, 'random').mockImplementation(() => random.number());
  const clients = connectStableClients(500);
  const restartTime = Date.now() + downtimeMs;
  // Iterates over a copy, because a socket opened during the loop would be appended to the list
  // and then closed as well.
  for (const {onclose} of [...FakeSocket.opened]) onclose?.({});
  const reconnectTimes: number[] = [];
  // The first 500 entries are the original connections, so the retries start at index 500.
  // Attempts before the restart time fail and lead to another retry, and later ones count as that
  // client's return.
  for (let i = clients.length; reconnectTimes.length < clients.length; i++) {
    while (!FakeSocket.opened[i]) jest.advanceTimersToNextTimer();
    if (Date.now() < restartTime) FakeSocket.opened[i]?.onclose?.({});
    else reconnectTimes.push(Date.now());
  }
  for (const client of clients) client.close();

  // Without the spread, 88 to 100 % of the clients would return within the same second.
  const countWithinSecond = (start: number) =>
    reconnectTimes.filter(time => time >= start && time < start + 1000).length;
  // It is enough to test windows that start at a reconnect, because the busiest second can always
  // be shifted to begin at one. Fewer than 250 of the 500 clients may share it.
  expect(Math.max(...reconnectTimes.map(countWithinSecond))).toBeLessThan(clients.length / 2);
  expect(Math.max(...reconnectTimes) - restartTime).toBeLessThanOrEqual(4000);
});

// The spread over several seconds applies to a loss without warning. A check just before the loss
// must lead to a retry within half a second instead.
test('reconnects quickly if a stable connection is lost while the device’s network changes', () => {
  const [client] = connectStableClients(1);
  client?.checkConnection();
  expect(failAttempt()).toBeLessThanOrEqual(500);
  client?.close();
});
