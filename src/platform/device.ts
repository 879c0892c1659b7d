import * as Application from 'expo-application';
import * as Device from 'expo-device';
import {Platform} from 'react-native';

export const device = {
  platform: Platform.OS as 'ios' | 'android' | 'web',
  osName: Device.osName ?? '',
  osVersion: Device.osVersion ?? '',
  model: Device.modelName ?? Device.modelId ?? '',
  appVersion: Application.nativeApplicationVersion ?? '',
  buildNumber: Application.nativeBuildVersion ?? '',
  bundleId: Application.applicationId ?? '',
};
