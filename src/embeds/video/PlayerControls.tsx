/*
 * Draws a bar with a play button, a slider, two times and a full-screen button over a video. The
 * position, duration and play state come from the parent, and what the user does goes back through
 * callbacks. The component itself only remembers whether the bar is shown and whether the slider
 * is being dragged.
 */
import Slider from '@react-native-community/slider';
import {useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {Pressable, StyleSheet} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {formatTimeParts} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {playerIcons} from '#/ui/media/systemIcons';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, space, white} from '#/ui/theme/tokens';

const Bar = styled.View`
  position: absolute;
  right: 0;
  bottom: 0;
  left: 0;
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${space.xs} ${space.s};
  background-color: rgba(0, 0, 0, 0.5);
`;

/** Returns a time such as "1:05". */
const formatTime = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${formatTimeParts(Math.floor(seconds % 60))}`;

type Props = {
  isPlaying: boolean;
  isFullscreen: boolean;
  /** The current position in seconds. */
  position: number;
  /**
   * The length in seconds, or 0 while it is unknown. The slider then uses 1 as its maximum, so
   * that its range isn't empty.
   */
  duration: number;
  /**
   * Called for both playing and pausing. The parent decides which one applies.
   */
  onTogglePlaying: () => void;
  onToggleFullscreen: () => void;
  /**
   * Receives the new position, which can have a fraction because the slider has no step.
   */
  onSeek: (seconds: number) => void;
};

/** The controls over a video. Tapping the video hides or shows them. */
export function PlayerControls(props: Props) {
  const {isPlaying, isFullscreen, position, duration} = props;
  const [isShown, setIsShown] = useState(true);
  // A ref instead of state, because the slider's handlers must see a change immediately, and
  // nothing on screen depends on it.
  const isSliding = useRef(false);
  const {formatMessage} = useIntl();
  // Used only in full screen, where a notch could cover the ends of the bar in landscape
  // orientation.
  const {left, right} = useSafeAreaInsets();
  return (
    <>
      <Pressable
        accessible={false}
        onPress={() => setIsShown(!isShown)}
        style={StyleSheet.absoluteFill}
      />
      {isShown && (
        <Bar style={isFullscreen && {marginLeft: left, marginRight: right}}>
          <Button
            color="colorless"
            icon={isPlaying ? playerIcons.pause : appIcons.icon_play}
            accessibilityLabel={formatMessage(
              isPlaying ? sharedMessages.pause : sharedMessages.playVideo,
            )}
            onPress={props.onTogglePlaying}
          />
          <Text size="small">{formatTime(position)}</Text>
          <Slider
            accessibilityLabel={formatMessage(sharedMessages.playbackPosition)}
            // Phones announce the position by themselves, and browsers need these props.
            aria-valuenow={Math.floor(position)}
            aria-valuemax={duration || 1}
            aria-valuetext={formatTime(position)}
            style={{flex: 1, height: 40}}
            value={position}
            maximumValue={duration || 1}
            onSlidingStart={() => {
              // From now on, `onValueChange` does nothing. Otherwise, the video would seek at
              // every step of the drag.
              isSliding.current = true;
            }}
            onSlidingComplete={seconds => {
              // Without this reset, later changes by a screen reader would be ignored.
              isSliding.current = false;
              // A drag from 5 over 6 to 7 seeks only once, to 7.
              props.onSeek(seconds);
            }}
            // Screen readers only change the value, without sliding.
            onValueChange={seconds => {
              if (!isSliding.current) props.onSeek(seconds);
            }}
            minimumTrackTintColor={primary.enabled(themeProps)}
            maximumTrackTintColor={white.lowEmphasis(themeProps)}
            thumbTintColor={white.full(themeProps)}
          />
          <Text size="small">{formatTime(duration)}</Text>
          <Button
            color="colorless"
            icon={isFullscreen ? playerIcons.shrink : playerIcons.expand}
            accessibilityLabel={formatMessage(
              isFullscreen ? sharedMessages.leaveFullScreen : sharedMessages.fullScreen,
            )}
            onPress={props.onToggleFullscreen}
          />
        </Bar>
      )}
    </>
  );
}
