/*
 * Plays a fixed haptic pattern on the native engine and stops the engine a second later. A missing
 * engine or an unsupported device throws before anything starts.
 */
import {HapticEngine} from '#/platform/nativeModules';

const STOP_AFTER_MS = 1000;

/** Creates an event in the format of Apple's Core Haptics. Times are in seconds. */
const createHapticEvent = (
  type: string,
  relativeTime: number,
  duration: number,
  intensity: number,
  sharpness: number,
) => ({
  eventType: {rawValue: type},
  relativeTime,
  duration,
  parameters: [
    {parameterID: {rawValue: 'HapticIntensity'}, value: intensity},
    {parameterID: {rawValue: 'HapticSharpness'}, value: sharpness},
  ],
});

/**
 * The last event to end starts at 0.35 s and lasts 0.4 s, so the pattern is over at 0.75 s, before
 * the stop at 1 s. A longer pattern needs a later stop.
 */
const PATTERN = {
  hapticEvents: [
    createHapticEvent('HapticContinuous', 0, 0.35, 1, 0.55),
    createHapticEvent('HapticContinuous', 0.35, 0.4, 0.45, 0.3),
    createHapticEvent('HapticTransient', 0, 0, 1, 1),
    createHapticEvent('HapticTransient', 0.3, 0, 1, 0.3),
    createHapticEvent('HapticTransient', 0.4, 0, 1, 1),
  ],
};

/** Resolves when the pattern starts, not when it ends. */
export async function playHapticPattern(): Promise<void> {
  const engine = HapticEngine;
  if (!engine) throw new Error('HapticEngine is not available');
  const {supportsHaptics} = await engine.getDeviceCapabilities();
  if (!supportsHaptics) throw new Error('Device does not support haptics');
  await engine.start(undefined);
  await engine.makePlayer(PATTERN, undefined);
  await engine.startPlayerAtTime(PATTERN, 0, undefined);
  // The caller's promise has resolved by then, so a failed stop has nobody to report to and is
  // swallowed.
  setTimeout(() => engine.stop(undefined).catch(() => undefined), STOP_AFTER_MS);
}
