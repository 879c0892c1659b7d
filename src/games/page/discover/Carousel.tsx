import type {ReactNode} from 'react';
import {ScrollView, useWindowDimensions, View} from 'react-native';
import {EDGE} from '#/ui/loaded/edges';
import {SIDEWAYS} from '#/ui/surfaces/sidewaysOffset';
import {sizing} from '#/ui/theme/tokens';

const GAP = sizing(2);

type Props<Item> = {items: readonly Item[]; children: (item: Item) => ReactNode};

/** Cards side by side, one at a time; the edge of the next one shows. */
export function Carousel<Item extends {id: string}>({items, children}: Props<Item>) {
  const width = useWindowDimensions().width - 2 * EDGE;
  return (
    <ScrollView
      {...SIDEWAYS}
      showsHorizontalScrollIndicator={false}
      snapToInterval={width + GAP}
      decelerationRate="fast"
      disableIntervalMomentum
      contentContainerStyle={{gap: GAP, paddingHorizontal: EDGE, paddingVertical: GAP}}
    >
      {items.map(item => (
        <View key={item.id} style={{width}}>
          {children(item)}
        </View>
      ))}
    </ScrollView>
  );
}
