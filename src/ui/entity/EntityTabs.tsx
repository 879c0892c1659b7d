import {useEffect, useRef} from 'react';
import {type ScrollView, View} from 'react-native';
import Divider from '../surfaces/Divider';
import {getHorizontalOffset, HORIZONTAL_SCROLL_PROPS} from '../surfaces/horizontalScroll';
import PrimaryNavTracked from '../tabs/PrimaryNavTracked';
import styled from '../theme/styled';
import {sizing} from '../theme/tokens';

const Row = styled.ScrollView.attrs({
  ...HORIZONTAL_SCROLL_PROPS,
  showsHorizontalScrollIndicator: false,
  contentContainerStyle: {paddingHorizontal: sizing(1)},
})`
  flex-grow: 0;
`;

/** So that a fifth tab peeps in at the edge. */
const TAB_MARGINS = {marginHorizontal: -sizing(1)};

const CROWDED_TAB_MARGINS = {marginStart: -sizing(1), marginEnd: -sizing(3)};

type Props<Id> = {
  /** With long labels it takes less room between them for the last to peep in. */
  isCrowded?: boolean;
  tabs: readonly {id: Id; label: string}[];
  selected: Id;
  onSelect: (id: Id) => void;
};

/** The tabs of a page, and the line under them. Who looks at which is reported. */
export function EntityTabs<Id extends string>({tabs, selected, onSelect, isCrowded}: Props<Id>) {
  const row = useRef<ScrollView>(null);
  const widths = useRef({visible: 0, content: 0});
  // The row moves as far along as the chosen tab stands in it, which brings that tab into view.
  const scrollFraction = tabs.findIndex(({id}) => id === selected) / Math.max(tabs.length - 1, 1);
  useEffect(() => {
    const hidden = widths.current.content - widths.current.visible;
    if (hidden > 0)
      row.current?.scrollTo({x: getHorizontalOffset(hidden * scrollFraction, hidden)});
  }, [scrollFraction]);

  return (
    <View accessibilityRole="tablist">
      <Row
        ref={row}
        onLayout={({nativeEvent}) => {
          widths.current.visible = nativeEvent.layout.width;
        }}
        onContentSizeChange={width => {
          widths.current.content = width;
        }}
      >
        {tabs.map(({id, label}) => (
          <PrimaryNavTracked
            key={id}
            type={id}
            style={isCrowded ? CROWDED_TAB_MARGINS : TAB_MARGINS}
            selected={id === selected}
            onPress={() => onSelect(id)}
          >
            {label}
          </PrimaryNavTracked>
        ))}
      </Row>
      <Divider />
    </View>
  );
}
