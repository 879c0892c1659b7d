import {ScrollView, type StyleProp, type ViewStyle} from 'react-native';
import {HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import NavItem, {PILL_HIT_SLOP} from './NavItem';

const Holder = styled.View`
  flex-direction: row;
`;
const ItemBox = styled.View`
  padding-end: ${space.s};
`;

type Props = {
  /** The labels must differ in more than case and whitespace, because they serve as React keys. */
  items: {label: string; onPress: () => void; selected: boolean}[];
  contentContainerStyle?: StyleProp<ViewStyle>;
};

const getKey = (label: string) => label.replace(/\s+/g, '-').toLowerCase();

/** A row of pill-shaped tabs that scrolls horizontally. */
export default function SecondaryNav({items, contentContainerStyle}: Props) {
  return (
    <Holder accessibilityRole="tablist">
      <ScrollView
        {...HORIZONTAL_SCROLL_PROPS}
        showsHorizontalScrollIndicator={false}
        // The touch areas of the tabs are higher than the tabs. The scroll view must be as high as
        // these areas, because touches outside of the scroll view are ignored.
        style={{marginVertical: -PILL_HIT_SLOP}}
        contentContainerStyle={[{paddingVertical: PILL_HIT_SLOP}, contentContainerStyle]}
      >
        {items.map(({label, onPress, selected}) => (
          <ItemBox key={getKey(label)}>
            <NavItem selected={selected} onPress={onPress}>
              {label}
            </NavItem>
          </ItemBox>
        ))}
      </ScrollView>
    </Holder>
  );
}
