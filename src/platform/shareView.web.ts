import type {View} from 'react-native';
import {captureRef} from 'react-native-view-shot';
import type {ShareResult} from './share';

/** Downloads the picture instead of sharing it. */
export async function shareView(view: View, title = 'picture'): Promise<ShareResult> {
  const link = document.createElement('a');
  link.href = await captureRef(view, {format: 'png', result: 'data-uri'});
  link.download = `${title}.png`;
  link.click();
  return {isDismissed: false, activity: 'SaveToCameraRoll'};
}
