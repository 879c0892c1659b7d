import {WebSocket} from 'ws';

/** What browsers and phones have and Node 20 lacks. */
class MemoryStorage {
  private readonly items = new Map<string, string>();
  getItem = (key: string) => this.items.get(key) ?? null;
  setItem = (key: string, value: string) => this.items.set(key, value);
  removeItem = (key: string) => this.items.delete(key);
  clear = () => this.items.clear();
}

Object.assign(globalThis, {localStorage: new MemoryStorage(), WebSocket, __DEV__: true});
