import {ScrollView, type StyleProp, type ViewStyle} from 'react-native';
import {SIDEWAYS} from '#/ui/surfaces/sidewaysOffset';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import NavItem, {SLOP} from './NavItem';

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

const keyOf = (label: string) => label.replace(/\s+/g, '-').toLowerCase();

/** A row of pills that scrolls sideways. */
export default function SecondaryNav({items, contentContainerStyle}: Props) {
  return (
    <Holder accessibilityRole="tablist">
      <ScrollView
        {...SIDEWAYS}
        showsHorizontalScrollIndicator={false}
        // The list would cut off the touches beside its pills, so it is that much higher.
        style={{marginVertical: -SLOP}}
        contentContainerStyle={[{paddingVertical: SLOP}, contentContainerStyle]}
      >
        {items.map(({label, onPress, selected}) => (
          <ItemBox key={keyOf(label)}>
            <NavItem selected={selected} onPress={onPress}>
              {label}
            </NavItem>
          </ItemBox>
        ))}
      </ScrollView>
    </Holder>
  );
}
