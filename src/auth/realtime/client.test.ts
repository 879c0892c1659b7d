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

const real = globalThis.WebSocket;

beforeEach(() => {
  jest.useFakeTimers();
  FakeSocket.opened = [];
  Object.assign(globalThis, {WebSocket: FakeSocket});
});
afterEach(() => {
  Object.assign(globalThis, {WebSocket: real});
  jest.useRealTimers();
});

test('replaces a dead connection in time, even if it is checked repeatedly', () => {
  const client = new Client('ws://test', 'anonymous');
  const [socket] = FakeSocket.opened;
  socket?.onopen?.();
  socket?.onmessage?.({data: '{"type": "ready"}'});
  for (let i = 0; i < 4; i++) {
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
  expect(failAttempt()).toBeLessThanOrEqual(8000);
  client.close();
});
