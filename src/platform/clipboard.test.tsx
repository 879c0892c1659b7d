import * as Clipboard from 'expo-clipboard';
import {Platform} from 'react-native';
import {clipboard} from './clipboard';

jest.mock('expo-clipboard', () => ({getStringAsync: jest.fn()}));

test.each([
  ['android', ['', '654321'], '654321'],
  ['android', ['654321'], '654321'],
  ['ios', [''], ''],
] as const)(
  'on %s, reads the clipboard again only if necessary: %j',
  async (platform, readings, text) => {
    jest.replaceProperty(Platform, 'OS', platform);
    const read = jest.mocked(Clipboard.getStringAsync).mockReset();
    for (const reading of readings) read.mockResolvedValueOnce(reading);
    expect(await clipboard.getText()).toBe(text);
    expect(read).toHaveBeenCalledTimes(readings.length);
  },
);
