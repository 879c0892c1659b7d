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
  /** Their labels differ in more than case and blanks. */
  items: {label: string; onPress: () => void; selected: boolean}[];
  contentContainerStyle?: StyleProp<ViewStyle>;
};

const getKey = (label: string) => label.replace(/\s+/g, '-').toLowerCase();

/** A row of pills that scrolls sideways. */
export default function SecondaryNav({items, contentContainerStyle}: Props) {
  return (
    <Holder accessibilityRole="tablist">
      <ScrollView
        {...HORIZONTAL_SCROLL_PROPS}
        showsHorizontalScrollIndicator={false}
        // The list would cut off the touches beside its pills, so it is that much higher.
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
