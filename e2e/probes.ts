// Scripts that run in a page before the app, and functions that read what these have recorded.
import type {Page} from 'playwright-core';

export const MODULE_PROBE = `
  globalThis.loadedModules = [];
  let define;
  Object.defineProperty(globalThis, '__d', {
    set: given => (define = given),
    get: () => (run, path, ...rest) =>
      define((...args) => (loadedModules.push(path), run(...args)), path, ...rest),
  });`;

/** Returns the paths of all modules that the page has executed, including those of packages. */
export const getLoadedModules = (page: Page) => page.evaluate<string[]>('loadedModules');

/** Records what is still open. Must run after the fake clock was installed, to see its timers. */
export const RESOURCES_PROBE = `{
  const timers = new Map();
  for (const kind of ['Timeout', 'Interval']) {
    const [set, clear] = [globalThis['set' + kind], globalThis['clear' + kind]];
    globalThis['set' + kind] = (run, ms, ...args) => {
      const id = set(() => (kind === 'Timeout' && timers.delete(id), run(...args)), ms);
      timers.set(id, kind + ' ' + String(run).replace(/\\s+/g, ' ').slice(0, 80));
      return id;
    };
    globalThis['clear' + kind] = id => (timers.delete(id), clear(id));
  }

  let listeners = [];
  for (const target of [window, document, visualViewport]) {
    const {addEventListener: add, removeEventListener: remove} = target;
    const forget = (type, run) =>
      (listeners = listeners.filter(l => l.target !== target || l.type !== type || l.run !== run));
    target.addEventListener = (type, run, options) => {
      forget(type, run);
      if (!options?.once) listeners.push({target, type, run});
      add.call(target, type, run, options);
    };
    target.removeEventListener = (type, run, options) => {
      forget(type, run);
      remove.call(target, type, run, options);
    };
  }

  const sockets = new Map();
  const {send} = WebSocket.prototype;
  WebSocket.prototype.send = function (text) {
    if (!sockets.has(this)) sockets.set(this, new Set());
    const {type, channel, event} = text.startsWith('{') ? JSON.parse(text) : {};
    if (type === 'bind') sockets.get(this).add('binding ' + channel + ' ' + event);
    if (type === 'unbind') sockets.get(this).delete('binding ' + channel + ' ' + event);
    send.call(this, text);
  };

  globalThis.openResources = () => [
    ...timers.values(),
    ...listeners.map(({type}) => 'listener ' + type),
    ...[...sockets].flatMap(([socket, bound]) =>
      socket.readyState === WebSocket.OPEN ? ['socket ' + socket.url, ...bound] : []),
  ];
}`;

/** Returns a line for each active timer, global listener, open socket and event subscription. */
export const getOpenResources = (page: Page) => page.evaluate<string[]>('openResources()');
