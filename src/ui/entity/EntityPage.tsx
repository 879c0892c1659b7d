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

/** The offset that head and header follow, and the props by which an `AsyncList` reports it. */
export function useEntityScroll() {
  const scroll = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(event => scroll.set(event.contentOffset.y));
  // The page begins behind the phone's camera.
  const progressViewOffset = useSafeAreaInsets().top;
  const listProps = {as: AnimatedList, onScroll, scrollEventThrottle: 16, progressViewOffset};
  return {scroll, listProps};
}

type Props = ComponentProps<typeof EntityHeader> & {
  children: ReactNode;
  /** At the foot; once open it lies over the header too. */
  drawer?: ReactNode;
};

/** A page that scrolls under its own header. Its route has none. */
export const EntityPage = ({children, drawer, ...header}: Props) => (
  <View style={{flex: 1}}>
    {children}
    <Floating pointerEvents="box-none">
      <EntityHeader {...header} />
    </Floating>
    {drawer}
  </View>
);
