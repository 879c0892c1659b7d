import {useRef} from 'react';
import {interact} from '#/analytics/engagement';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {EmbedData} from '#/embeds/data/types';
import type {VideoProgress} from '#/platform/video';
import {getWatchedQuarter} from './watchedQuarter';

/**
 * Reports that a video was seen, once for each view of it, and the stretches that were watched.
 * Without a conversion point nothing is reported.
 */
export function useVideoTracking(video: EmbedData | null | undefined, conversionPoint?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const hasImpression = useRef(false);
  const watchedFrom = useRef(0);
  const length = useRef(0);

  const track = (event: string, properties: object) =>
    mixpanelService.track(event, {
      ...properties,
      videoId: video?.id,
      userId,
      creatorType: video?.entity?.type,
      creatorId: video?.entity?.id,
      creatorName: video?.entity?.name,
      conversion_point: conversionPoint,
    });

  const trackImpression = (properties: object = {}) => {
    if (!conversionPoint || hasImpression.current) return;
    track(EVENTS.VIDEO_IMPRESSION, properties);
    interact({
      entity: {id: video?.id, type: 'video'},
      action: {type: 'watch'},
      referrerId: video?.platform,
    }).catch(() => undefined);
    hasImpression.current = true;
  };

  return {
    trackImpression: () => trackImpression(),
    followProgress({currentTime, seekableDuration, playableDuration}: VideoProgress) {
      // Somebody has wound back, or begun anew.
      watchedFrom.current = Math.min(watchedFrom.current, currentTime);
      length.current = Math.round(seekableDuration);
      trackImpression({
        start_time: 0,
        video_length: length.current,
        buffering_time_ms: Math.round(playableDuration) * 1000,
      });
    },
    trackWatched(position: number) {
      const start = Math.round(watchedFrom.current);
      const end = Math.round(position);
      watchedFrom.current = position;
      if (!conversionPoint) return;
      track(EVENTS.VIDEO_WATCHED, {
        start_time: start,
        end_time: end,
        view_time: end - start,
        video_length: length.current,
        ...getWatchedQuarter(end, length.current),
      });
    },
  };
}
