import {ShareAction, type SharePlatform} from '../schema/generated/mobile_v3';
import {createEnvelope} from '../schema/messages';

/** The way of sharing that the share sheet names, as "com.apple.UIKit.activity.PostToFacebook". */
export function getActionTypeValue(activityType = ''): ShareAction | null {
  const name = activityType
    .slice(activityType.lastIndexOf('.') + 1)
    .replace(/([a-z\d])([A-Z])/g, '$1_$2')
    .toUpperCase();
  return Object.hasOwn(ShareAction, name) ? ShareAction[name as keyof typeof ShareAction] : null;
}

/** Something was shared out of the app. A way that isn't known leaves the action out. */
export const ShareEvent = (share: {
  action?: ShareAction | null;
  platform: SharePlatform;
  content?: {url?: string; text?: string; image?: boolean};
}) =>
  createEnvelope('zelvan.mobile.tracking.v3.Share', {
    action: share.action ?? undefined,
    platform: share.platform,
    content: share.content,
  });
