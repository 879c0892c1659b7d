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
/** On Android a video goes on in a screen of its own, and comes back from there. Its navigator is in front first. */
const FULL_SCREEN_ROUTES = ['Modal', 'AndroidVideoModal'];

/** The box of every video. */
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
  /** Whether the video's row is on screen: playback stops when it leaves. Left out by who can't tell. */
  viewable?: boolean;
  /** Draws the player, which may go back to the poster, and stays while it says that it fills the screen. */
  children: (stop: () => void, onFullScreen: (isOn: boolean) => void) => ReactNode;
};

/** A poster that gives way to a player when it is pressed. */
export function VideoPreview({poster, autoplay = false, onPressPlay, viewable, children}: Props) {
  const [isPlaying, setIsPlaying] = useState(autoplay);
  const [isFullScreen, setIsFullScreen] = useState(false);
  const {formatMessage} = useIntl();
  const isFocused = useIsFocused();
  const routeName = useFocusedRouteName() ?? '';
  const isInFront = isFocused || FULL_SCREEN_ROUTES.includes(routeName);
  const isScreenHidden = viewable !== undefined && !isInFront;
  useEffect(() => {
    if (isScreenHidden) setIsPlaying(false);
  }, [isScreenHidden]);
  const handleRowHidden = useEffectEvent(() => {
    // Below a video on the whole screen, its row moves as soon as the phone is turned.
    if (isFocused && !isFullScreen) setIsPlaying(false);
  });
  useEffect(() => {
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
