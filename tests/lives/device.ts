import axios, {AxiosError, type InternalAxiosRequestConfig} from 'axios';
import {chatApi} from '#/chat/state/chatApi';
import zelvanApi from '#/core/rest/zelvanApi';
import zelvanOpenApi from '#/core/rest/zelvanOpenApi';
import {appState} from '#/platform/appState';
import {connectivity} from '#/platform/connectivity';
import {crashReporter} from '#/platform/crashReporter';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {pushNotifications} from '#/platform/pushNotifications';
import {secureStorage} from '#/platform/secureStorage';

export interface Request {
  method: string;
  url: URL;
  headers: Record<string, string>;
  body: unknown;
  /** 0 waits for ever. */
  timeout: number;
}

/** An answer, or the client's name for why there is none. */
export type Answer = {status: number; body: string} | 'ERR_NETWORK' | 'ECONNABORTED';

/** What the app finds on the phone that it runs on. */
export interface Device {
  pushToken: string;
  disk: Map<string, string>;
  keychain: Map<string, string>;
  /** Sometimes the disk is the slower one, sometimes the keychain. */
  search(): Promise<void>;
  appState(): string;
  onAppState(listener: (state: string) => void): () => void;
  onNetwork(listener: (isOnline: boolean) => void): () => void;
  ask(request: Request): Promise<Answer>;
  report(subject: unknown, details: object): void;
}

const storage = ({search}: Device, items: Map<string, string>) => ({
  get: (key: string) => search().then(() => items.get(key) ?? null),
  set: async (key: string, value: string) => void items.set(key, value),
  remove: async (key: string) => void items.delete(key),
});

/** Puts the phone in the place of the app's platform modules, before the app starts. */
export function moveInto(device: Device): void {
  Object.assign(keyValueStorage, storage(device, device.disk));
  Object.assign(secureStorage, storage(device, device.keychain));
  Object.assign(appState, {current: device.appState, onChange: device.onAppState});
  Object.assign(connectivity, {isInitiallyOnline: false, onChange: device.onNetwork});
  Object.assign(crashReporter, {capture: device.report});
  Object.assign(pushNotifications, {
    isAllowed: async () => true,
    requestPermission: async () => true,
    getToken: async () => device.pushToken,
    unregister: async () => undefined,
  });
  for (const client of [zelvanApi, zelvanOpenApi, chatApi]) {
    client.setAdapter(config => send(device, config));
  }
}

async function send(device: Device, config: InternalAxiosRequestConfig) {
  const headers = Object.entries(config.headers.toJSON());
  const answer = await device.ask({
    method: (config.method ?? 'get').toUpperCase(),
    url: new URL(axios.getUri(config)),
    headers: Object.fromEntries(headers.map(([key, value]) => [key.toLowerCase(), `${value}`])),
    body: config.data,
    timeout: config.timeout ?? 0,
  });
  if (typeof answer === 'string') throw new AxiosError(answer, answer, config, {});
  const {status, body: data} = answer;
  const response = {status, data, statusText: '', headers: {}, config};
  if (status < 400) return response;
  throw new AxiosError(`Status ${status}`, AxiosError.ERR_BAD_REQUEST, config, {}, response);
}
