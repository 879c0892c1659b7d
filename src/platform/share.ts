import {Platform, Share} from 'react-native';

/** Opens the phone's share sheet with a link. Android knows only texts. */
export async function shareLink(url: string, title = url): Promise<void> {
  await Share.share(Platform.OS === 'ios' ? {title, url} : {title, message: url});
}
