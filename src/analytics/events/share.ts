import {ShareAction, type SharePlatform} from '../schema/generated/mobile_v3';
import {createEnvelope} from '../schema/messages';

/**
 * Converts the share sheet's activity type, such as "com.apple.UIKit.activity.PostToFacebook", to a
 * `ShareAction`. Returns null if the type is unknown.
 */
export function getActionTypeValue(activityType = ''): ShareAction | null {
  const name = activityType
    .slice(activityType.lastIndexOf('.') + 1)
    .replace(/([a-z\d])([A-Z])/g, '$1_$2')
    .toUpperCase();
  return Object.hasOwn(ShareAction, name) ? ShareAction[name as keyof typeof ShareAction] : null;
}

/** A player shared something from the app. `action` is missing if the share method is unknown. */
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
