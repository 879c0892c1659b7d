import type {ClientOptions} from './client';
import {EdgeConnection, type MessageHandler, type Unbind, UpgradableConnection} from './connection';

/** The app's only connection to the realtime service. */
const registry = new UpgradableConnection();

export function bind(channel: string, event: string, handler: MessageHandler): Unbind {
  return registry.bind(channel, event, handler);
}

export function bindGlobal(channel: string, handler: MessageHandler): Unbind {
  return registry.bindGlobal(channel, handler);
}

/** Closes the connection, but keeps the handlers for the next connection. */
export function disconnect(): void {
  registry.disconnect();
  registry.upgrade(undefined);
}

/** Opens a new connection with this token, unless the current connection already uses the token. */
export function upgradeConnection(token = '', options?: ClientOptions): void {
  const current = registry.getConnection();
  if (current && current.getUserToken() === token) return;
  registry.upgrade(new EdgeConnection(token, options));
}

/** Whether the app can currently receive realtime events. */
export const isRealtimeConnected = (): boolean => registry.getConnection()?.isReady() ?? false;

/** Checks immediately whether the connection still works, instead of at the next scheduled ping. */
export function checkConnection(): void {
  registry.getConnection()?.checkConnection();
}
