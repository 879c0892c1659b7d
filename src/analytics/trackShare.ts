import {Platform} from 'react-native';
import type {ShareResult} from '#/platform/share';
import {getActionTypeValue, ShareEvent} from './events/share';
import {SharePlatform} from './schema/generated/mobile_v3';
import {Analytics} from './tracker/Analytics';

type Content = Parameters<typeof ShareEvent>[0]['content'];

/** Reports how a player shared something. Does nothing if the share sheet was dismissed. */
export function trackShare({isDismissed, activity}: ShareResult, content: Content): void {
  if (isDismissed) return;
  const platform = Platform.OS === 'android' ? SharePlatform.ANDROID : SharePlatform.IOS;
  Analytics.track(ShareEvent({action: getActionTypeValue(activity), platform, content}));
}
