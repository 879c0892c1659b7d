import * as Clipboard from 'expo-clipboard';
import {Platform} from 'react-native';

/**
 * How long to wait before reading the clipboard again. Android only allows this while the app has
 * the focus, and the app gets the focus shortly after the player returns to it.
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
