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

// The native code in `modules/`. Each is null on the other system and in a browser.

/** iOS. */
export const HapticEngine = requireOptionalNativeModule<HapticEngineModule>('HapticEngine');

/** Android. */
export const GetAppsModule = requireOptionalNativeModule<{
  hasApp(packageName: string): Promise<boolean>;
}>('GetAppsModule');
