import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import Animated from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {TAB_ITEM_HEIGHT} from '#/navigation/barHeights';
import {themeProps} from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';
import {useQueuebar} from './QueuebarContext';
import {useAnimatedLengthStyle} from './useAnimatedLengthStyle';
import {useHasTabBar} from './useHasTabBar';

/** Keeps its children at the bottom of the app, above the tab bar if there is one. */
export function QueuebarTabBarChecker({children}: {children: ReactNode}) {
  const {isOpen} = useQueuebar();
  const hasTabBar = useHasTabBar();
  const {bottom} = useSafeAreaInsets();
  const marginStyle = useAnimatedLengthStyle(
    'marginBottom',
    bottom + (hasTabBar ? TAB_ITEM_HEIGHT : 0),
    {
      duration: 350,
      easing: hasTabBar ? 'in' : 'out',
    },
  );
  return (
    <Animated.View style={[styles.container, marginStyle]}>
      {children}
      {isOpen && !hasTabBar && <View style={[styles.below, {height: bottom}]} />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // The container must not be higher than the bar, otherwise it would block touches on the screen.
  container: {position: 'absolute', bottom: 0, width: '100%', zIndex: 2},
  // Hides the screen in the gap between the bar and the bottom edge of the phone.
  below: {
    position: 'absolute',
    top: '100%',
    width: '100%',
    backgroundColor: theme.body(themeProps),
  },
});
