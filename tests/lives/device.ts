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

export interface DeviceRequest {
  method: string;
  url: URL;
  headers: Record<string, string>;
  body: unknown;
  /** In ms. With 0, the request never times out. */
  timeout: number;
}

/** A response, or the error code of the HTTP client if there is no response. */
export type DeviceResponse = {status: number; body: string} | 'ERR_NETWORK' | 'ECONNABORTED';

/** What the phone offers to the app that runs on it. */
export interface Device {
  pushToken: string;
  disk: Map<string, string>;
  keychain: Map<string, string>;
  /** Waits for a random time, so that the disk and the keychain respond in a random order. */
  waitForStorage(): Promise<void>;
  getAppState(): string;
  onAppStateChange(listener: (state: string) => void): () => void;
  onConnectivityChange(listener: (isOnline: boolean) => void): () => void;
  sendRequest(request: DeviceRequest): Promise<DeviceResponse>;
  reportError(subject: unknown, details: object): void;
}

const createStorage = ({waitForStorage}: Device, items: Map<string, string>) => ({
  get: (key: string) => waitForStorage().then(() => items.get(key) ?? null),
  set: async (key: string, value: string) => void items.set(key, value),
  remove: async (key: string) => void items.delete(key),
});

/** Connects the app's platform modules to the simulated phone. Call this before the app starts. */
export function installDevice(device: Device): void {
  Object.assign(keyValueStorage, createStorage(device, device.disk));
  Object.assign(secureStorage, createStorage(device, device.keychain));
  Object.assign(appState, {current: device.getAppState, onChange: device.onAppStateChange});
  Object.assign(connectivity, {isInitiallyOnline: false, onChange: device.onConnectivityChange});
  Object.assign(crashReporter, {capture: device.reportError});
  Object.assign(pushNotifications, {
    isAllowed: async () => true,
    requestPermission: async () => true,
    getToken: async () => device.pushToken,
    unregister: async () => undefined,
  });
  for (const client of [zelvanApi, zelvanOpenApi, chatApi]) {
    client.setAdapter(config => sendWithDevice(device, config));
  }
}

async function sendWithDevice(device: Device, config: InternalAxiosRequestConfig) {
  const headers = Object.entries(config.headers.toJSON());
  const deviceResponse = await device.sendRequest({
    method: (config.method ?? 'get').toUpperCase(),
    url: new URL(axios.getUri(config)),
    headers: Object.fromEntries(headers.map(([key, value]) => [key.toLowerCase(), `${value}`])),
    body: config.data,
    timeout: config.timeout ?? 0,
  });
  if (typeof deviceResponse === 'string')
    throw new AxiosError(deviceResponse, deviceResponse, config, {});
  const {status, body: data} = deviceResponse;
  const response = {status, data, statusText: '', headers: {}, config};
  if (status < 400) return response;
  throw new AxiosError(`Status ${status}`, AxiosError.ERR_BAD_REQUEST, config, {}, response);
}
