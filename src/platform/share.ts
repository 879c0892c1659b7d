import {Platform, Share} from 'react-native';

export interface ShareResult {
  /** Whether the player closed the share sheet without sharing. Always false on Android. */
  isDismissed: boolean;
  /** How the player shared, such as "com.apple.UIKit.activity.Mail". Unknown on Android. */
  activity?: string;
}

/** Only browsers copy a link instead of sharing it. */
export const onLinkCopied = (_listener: () => void) => () => {};

/**
 * Opens the phone's share sheet with a link. On Android, a link can only be shared as a text. On
 * iPhones, the title becomes the subject of an email.
 */
export async function shareLink(url: string, title?: string): Promise<ShareResult> {
  const result = await (Platform.OS === 'ios'
    ? Share.share({url}, {subject: title})
    : Share.share({title: title ?? url, message: url}));
  return {
    isDismissed: result.action === Share.dismissedAction,
    activity: result.activityType ?? undefined,
  };
}
