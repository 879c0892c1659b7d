import {useEventListener} from 'expo';
import {useVideoPlayer, type VideoPlayer, VideoView} from 'expo-video';
import {useEffect, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {fullScreen} from './fullScreen';

/** In seconds. */
export interface VideoProgress {
  currentTime: number;
  /** How long the video is. */
  seekableDuration: number;
  /** How far it is loaded. */
  playableDuration: number;
}

export interface VideoEvents {
  onPlay?: () => void;
  onProgress?: (progress: VideoProgress) => void;
  /** Playback has stopped at this position: by hand, or at the end. */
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

/** Starts to play a video, and stops with the view that called it. `VideoSurface` shows it. */
export function useVideo(uri: string, startAt: number, events: VideoEvents): Video {
  const isRunning = useRef(false);
  const player = useVideoPlayer({uri}, created => {
    created.timeUpdateEventInterval = PROGRESS_INTERVAL;
  });
  // A browser's player can do nothing before its surface is there.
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
    // Nothing is known before the video's head is loaded.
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
      // One that waits for its data goes on by itself.
    } else if (player.status !== 'loading') {
      notifyPause(player.currentTime);
    }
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
  /** The platform's own controls. */
  hasControls?: boolean;
  onFirstFrame?: () => void;
};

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

// Browsers don't stretch a video between its edges.
const styles = StyleSheet.create({
  surface: {position: 'absolute', width: '100%', height: '100%'},
});
