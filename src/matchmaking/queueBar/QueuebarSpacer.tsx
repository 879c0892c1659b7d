import Animated from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {BAR_HEIGHT} from '#/navigation/measures';
import {useQueuebar} from './context';
import {useGlide} from './useGlide';
import {useHasTabBar} from './useHasTabBar';

/** Pushes a screen without the tab bar up, so that the queue bar covers nothing of it. */
export function QueuebarSpacer() {
  const {isOpen} = useQueuebar();
  const hasTabBar = useHasTabBar();
  const {bottom} = useSafeAreaInsets();
  const isNeeded = isOpen && !hasTabBar;
  const height = useGlide('height', isNeeded ? BAR_HEIGHT + bottom : 0, {
    duration: 350,
    easing: isNeeded ? 'in' : 'out',
  });
  return <Animated.View style={[{width: '100%'}, height]} />;
}
