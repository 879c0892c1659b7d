import type {ImageStyle, StyleProp} from 'react-native';
import Animated from 'react-native-reanimated';
import {appIcons} from '#/ui/media/appIcons';
import {rotation} from '#/ui/progress/rotation';

/** A rotating icon that is shown while the page waits for other players. */
export const LoadingSpinner = ({style}: {style?: StyleProp<ImageStyle>}) => (
  <Animated.Image
    source={appIcons.icon_queue}
    style={[style, rotation, {animationDirection: 'reverse'}]}
  />
);
