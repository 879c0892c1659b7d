import {Platform, Pressable, StyleSheet} from 'react-native';
import {useVideo, type VideoEvents} from '#/platform/video';
import {AndroidVideo} from './AndroidVideo';
import {SurfaceWithPoster} from './SurfaceWithPoster';

type PlayerProps = VideoEvents & {url: string};

/** Under the platform's own controls. */
function SystemPlayer({url, poster, ...events}: PlayerProps & {poster?: string}) {
  const video = useVideo(url, 0, events);
  return <SurfaceWithPoster video={video} poster={poster} hasControls />;
}

/** The player of the platform's own videos. Taps on it are not taps on what holds it. */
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
