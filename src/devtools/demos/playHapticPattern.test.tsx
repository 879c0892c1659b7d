/*
 * Tests the haptic playback against a mocked native engine, first without support for haptics and
 * then with it.
 */
import {HapticEngine} from '#/platform/nativeModules';
import {playHapticPattern} from './playHapticPattern';

jest.mock('#/platform/nativeModules', () => ({
  HapticEngine: {
    getDeviceCapabilities: jest.fn(),
    start: jest.fn(),
    makePlayer: jest.fn(),
    startPlayerAtTime: jest.fn(),
    stop: jest.fn(),
  },
}));

test('starts the engine only on supported phones, and stops it after a second', async () => {
  jest.useFakeTimers();
  // The real export can be null, so the cast removes null before the mock is typed.
  const engine = jest.mocked(HapticEngine as NonNullable<typeof HapticEngine>);
  engine.getDeviceCapabilities.mockResolvedValue({supportsHaptics: false});
  await expect(playHapticPattern()).rejects.toThrow('Device does not support haptics');
  expect(engine.start).not.toHaveBeenCalled();

  engine.getDeviceCapabilities.mockResolvedValue({supportsHaptics: true});
  // A rejecting `stop` covers the case in which the engine has stopped before the timer fires.
  engine.stop.mockRejectedValue(new Error('Stopped already'));
  await playHapticPattern();
  expect(engine.startPlayerAtTime).toHaveBeenCalledWith(
    engine.makePlayer.mock.calls[0]?.[0],
    0,
    undefined,
  );
  // Advancing by 999 and then by 1 pins the stop to exactly 1000 ms.
  jest.advanceTimersByTime(999);
  expect(engine.stop).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(engine.stop).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
