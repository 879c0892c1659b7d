import * as Clipboard from 'expo-clipboard';

export const clipboard = {
  getText: (): Promise<string> => Clipboard.getStringAsync(),
  setText: (text: string): Promise<void> => Clipboard.setStringAsync(text).then(() => undefined),
};
