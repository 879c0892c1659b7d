import {useIsFocused} from '@react-navigation/native';
import {type ReactNode, useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {Pressable, StyleSheet} from 'react-native';
import {makeResizedImageURL} from '#/embeds/data/makeResizedImageURL';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useFocusedRouteName} from '#/navigation/useFocusedRouteName';
import AspectRatioView from '#/ui/display/AspectRatioView';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, sizing, white} from '#/ui/theme/tokens';

const RATIO = 16 / 9;
/**
 * The routes that can have focus while an Android video is in full screen. "Modal" is the parent of
 * "AndroidVideoModal" and has focus for a moment while the full-screen video opens.
 */
const FULL_SCREEN_ROUTES = ['Modal', 'AndroidVideoModal'];

export const VideoBox = styled(AspectRatioView).attrs({ratio: RATIO})`
  align-items: center;
  justify-content: center;
`;
const PlayButton = styled.View`
  width: ${sizing(16)}px;
  height: ${sizing(16)}px;
  border-radius: ${sizing(8)}px;
  align-items: center;
  justify-content: center;
  background-color: rgba(0, 0, 0, 0.5);
`;

type Props = {
  poster?: string;
  autoplay?: boolean;
  onPressPlay?: () => void;
  /** Whether the video's row is on screen. Playback stops when the row is scrolled away. */
  viewable?: boolean;
  /**
   * Renders the video player, which calls `stop` to show the poster again. It calls `onFullScreen`
   * when full-screen mode begins or ends, because a full-screen video must not be stopped.
   */
  children: (stop: () => void, onFullScreen: (isOn: boolean) => void) => ReactNode;
};

/** Shows a poster with a play button. Pressing the button replaces the poster with the video. */
export function VideoPreview({poster, autoplay = false, onPressPlay, viewable, children}: Props) {
  const [isPlaying, setIsPlaying] = useState(autoplay);
  const [isFullScreen, setIsFullScreen] = useState(false);
  const {formatMessage} = useIntl();
  const isFocused = useIsFocused();
  const routeName = useFocusedRouteName() ?? '';
  // Stop the video when another screen covers it, unless that screen shows the same video.
  const isInFront = isFocused || FULL_SCREEN_ROUTES.includes(routeName);
  const isScreenHidden = viewable !== undefined && !isInFront;
  useEffect(() => {
    if (isScreenHidden) setIsPlaying(false);
  }, [isScreenHidden]);
  const handleRowHidden = useEffectEvent(() => {
    // Don't stop a full-screen video. Rotating the phone can move the video's row out of view.
    if (isFocused && !isFullScreen) setIsPlaying(false);
  });
  useEffect(() => {
    // This cleanup runs when the row is scrolled away.
    if (viewable) return () => handleRowHidden();
  }, [viewable]);

  if (isPlaying) return <VideoBox>{children(() => setIsPlaying(false), setIsFullScreen)}</VideoBox>;
  if (!poster) return <VideoBox />;
  const play = () => {
    onPressPlay?.();
    setIsPlaying(true);
  };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={formatMessage(sharedMessages.playVideo)}
      onPress={play}
    >
      <VideoBox>
        <ZelvanFastImage
          source={{uri: makeResizedImageURL(poster, 'medium')}}
          contentFit="cover"
          style={[StyleSheet.absoluteFill, styles.poster]}
        />
        <PlayButton>
          <Icon source={appIcons.icon_play} size={sizing(8)} color={white.full(themeProps)} />
        </PlayButton>
      </VideoBox>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  poster: {borderRadius: sizing(1), backgroundColor: black.full(themeProps)},
});
