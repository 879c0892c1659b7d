import {useIsFocused, useNavigation} from '@react-navigation/native';
import {useEffect, useRef} from 'react';
import {View} from 'react-native';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGoBack} from '#/ui/header/useGoBack';
import {useFreeRotation} from '#/ui/hooks/useFreeRotation';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled from '#/ui/theme/styled';
import {black} from '#/ui/theme/tokens';
import {ControlledVideo, type VideoHandle} from './ControlledVideo';

/** Fills the whole screen, except for the bar of the matchmaking queue at the bottom. */
const Background = styled(OptimizedSafeAreaView).attrs({
  disableTopSafeArea: true,
  disableSidesSafeArea: true,
})`
  flex: 1;
  background-color: ${black.full};
`;

export type AndroidVideoModalParams = {
  /** The start position in seconds. */
  progress: number;
  videoSource?: {uri: string};
  /** Called with the last position in seconds when the screen closes. */
  onDismiss?: (position?: number) => void;
};

/** Shows a video in full screen, in portrait or landscape orientation. */
export function AndroidVideoModal({route}: ScreenProps<'AndroidVideoModal'>) {
  const {progress, videoSource, onDismiss} = route.params;
  const navigation = useNavigation();
  const goBack = useGoBack();
  const playerRef = useRef<VideoHandle>(null);
  const position = useRef(progress);
  const isFocused = useIsFocused();
  useFreeRotation();
  // Pause when another screen opens above this one, for example because a match was found.
  // Otherwise, the sound would continue.
  useEffect(() => {
    if (!isFocused) playerRef.current?.pause();
  }, [isFocused]);
  // Use this event, because it also occurs if the player leaves with the system's back button or
  // gesture.
  useEffect(
    () => navigation.addListener('beforeRemove', () => onDismiss?.(position.current)),
    [navigation, onDismiss],
  );
  return (
    <Background>
      <View style={{flex: 1}}>
        {videoSource && (
          <ControlledVideo
            ref={playerRef}
            uri={videoSource.uri}
            startAt={progress}
            isFullscreen
            onToggleFullscreen={goBack}
            onEnd={goBack}
            onProgress={({currentTime}) => {
              position.current = currentTime;
            }}
          />
        )}
      </View>
    </Background>
  );
}
