/*
 * Turns player events into analytics events. Progress events supply the video's length and trigger
 * the impression, and each pause reports the part since the previous pause. The refs carry this
 * data between events without rerendering, and last until the component unmounts, so another video
 * needs a new mount.
 */
import {useRef} from 'react';
import {interact} from '#/analytics/engagement';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {EmbedData} from '#/embeds/data/types';
import type {VideoProgress} from '#/platform/video';
import {getWatchedQuarter} from './getWatchedQuarter';

/**
 * Tracks one impression for each mounted video, and which parts of the video were watched. Without
 * a `conversionPoint`, nothing is tracked.
 */
export function useVideoTracking(video: EmbedData | null | undefined, conversionPoint?: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const hasTrackedImpression = useRef(false);
  // The unrounded position in seconds where the next watched part begins.
  const watchStart = useRef(0);
  const videoLength = useRef(0);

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

  // The native player gets here with every progress event, so the flag lets only the first one
  // through.
  const trackImpression = (properties: object = {}) => {
    if (!conversionPoint || hasTrackedImpression.current) return;
    track(EVENTS.VIDEO_IMPRESSION, properties);
    // A failed engagement call is ignored, so it can't cause an unhandled rejection.
    interact({
      entity: {id: video?.id, type: 'video'},
      action: {type: 'watch'},
      referrerId: video?.platform,
    }).catch(() => undefined);
    hasTrackedImpression.current = true;
  };

  return {
    trackImpression: () => trackImpression(),
    trackProgress({currentTime, seekableDuration, playableDuration}: VideoProgress) {
      // The current time can be before `watchStart` if the user has rewound or restarted the video.
      watchStart.current = Math.min(watchStart.current, currentTime);
      videoLength.current = Math.round(seekableDuration);
      trackImpression({
        start_time: 0,
        video_length: videoLength.current,
        buffering_time_ms: Math.round(playableDuration) * 1000,
      });
    },
    trackWatched(position: number) {
      // Read the start before it is overwritten below. After pauses at 3 and 6.4, the second event
      // covers 3 to 6, and 6.4 is kept for the next one. Rounding both ends the same way makes
      // consecutive parts meet without a gap.
      const start = Math.round(watchStart.current);
      const end = Math.round(position);
      watchStart.current = position;
      if (!conversionPoint) return;
      track(EVENTS.VIDEO_WATCHED, {
        start_time: start,
        end_time: end,
        view_time: end - start,
        video_length: videoLength.current,
        ...getWatchedQuarter(end, videoLength.current),
      });
    },
  };
}
