export const device = {
  platform: 'web' as 'ios' | 'android' | 'web',
  osName: 'Browser',
  osVersion: '',
  model: 'Browser',
  appVersion: '0.1.0',
  buildNumber: '0',
  bundleId: 'com.zelvan.app',
};
