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

test('a connection that has silently died is given up in time, however often it is asked', () => {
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

test('a connection that opens though it was closed before tells nobody who the player is, and ends', () => {
  const client = new Client('ws://test', 'Bearer token');
  const [socket] = FakeSocket.opened;
  client.close();
  socket?.close.mockClear();
  socket?.onopen?.();
  expect(socket?.send).not.toHaveBeenCalled();
  expect(socket?.close).toHaveBeenCalled();
});

test('whoever is refused asks for another token each time, and comes back less and less often', () => {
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

test('a service that is down is tried less and less often', () => {
  const client = new Client('ws://test', 'anonymous');
  const waits = Array.from({length: 6}, () => {
    const start = Date.now();
    const attempts = FakeSocket.opened.length;
    FakeSocket.opened.at(-1)?.onclose?.({});
    while (FakeSocket.opened.length === attempts) jest.advanceTimersToNextTimer();
    return Date.now() - start;
  });
  client.close();
  expect(waits[0]).toBeLessThanOrEqual(500);
  expect(waits[5]).toBeGreaterThanOrEqual(4000);
  expect(waits[5]).toBeLessThanOrEqual(8000);
});
