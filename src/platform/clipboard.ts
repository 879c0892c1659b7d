import * as Clipboard from 'expo-clipboard';
import {Platform} from 'react-native';

/** Android only allows reading with the window focus, which comes shortly after "active". */
const FOCUS_COMES_MS = 500;

async function getText(): Promise<string> {
  const text = await Clipboard.getStringAsync();
  // Don't read a second time on iOS, because the player would be asked for permission again.
  if (text || Platform.OS !== 'android') return text;
  await new Promise(resolve => setTimeout(resolve, FOCUS_COMES_MS));
  return Clipboard.getStringAsync();
}

export const clipboard = {
  getText,
  setText: (text: string): Promise<void> => Clipboard.setStringAsync(text).then(() => undefined),
};
