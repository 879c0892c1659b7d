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

/** Keeps what it holds at the bottom of the app, above the tab bar where that shows. */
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
  // No higher than what it holds, or it would catch touches that are meant for the screen.
  container: {position: 'absolute', bottom: 0, width: '100%', zIndex: 2},
  // No screen shows between the bar and the phone's edge.
  below: {
    position: 'absolute',
    top: '100%',
    width: '100%',
    backgroundColor: theme.body(themeProps),
  },
});
