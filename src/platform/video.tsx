import {useEventListener} from 'expo';
import {useVideoPlayer, type VideoPlayer, VideoView} from 'expo-video';
import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {fullScreen} from './fullScreen';

/** All values are in seconds. */
export interface VideoProgress {
  currentTime: number;
  /** The length of the video. */
  seekableDuration: number;
  /** The position up to which the video is loaded. */
  playableDuration: number;
}

export interface VideoEvents {
  onPlay?: () => void;
  onProgress?: (progress: VideoProgress) => void;
  /** Called with the current position when the video is paused or has ended. */
  onPause?: (position: number) => void;
  onEnd?: () => void;
  onError?: (error: unknown) => void;
}

export interface Video {
  player: VideoPlayer;
  play: () => void;
  pause: () => void;
  seek: (seconds: number) => void;
}

const PROGRESS_INTERVAL = 0.25;

/** Plays a video until the component unmounts. `VideoSurface` shows the video. */
export function useVideo(uri: string, startAt: number, events: VideoEvents): Video {
  const isRunning = useRef(false);
  const player = useVideoPlayer({uri}, created => {
    created.timeUpdateEventInterval = PROGRESS_INTERVAL;
  });
  // Start in an effect, because browsers can't play the video before `VideoSurface` is mounted.
  useEffect(() => {
    if (startAt > 0) player.currentTime = startAt;
    player.play();
  }, [player, startAt]);
  const notifyPause = (position: number) => {
    if (!isRunning.current) return;
    isRunning.current = false;
    events.onPause?.(position);
  };
  useEventListener(player, 'timeUpdate', ({currentTime, bufferedPosition}) => {
    // The duration is 0 or NaN until the video's metadata is loaded.
    if (!(player.duration > 0)) return;
    events.onProgress?.({
      currentTime,
      seekableDuration: player.duration,
      playableDuration: Math.max(bufferedPosition, 0),
    });
  });
  useEventListener(player, 'playingChange', ({isPlaying}) => {
    if (isPlaying) {
      isRunning.current = true;
      events.onPlay?.();
      return;
    }
    // A video that is only buffering continues by itself, so this doesn't count as a pause.
    if (player.status !== 'loading') notifyPause(player.currentTime);
  });
  useEventListener(player, 'playToEnd', () => {
    notifyPause(player.duration);
    events.onEnd?.();
  });
  useEventListener(player, 'statusChange', ({status, error}) => {
    if (status === 'error') events.onError?.(error);
  });
  return {
    player,
    play: () => player.play(),
    pause: () => player.pause(),
    seek: seconds => {
      player.currentTime = seconds;
    },
  };
}

type Props = {
  video: Video;
  /** Whether to show the system's playback controls. */
  hasControls?: boolean;
  onFirstFrame?: () => void;
};

/** Shows a video that was created with `useVideo`. */
export function VideoSurface({video, hasControls = false, onFirstFrame}: Props) {
  const surface = useRef<VideoView>(null);
  return (
    <VideoView
      ref={surface}
      onFullscreenEnter={() => fullScreen.onEnter(async () => surface.current?.exitFullscreen())}
      onFullscreenExit={fullScreen.onExit}
      player={video.player}
      nativeControls={hasControls}
      contentFit="contain"
      onFirstFrameRender={onFirstFrame}
      style={styles.surface}
    />
  );
}

// Use width and height, because browsers don't stretch a video between `left` and `right`.
const styles = StyleSheet.create({
  surface: {position: 'absolute', width: '100%', height: '100%'},
});
