import {WebSocket} from 'ws';

/** Replaces the `localStorage` of browsers, which Node 20 doesn't have. */
class MemoryStorage {
  private readonly items = new Map<string, string>();
  getItem = (key: string) => this.items.get(key) ?? null;
  setItem = (key: string, value: string) => this.items.set(key, value);
  removeItem = (key: string) => this.items.delete(key);
  clear = () => this.items.clear();
}

const events = new EventTarget();

Object.assign(globalThis, {
  localStorage: new MemoryStorage(),
  WebSocket,
  __DEV__: true,
  addEventListener: events.addEventListener.bind(events),
  removeEventListener: events.removeEventListener.bind(events),
  dispatchEvent: events.dispatchEvent.bind(events),
});

process.env.__ZELVAN_ENV__ = 'stage';
// Modules with an API client need a URL when they load. Integration tests replace this URL with the
// URL of their sandbox.
process.env.ZELVAN_API_BASE_URL = 'http://nowhere.test';
process.env.__XMPP_REST_HOST__ = 'http://nowhere.test';
process.env.APP_ZELVAN_OPEN_API_BASE_URL = 'http://nowhere.test';
