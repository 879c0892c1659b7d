/*
 * Lays the poster over the video surface and takes it away once the surface reports its first
 * frame.
 */
import {useState} from 'react';
import {StyleSheet} from 'react-native';
import {type Video, VideoSurface} from '#/platform/video';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';

type Props = {video: Video; poster?: string; hasControls?: boolean};

/** A video that is covered by its poster until the first frame is rendered. */
export function SurfaceWithPoster({video, poster, hasControls}: Props) {
  // Stays true from then on, so pausing or seeking doesn't bring the poster back. Without a
  // poster, the bare surface is visible from the start.
  const [isDrawn, setIsDrawn] = useState(false);
  return (
    <>
      <VideoSurface video={video} hasControls={hasControls} onFirstFrame={() => setIsDrawn(true)} />
      {poster && !isDrawn ? (
        <ZelvanFastImage
          source={{uri: poster}}
          contentFit="contain"
          pointerEvents="none"
          style={StyleSheet.absoluteFill}
        />
      ) : null}
    </>
  );
}
