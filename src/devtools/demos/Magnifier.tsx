/*
 * Shows an image that can be enlarged up to five times with gestures.
 */
import {Image} from 'expo-image';
import {useWindowDimensions} from 'react-native';
import {placeholderImages} from '#/ui/media/systemIcons';
import {Zoom} from '#/ui/preview/Zoom';
import {fitImageToWindow} from '#/ui/preview/zoomGeometry';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';

/**
 * Hiding the overflow keeps the enlarged image within this screen.
 */
const Screen = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  gap: ${sizing(4)}px;
  overflow: hidden;
`;

export default function Magnifier() {
  // The hook renders the component again when the window changes, so the size of the image is
  // recalculated after a rotation.
  const canvas = fitImageToWindow({width: 390, height: 220}, useWindowDimensions());
  return (
    <Screen>
      <Text>Pinch, drag or tap twice</Text>
      <Zoom maximumZoomScale={5}>
        <Image source={placeholderImages.placeholder_tournament} style={canvas} />
      </Zoom>
    </Screen>
  );
}
