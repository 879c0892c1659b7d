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

/** The picture ends above the queue bar, and reaches all other edges. */
const Background = styled(OptimizedSafeAreaView).attrs({
  disableTopSafeArea: true,
  disableSidesSafeArea: true,
})`
  flex: 1;
  background-color: ${black.full};
`;

export type AndroidVideoModalParams = {
  /** Where to go on, in seconds. */
  progress: number;
  videoSource?: {uri: string};
  /** Told where the screen was left. */
  onDismiss?: (position?: number) => void;
};

/** A video on the whole screen, upright or turned. */
export function AndroidVideoModal({route}: ScreenProps<'AndroidVideoModal'>) {
  const {progress, videoSource, onDismiss} = route.params;
  const navigation = useNavigation();
  const goBack = useGoBack();
  const playerRef = useRef<VideoHandle>(null);
  const position = useRef(progress);
  const isFocused = useIsFocused();
  useFreeRotation();
  // A found match, say, lies above, and would be heard with the video's sound.
  useEffect(() => {
    if (!isFocused) playerRef.current?.pause();
  }, [isFocused]);
  // Also hears the system's back button and gesture.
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
