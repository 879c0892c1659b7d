/*
 * Describes the browser with fixed values. Only the app version varies, with version.json.
 */
import {version} from './version.json';

export const device = {
  platform: 'web' as 'ios' | 'android' | 'web',
  osName: 'Browser',
  osVersion: '',
  model: 'Browser',
  appVersion: version,
  buildNumber: '0',
  bundleId: 'com.zelvan.app',
};
