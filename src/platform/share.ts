import {Platform, Share} from 'react-native';

export interface ShareResult {
  /** Only iOS and browsers tell. */
  isDismissed: boolean;
  /** The way that was chosen, as "com.apple.UIKit.activity.Mail". Only iOS tells. */
  activity?: string;
}

/** Opens the phone's share sheet with a link. Android knows only texts. */
export async function shareLink(url: string, title = url): Promise<ShareResult> {
  const result = await Share.share(Platform.OS === 'ios' ? {title, url} : {title, message: url});
  return {
    isDismissed: result.action === Share.dismissedAction,
    activity: result.activityType ?? undefined,
  };
}
