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

/** Negative margins move the tabs together, so that a fifth tab is partly visible at the edge. */
const TAB_MARGINS = {marginHorizontal: -sizing(1)};

const CROWDED_TAB_MARGINS = {marginStart: -sizing(1), marginEnd: -sizing(3)};

type Props<Id> = {
  /** Whether to reduce the space between long labels, so that the last tab is partly visible. */
  isCrowded?: boolean;
  tabs: readonly {id: Id; label: string}[];
  selected: Id;
  onSelect: (id: Id) => void;
};

/** The scrollable tabs of a page, followed by a divider. Tab changes are reported to analytics. */
export function EntityTabs<Id extends string>({tabs, selected, onSelect, isCrowded}: Props<Id>) {
  const row = useRef<ScrollView>(null);
  const widths = useRef({visible: 0, content: 0});
  // Scroll in proportion to the selected tab's index: to the start of the row for the first tab,
  // and to its end for the last tab. This keeps the selected tab visible.
  const scrollFraction = tabs.findIndex(({id}) => id === selected) / Math.max(tabs.length - 1, 1);
  useEffect(() => {
    const hiddenWidth = widths.current.content - widths.current.visible;
    if (hiddenWidth > 0) {
      const distance = hiddenWidth * scrollFraction;
      row.current?.scrollTo({x: getHorizontalOffset(distance, hiddenWidth)});
    }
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
