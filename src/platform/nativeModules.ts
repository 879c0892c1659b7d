import {requireOptionalNativeModule} from 'expo';

type Named = {rawValue: string};

export interface HapticPattern {
  hapticEvents: {
    eventType: Named;
    relativeTime: number;
    duration: number;
    parameters: {parameterID: Named; value: number}[];
  }[];
}

export interface HapticEngineModule {
  getDeviceCapabilities(): Promise<{supportsHaptics: boolean}>;
  start(unused: undefined): Promise<void>;
  makePlayer(pattern: HapticPattern, unused: undefined): Promise<void>;
  startPlayerAtTime(pattern: HapticPattern, time: number, unused: undefined): Promise<void>;
  stop(unused: undefined): Promise<void>;
}

// Our own native modules, whose code is in `modules/`. They are null on unsupported platforms.

/** Only exists on iOS. */
export const HapticEngine = requireOptionalNativeModule<HapticEngineModule>('HapticEngine');

/** Only exists on Android. */
export const GetAppsModule = requireOptionalNativeModule<{
  hasApp(packageName: string): Promise<boolean>;
}>('GetAppsModule');
