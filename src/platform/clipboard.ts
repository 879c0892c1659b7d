import * as Clipboard from 'expo-clipboard';
import {Platform} from 'react-native';

/** Android lets only the window with the focus read, which has it a moment after "active". */
const FOCUS_COMES_MS = 500;

async function getText(): Promise<string> {
  const text = await Clipboard.getStringAsync();
  // An iPhone would ask the player a second time.
  if (text || Platform.OS !== 'android') return text;
  await new Promise(resolve => setTimeout(resolve, FOCUS_COMES_MS));
  return Clipboard.getStringAsync();
}

export const clipboard = {
  getText,
  setText: (text: string): Promise<void> => Clipboard.setStringAsync(text).then(() => undefined),
};
