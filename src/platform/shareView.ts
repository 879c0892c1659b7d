import {shareAsync} from 'expo-sharing';
import {Platform, type View} from 'react-native';
import {captureRef} from 'react-native-view-shot';
import {type ShareResult, shareLink} from './share';

/**
 * Opens the share sheet with a picture of a view. The view needs `collapsable={false}`, because
 * React Native might otherwise optimize it away.
 */
export async function shareView(view: View, title = ''): Promise<ShareResult> {
  const file = await captureRef(view, {format: 'png'});
  const url = file.startsWith('/') ? `file://${file}` : file;
  if (Platform.OS === 'ios') return shareLink(url, title);
  await shareAsync(url, {mimeType: 'image/png', dialogTitle: title});
  return {isDismissed: false};
}
