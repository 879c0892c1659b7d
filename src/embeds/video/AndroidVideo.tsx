import {useRef} from 'react';
import {openModal} from '#/navigation/navigationService';
import type {VideoEvents} from '#/platform/video';
import type {AndroidVideoModalParams} from './AndroidVideoModalScreen';
import {ControlledVideo, type VideoHandle} from './ControlledVideo';

type Props = VideoEvents & {source: {uri: string}; poster?: string};

/**
 * A video in a list. The full-screen button opens another screen, where the video continues at the
 * same position. When that screen closes, the video continues in the list.
 */
export function AndroidVideo({source, poster, onProgress, ...events}: Props) {
  const playerRef = useRef<VideoHandle>(null);
  const position = useRef(0);

  const openFullscreen = () => {
    playerRef.current?.pause();
    const params: AndroidVideoModalParams = {
      progress: position.current,
      videoSource: source,
      onDismiss(lastPosition) {
        if (lastPosition === undefined) return;
        position.current = lastPosition;
        if (lastPosition > 0) playerRef.current?.seek(lastPosition);
        playerRef.current?.play();
      },
    };
    openModal('Modal', 'AndroidVideoModal', params);
  };
  return (
    <ControlledVideo
      ref={playerRef}
      uri={source.uri}
      poster={poster}
      onToggleFullscreen={openFullscreen}
      onProgress={progress => {
        position.current = progress.currentTime;
        onProgress?.(progress);
      }}
      {...events}
    />
  );
}
