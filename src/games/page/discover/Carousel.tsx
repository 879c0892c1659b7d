/*
 * Lays out cards in a horizontal list that snaps from card to card, sized from the measured list
 * width.
 */
import type {ReactNode} from 'react';
import {ScrollView, View} from 'react-native';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {useListWidth} from '#/ui/hooks/useListWidth';
import {HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import {sizing} from '#/ui/theme/tokens';

const GAP = sizing(2);

type Props<Item> = {items: readonly Item[]; children: (item: Item) => ReactNode};

/** A horizontal list that shows one card at a time and the edge of the next card. */
export function Carousel<Item extends {id: string}>({items, children}: Props<Item>) {
  const {listWidth, onLayout} = useListWidth();
  // If the list is 400 wide, the padding 16 and the gap 8, a card is 368 wide and snapping moves
  // by 376. Each card then stops 16 from the edge, and 8 of the next card can be seen.
  const width = listWidth - 2 * SCREEN_PADDING;
  return (
    <ScrollView
      {...HORIZONTAL_SCROLL_PROPS}
      onLayout={onLayout}
      showsHorizontalScrollIndicator={false}
      snapToInterval={width + GAP}
      decelerationRate="fast"
      disableIntervalMomentum
      contentContainerStyle={{gap: GAP, paddingHorizontal: SCREEN_PADDING, paddingVertical: GAP}}
    >
      {items.map(item => (
        <View key={item.id} style={{width}}>
          {children(item)}
        </View>
      ))}
    </ScrollView>
  );
}
