import type {ClientOptions} from './client';
import {EdgeConnection, type MessageHandler, type Unbind, UpgradableConnection} from './connection';

/** The app's one connection to the realtime service, for the life of the process. */
const registry = new UpgradableConnection();

export function bind(channel: string, event: string, handler: MessageHandler): Unbind {
  return registry.bind(channel, event, handler);
}

export function bindGlobal(channel: string, handler: MessageHandler): Unbind {
  return registry.bindGlobal(channel, handler);
}

/** Ends the current connection. Handlers stay, for the next one. */
export function disconnect(): void {
  registry.disconnect();
  registry.upgrade(undefined);
}

/** Makes sure that the current connection was made for this token. */
export function upgradeConnection(token = '', options?: ClientOptions): void {
  const current = registry.getConnection();
  if (current && current.getUserToken() === token) return;
  registry.upgrade(new EdgeConnection(token, options));
}

/** Whether what is pushed arrives. */
export const isRealtimeConnected = (): boolean => registry.getConnection()?.isReady() ?? false;

/** Makes the connection find out now whether it still lives. */
export function checkConnection(): void {
  registry.getConnection()?.checkConnection();
}
