import {Platform, Pressable, StyleSheet} from 'react-native';
import {useVideo, type VideoEvents} from '#/platform/video';
import {AndroidVideo} from './AndroidVideo';
import {SurfaceWithPoster} from './SurfaceWithPoster';

type PlayerProps = VideoEvents & {url: string};

/** A video with the standard controls of iOS or the browser. */
function SystemPlayer({url, poster, ...events}: PlayerProps & {poster?: string}) {
  const video = useVideo(url, 0, events);
  return <SurfaceWithPoster video={video} poster={poster} hasControls />;
}

/**
 * Plays a video that the platform hosts itself. The `Pressable` catches taps on the video.
 * Otherwise, these taps would open the surrounding post.
 */
export function NativeVideo({url, poster, ...events}: PlayerProps & {poster?: string}) {
  return (
    <Pressable accessible={false} tabIndex={-1} style={styles.frame}>
      {Platform.OS === 'android' ? (
        <AndroidVideo source={{uri: url}} poster={poster} {...events} />
      ) : (
        <SystemPlayer url={url} poster={poster} {...events} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    borderTopLeftRadius: 2,
    borderTopRightRadius: 2,
    overflow: 'hidden',
  },
});
