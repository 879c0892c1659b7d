import * as Clipboard from 'expo-clipboard';
import {Platform} from 'react-native';

/**
 * Android only lets an app read the clipboard while its window has the focus. When the player
 * returns to the app, the window gets the focus within this time.
 */
const FOCUS_DELAY_MS = 500;

async function getText(): Promise<string> {
  const text = await Clipboard.getStringAsync();
  // Only retry on Android. On iOS, the player would be asked for permission again.
  if (text || Platform.OS !== 'android') return text;
  await new Promise(resolve => setTimeout(resolve, FOCUS_DELAY_MS));
  return Clipboard.getStringAsync();
}

export const clipboard = {
  getText,
  setText: (text: string): Promise<void> => Clipboard.setStringAsync(text).then(() => undefined),
};
