import {useNavigation} from '@react-navigation/native';
import {useEffect, useRef} from 'react';
import type {ScreenProps} from '#/navigation/routes/params';
import {useFreeRotation} from '#/ui/hooks/useFreeRotation';
import styled from '#/ui/theme/styled';
import {black} from '#/ui/theme/tokens';
import {ControlledVideo} from './ControlledVideo';

const Background = styled.View`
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
  const position = useRef(progress);
  useFreeRotation();
  // Also hears the system's back button and gesture.
  useEffect(
    () => navigation.addListener('beforeRemove', () => onDismiss?.(position.current)),
    [navigation, onDismiss],
  );
  return (
    <Background>
      {videoSource && (
        <ControlledVideo
          uri={videoSource.uri}
          startAt={progress}
          isFullscreen
          onToggleFullscreen={navigation.goBack}
          onEnd={navigation.goBack}
          onProgress={({currentTime}) => {
            position.current = currentTime;
          }}
        />
      )}
    </Background>
  );
}
