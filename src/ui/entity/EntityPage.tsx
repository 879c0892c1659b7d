import {FlashList} from '@shopify/flash-list';
import type {ComponentProps, ReactNode} from 'react';
import {View} from 'react-native';
import Animated, {useAnimatedScrollHandler, useSharedValue} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import EntityHeader from '#/ui/header/EntityHeader';
import styled from '#/ui/theme/styled';

const AnimatedList = Animated.createAnimatedComponent(FlashList);

const Floating = styled.View`
  position: absolute;
  top: 0;
  left: 0;
  right: 0;
`;

/** Returns the scroll offset that animates the header, and list props that update this offset. */
export function useEntityScroll() {
  const scroll = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(event => scroll.set(event.contentOffset.y));
  // The page starts behind the status bar, which would otherwise cover the refresh spinner.
  const progressViewOffset = useSafeAreaInsets().top;
  const listProps = {as: AnimatedList, onScroll, scrollEventThrottle: 16, progressViewOffset};
  return {scroll, listProps};
}

type Props = ComponentProps<typeof EntityHeader> & {
  children: ReactNode;
  /** A drawer at the bottom of the page. An open drawer also covers the header. */
  drawer?: ReactNode;
};

/** A page that scrolls behind its own header. Hide the navigator's header for such a route. */
export function EntityPage({children, drawer, ...header}: Props) {
  return (
    <View style={{flex: 1}}>
      {children}
      <Floating pointerEvents="box-none">
        <EntityHeader {...header} />
      </Floating>
      {drawer}
    </View>
  );
}
