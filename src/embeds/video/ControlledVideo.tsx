/*
 * Connects a player to the app's controls. Events of the player update the state that the controls
 * show, while the controls and the parent's ref both act on the player through the same handle.
 * The play button therefore changes its icon when the player reports a change, not when it is
 * pressed.
 */
import {type Ref, useImperativeHandle, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {useVideo, type Video, type VideoEvents} from '#/platform/video';
import {PlayerControls} from './PlayerControls';
import {SurfaceWithPoster} from './SurfaceWithPoster';

export type VideoHandle = Pick<Video, 'play' | 'pause' | 'seek'>;

type Props = VideoEvents & {
  ref?: Ref<VideoHandle>;
  uri: string;
  poster?: string;
  /** The start position in seconds. */
  startAt?: number;
  isFullscreen?: boolean;
  onToggleFullscreen: () => void;
};

/** A video with the app's own controls. */
export function ControlledVideo({
  ref,
  uri,
  poster,
  startAt = 0,
  isFullscreen = false,
  onToggleFullscreen,
  onProgress,
  onPause,
  ...events
}: Props) {
  const [isPlaying, setIsPlaying] = useState(false);
  // The duration stays 0 until the first progress event, but the start position is shown right
  // away.
  const [{position, duration}, setTime] = useState({position: startAt, duration: 0});
  const video = useVideo(uri, startAt, {
    ...events,
    onProgress(progress) {
      setTime({position: progress.currentTime, duration: progress.seekableDuration});
      onProgress?.(progress);
    },
    onPlay: () => setIsPlaying(true),
    onPause(at) {
      setIsPlaying(false);
      onPause?.(at);
    },
  });
  const handle: VideoHandle = {
    play: video.play,
    pause: video.pause,
    // Moves the slider at once instead of waiting for the next progress event.
    seek(seconds) {
      setTime({position: seconds, duration});
      video.seek(seconds);
    },
  };
  // Has no dependency list, so the ref gets a new handle after every render. With a handle from
  // the first render, `seek` would set the duration back to 0.
  useImperativeHandle(ref, () => handle);
  return (
    <View style={StyleSheet.absoluteFill}>
      <SurfaceWithPoster video={video} poster={poster} />
      <PlayerControls
        isPlaying={isPlaying}
        isFullscreen={isFullscreen}
        position={position}
        duration={duration}
        onTogglePlaying={isPlaying ? handle.pause : handle.play}
        onToggleFullscreen={onToggleFullscreen}
        onSeek={handle.seek}
      />
    </View>
  );
}
